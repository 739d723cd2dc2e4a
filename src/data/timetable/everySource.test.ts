import { expect, test } from 'vitest';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { buildSchedulePayload } from '#/timetable/sharing/schedulePayloadService.ts';
import type { GradingSystem, Subject } from '../model/records.ts';
import { applyNewSchoolYearLocally } from '../services/schoolYearService.ts';
import { useAppStore } from '../store/store.ts';
import { buildNewSchoolYear } from '../years/newSchoolYear.ts';
import { sharedTimetableDraft, type TimetableDraft, withTimetableDraft } from './timetableDraft.ts';
import { draftWrite, type TimetableTarget } from './timetableWrite.ts';

const store = useAppStore.getState;

/** Lessons as the AI reads them from two photos, one for each week. */
const WEEK_A = [
  { subjectName: 'Mathe', weekday: 1, start: '08:00', end: '09:30', room: '204' },
  { subjectName: 'W-Sem Klima', weekday: 2, start: '08:00', end: '08:45', teacher: 'Frau Kern' },
];
const WEEK_B = [{ subjectName: 'Robotik', weekday: 1, start: '08:00', end: '09:30' }];

async function emptyYear(system: GradingSystem) {
  await startWithYear({ oberstufe: system === 'oberstufe' });
  await store().setSettings({ system, onboarded: true });
}

function write(draft: TimetableDraft, target: TimetableTarget) {
  return store().writeTimetable((stored) => draftWrite(draft, target, stored));
}

/** Begins a school year with the draft, as the setup and the wizard for a new year do. */
async function beginYear(draft: TimetableDraft, system: GradingSystem) {
  await emptyYear(system);
  const { settings, schoolYears } = store();
  if (!settings) throw new Error('The store has not been loaded.');
  const input = {
    ...withTimetableDraft({ subjects: [], lessons: [] }, draft, system),
    requestId: 'request',
    name: '',
    startDate: Date.now(),
    region: settings.region,
    system,
    oberstufe: system === 'oberstufe',
  };
  await applyNewSchoolYearLocally(buildNewSchoolYear(input, schoolYears, settings));
}

/** The stored subjects and lessons, without ids, positions and timestamps. */
async function planner() {
  await restart();
  const { subjects, lessons, settings } = store();
  const weeks = settings?.weekRotation?.weeks ?? [];
  const lessonTexts = lessons.map((lesson) => {
    const subject = subjects.find(({ id }) => id === lesson.subjectId)?.name;
    const names = lesson.weeks?.map((id) => weeks.find((week) => week.id === id)?.name);
    const { weekday, start, end, room = '–' } = lesson;
    return `${subject} ${weekday} ${start} ${end} ${room} ${names ?? 'every week'}`;
  });
  return { lessons: lessonTexts.sort(), subjects: subjects.map(comparable).sort(byName) };
}

function comparable(subject: Subject) {
  const { id, schoolYearId, position, createdAt, updatedAt, ...fields } = subject;
  return fields;
}

function byName(a: { name: string }, b: { name: string }): number {
  return a.name < b.name ? -1 : 1;
}

test.each<GradingSystem>(['deutschland', 'oberstufe', 'austria'])(
  'a photo, a shared timetable and a new school year give the same records: %s',
  async (system) => {
    await emptyYear(system);
    await write({ rows: WEEK_A }, { mode: 'add' });
    const ofPhoto = await planner();
    await write({ rows: WEEK_B }, { mode: 'new_week' });
    const ofTwoPhotos = await planner();
    expect(ofTwoPhotos.lessons).toEqual([
      'Mathe 1 08:00 09:30 204 A',
      'Robotik 1 08:00 09:30 – B',
      'W-Seminar 2 08:00 08:45 – A',
    ]);
    const schoolYearId = store().activeSchoolYearId ?? '';
    const shared = await buildSchedulePayload({ schoolYearId, term: 1 });

    await emptyYear(system);
    await store().importSharedSchedule(shared, 'append');
    expect(await planner()).toEqual(ofTwoPhotos);
    // Importing the same timetable again in place of the stored one changes nothing.
    await store().importSharedSchedule(shared, 'replace');
    expect(await planner()).toEqual(ofTwoPhotos);

    await beginYear(sharedTimetableDraft(shared), system);
    expect(await planner()).toEqual(ofTwoPhotos);
    await beginYear({ rows: WEEK_A }, system);
    expect(await planner()).toEqual(ofPhoto);
  },
);
