-- Homework that a pupil has taken over names those who had shared it. These names change like the other copies in
-- `0062_names_from_addresses.sql`.

set local lock_timeout = '5s';
do $$ begin lock table reminder_plans, tasks in access exclusive mode; end $$;

-- The record becomes only a little newer, so that it does not win over what a device has changed and not yet sent.
update tasks t set data = t.data || jsonb_build_object('sharedFrom', renamed.names, 'updatedAt', floor(private.changed_at(t.data)) + 1)
from (
  select own.id, jsonb_agg(distinct coalesce(n.name, shared.name)) as names
  from tasks own cross join lateral (select jsonb_path_query(own.data, '$.sharedFrom[*]') #>> '{}' as name) shared
    left join private.address_names n on n.address_name = shared.name and (
      exists (select from friendships f where (f.requester, f.addressee) in ((own.user_id, n.user_id), (n.user_id, own.user_id)))
      or exists (select from school_period_memberships a join school_period_memberships b using (group_id)
        where (a.user_id, b.user_id) = (own.user_id, n.user_id)))
  group by own.id having count(n.name) > 0
) renamed
where renamed.id = t.id;
