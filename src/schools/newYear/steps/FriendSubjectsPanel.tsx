/*
 * Lets a pupil copy subjects from a shared timetable into the wizard's answers. The panel has
 * three views: a closed option, a search by friend or code, and a choice among the subjects found.
 * Local state decides whether it is open, while lookup.found switches between search and choice.
 * Taking subjects writes them through change and then drops the find, which leads back to the
 * search.
 */
import { Users } from 'lucide-react';
import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { useAppStore } from '#/data/store/store.ts';
import { sharedTimetableDraft, withTimetableDraft } from '#/data/timetable/timetableDraft.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { type ScheduleLookup, useScheduleLookup } from '#/timetable/sharing/useScheduleLookup.ts';
import type { YearWizard } from '../useYearWizard.ts';
import { systemOf } from '../yearAnswers.ts';
import { CodeForm, Panel, SubjectChoice } from './panelParts.tsx';

/** Takes subjects, but no lessons, from a friend's timetable. */
export function FriendSubjectsPanel({ change }: Pick<YearWizard, 'change'>) {
  const [isExpanded, setIsExpanded] = useState(false);
  // Stands before the early returns because React needs the same hooks on every render. The lookup
  // therefore also outlives closing the panel.
  const lookup = useScheduleLookup();

  if (!isExpanded) {
    return (
      <SetupOption
        icon={<Users />}
        title="Von Freunden laden..."
        onClick={() => setIsExpanded(true)}
      />
    );
  }
  if (!lookup.found) {
    return (
      <Panel
        title="Fächer von Freunden"
        text="Wähle direkt einen Freund oder nutze seinen 4-stelligen Stundenplan-Code."
        onClose={() => setIsExpanded(false)}
      >
        <FriendButtons lookup={lookup} />
        <CodeForm lookup={lookup} label="4-stelliger Code" buttonLabel="Importieren" />
      </Panel>
    );
  }

  // Closing this view drops the find but leaves isExpanded true, so the pupil lands in the search
  // again.
  const { payload, friend } = lookup.found;
  // A friend's display name wins over the name in the payload; with neither, the title names
  // nobody.
  const owner = friend?.displayName ?? payload.ownerName;
  return (
    <Panel
      title={owner ? `Fächer von ${owner}` : 'Fächer übernehmen'}
      text="Wähle aus, was zu dir passt."
      onClose={lookup.dropFound}
    >
      <SubjectChoice
        subjects={payload.subjects}
        buttonLabel={(count) => `${countOf(count, 'Fach', 'Fächer')} übernehmen`}
        onTake={(ids) => {
          // The draft is narrowed to the ticked ids, and the empty rows below keep its lessons
          // out.
          const { subjects } = sharedTimetableDraft(payload, ids);
          change((current) =>
            withTimetableDraft(current, { rows: [], subjects }, systemOf(current)),
          );
          lookup.dropFound();
          lookup.setCode('');
        }}
      />
    </Panel>
  );
}

/**
 * The spinner marks the friend being loaded, while busy disables the whole row of buttons, so a
 * second load cannot be started from here meanwhile.
 */
function FriendButtons({ lookup }: { lookup: ScheduleLookup }) {
  const friends = useAppStore((state) => state.friends);
  return friends.map((friend) => (
    <SetupOption
      key={friend.userId}
      title={`Fächer von ${friend.displayName}`}
      icon={
        lookup.loadingFriendId === friend.userId ? (
          <span className="spin" />
        ) : (
          <Avatar name={friend.displayName} avatarUrl={friend.avatarUrl} />
        )
      }
      disabled={lookup.busy}
      onClick={() => lookup.loadFriend(friend)}
    />
  ));
}
