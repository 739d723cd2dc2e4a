import type { TestBackend, TestUser } from './startTestBackend.ts';

export const COHORT = '2026/27';

export interface Pupil extends TestUser {
  /** The selected school period. */
  periodId: string;
}

/** Anna is a friend of Ben and a classmate of Cem; Sara is a stranger, and Kim is under 16. */
export interface Pupils {
  anna: Pupil;
  ben: Pupil;
  cem: Pupil;
  sara: Pupil;
  kim: Pupil;
  /** The school of all five pupils. */
  schoolId: string;
  /** The class 8b, in which Anna and Cem are. */
  classId: string;
}

/** The school's position, which `joinClass` sends as the pupil's. */
const AT_SCHOOL = { p_lat: 48.14, p_lon: 11.58 };

/** Creates the pupils in a new backend as the app would. Their names are their friend codes. */
export async function createPupils(backend: TestBackend): Promise<Pupils> {
  const [{ id: schoolId }] = await backend.sql<{ id: string }>(
    `update schools set latitude = ${AT_SCHOOL.p_lat}, longitude = ${AT_SCHOOL.p_lon} returning id`,
  );
  const create = (name: string, age = 18) => createPupil(backend, name, age, schoolId);
  const [anna, ben, cem, sara, kim] = await Promise.all([
    create('Anna'),
    create('Ben'),
    create('Cem'),
    create('Sara'),
    create('Kim', 14),
  ]);
  await befriend(anna, ben);
  const classId = await joinClass(anna, schoolId);
  await joinClass(cem, schoolId);
  return { anna, ben, cem, sara, kim, schoolId, classId };
}

/** Returns the result of a procedure, or throws its error. */
// biome-ignore lint/suspicious/noExplicitAny: tests compare the answer as it comes
export async function call(user: TestUser, procedure: string, args?: object): Promise<any> {
  return (await user.client.rpc(procedure, args).throwOnError()).data;
}

/** Returns the response of a function, even if it is an error. */
export async function invoke(user: TestUser, name: string, body: object): Promise<unknown> {
  const { data, error } = await user.client.functions.invoke(name, { body });
  return error ? error.context.json() : data;
}

/** Returns the id of the new row. */
export async function insert(user: TestUser, table: string, row: object): Promise<string> {
  return (await user.client.from(table).insert(row).select('id').single().throwOnError()).data.id;
}

export async function upsert(user: TestUser, table: string, row: object): Promise<void> {
  await user.client.from(table).upsert(row).throwOnError();
}

export function requestFriendship(from: TestUser, to: TestUser): Promise<string> {
  return insert(from, 'friendships', { requester: from.id, addressee: to.id, status: 'pending' });
}

export async function befriend(from: TestUser, to: TestUser): Promise<string> {
  const id = await requestFriendship(from, to);
  await to.client.from('friendships').update({ status: 'accepted' }).eq('id', id).throwOnError();
  return id;
}

export async function block(user: TestUser, other: TestUser): Promise<void> {
  const row = { blocker_user_id: user.id, blocked_user_id: other.id };
  await user.client.from('user_blocks').insert(row).throwOnError();
}

export async function post(author: TestUser, audience: TestUser[], fields?: object) {
  const id = await insert(author, 'social_posts', {
    user_id: author.id,
    caption: 'Gelernt',
    ...fields,
  });
  const rows = audience.map((user) => ({ post_id: id, user_id: user.id }));
  await author.client.from('social_post_audience').insert(rows).throwOnError();
  return id;
}

export function comment(author: TestUser, postId: string, fields?: object): Promise<string> {
  return insert(author, 'social_comments', {
    post_id: postId,
    user_id: author.id,
    text: 'Super',
    ...fields,
  });
}

export function shareHomework(owner: TestUser, groupId: string | null, fields?: object) {
  const task = {
    id: 'task',
    title: 'S. 42',
    subject_name: 'Mathe',
    kind: 'hausaufgabe',
    created_at: 1,
  };
  return upsert(owner, 'shared_tasks', {
    ...task,
    owner_user_id: owner.id,
    group_id: groupId,
    ...fields,
  });
}

/** Joins a class, by default 8b, and creates it if necessary. */
export function joinClass(pupil: Pupil, schoolId: string, args?: object): Promise<string> {
  return call(pupil, 'join_or_create_class_for_period', {
    p_school_period_id: pupil.periodId,
    p_school_id: schoolId,
    p_grade_level: 8,
    p_letter: 'b',
    ...AT_SCHOOL,
    ...args,
  });
}

/** Joins a course, by default of year 12, and creates it if necessary. */
export function joinCourse(
  pupil: Pupil,
  schoolId: string,
  subject: string,
  args?: object,
): Promise<string> {
  return call(pupil, 'join_or_create_course_for_period', {
    p_school_period_id: pupil.periodId,
    p_school_id: schoolId,
    p_name: '',
    p_subject_name: subject,
    p_grade_level: 12,
    p_course_type: null,
    p_teacher_name: null,
    p_course_number: null,
    ...AT_SCHOOL,
    ...args,
  });
}

/** The arguments of `finish_general_onboarding` for a year whose only period has the year's id. */
export function onboarding(yearId: string, schoolId: string, selection?: object) {
  const period = { id: yearId, schoolYearId: yearId, schoolId, kind: 'regular', cohort: COHORT };
  return {
    p_request_id: yearId,
    p_year: { id: yearId, cohort: COHORT, startDate: 1, active: true },
    p_periods: [period],
    p_current_period_id: yearId,
    p_subjects: [],
    p_lessons: [],
    p_grades: [],
    p_settings: {},
    p_archive_previous: false,
    p_release_date: null,
    p_group_selection: { schoolId, ...selection },
  };
}

async function createPupil(
  backend: TestBackend,
  name: string,
  age: number,
  schoolId: string,
): Promise<Pupil> {
  const user = await backend.signUp(
    `${name}@example.de`,
    `${new Date().getFullYear() - age}-01-01`,
  );
  const profile = {
    user_id: user.id,
    display_name: name,
    friend_code: name,
    look: { colorTheme: 'rot' },
  };
  await user.client.from('user_profiles').insert(profile).throwOnError();
  await call(user, 'finish_general_onboarding', onboarding(name, schoolId));
  return { ...user, periodId: name };
}
