-- What a fresh local instance shows.
insert into feature_flags values ('ki', true), ('parent_consent', true);
insert into app_version_policy (id, min_version, latest_version) values (1, '1.0', '1.6.0');
insert into schools (name, region_subdivision, city, postal_code, approved, latitude, longitude, has_substitution_plan)
values ('Gymnasium am Stadtpark', 'DE-BY', 'München', '80331', true, 48.14, 11.57, true);
-- People who try out the app are not near this school, so its location is removed again. The insert
-- needs a location, because no school can be approved without one.
update schools set latitude = null, longitude = null;
