import { now } from '#/data/base/clock.ts';
import { calendarDaysBetween, dayStartMs } from '#/data/base/dates.ts';
import { isOverdue } from '../../tasks/homeworkOffers.ts';
import { newGradeEvents, testEvents } from './gradeEvents.ts';
import type { AbiturPrompt, HomeEvent, HomeEventInput } from './homeEventTypes.ts';

const MAX_REQUESTS = 3;
const MAX_HOMEWORK = 3;

/** What needs the pupil now, the most urgent first. Equal priorities keep the order below. */
export function buildHomeEvents(input: HomeEventInput, time = now()): HomeEvent[] {
  return [
    ...testEvents(input, time),
    ...newGradeEvents(input, time),
    ...liveEvents(input),
    ...requestEvents(input, time),
    ...homeworkEvents(input, time),
    ...streakEvents(input),
    ...excuseEvents(input, time),
    ...holidayEvents(input, time),
    ...promptEvents(input),
  ].sort((a, b) => b.priority - a.priority);
}

function liveEvents({ liveFriends }: HomeEventInput): HomeEvent[] {
  const [lead, ...others] = liveFriends.toSorted((a, b) => b.minutes - a.minutes);
  if (!lead) return [];
  return [
    {
      kind: 'live',
      id: 'live',
      priority: 60,
      leadName: lead.name,
      leadAvatarUrl: lead.avatarUrl,
      leadMinutes: Math.round(lead.minutes),
      otherNames: others.map(({ name }) => name),
    },
  ];
}

function requestEvents(input: HomeEventInput, time: number): HomeEvent[] {
  const facts = (request: HomeEventInput['classJoinRequests'][number]) => ({
    requestId: request.id,
    name: request.displayName,
    daysAgo: Math.max(0, calendarDaysBetween(time, request.createdAt)),
  });
  return [
    ...newest(input.friendRequests).map(
      (request): HomeEvent => ({
        kind: 'friend-request',
        id: `friend-request-${request.id}`,
        priority: 65,
        common: request.common,
        ...facts(request),
      }),
    ),
    ...newest(input.classJoinRequests).map(
      (request): HomeEvent => ({
        kind: 'class-join-request',
        id: `class-join-${request.id}`,
        priority: 70,
        ...facts(request),
      }),
    ),
    ...newest(input.deckShares).map(
      ({ id, senderName, deckName }): HomeEvent => ({
        kind: 'deck-share',
        id: `deck-share-${id}`,
        priority: 64,
        senderName,
        deckName,
      }),
    ),
  ];
}

function newest<Request extends { createdAt: number }>(requests: Request[]): Request[] {
  return requests.toSorted((a, b) => b.createdAt - a.createdAt).slice(0, MAX_REQUESTS);
}

function homeworkEvents(input: HomeEventInput, time: number): HomeEvent[] {
  const events = input.homeworkOffers
    .filter((offer) => !isOverdue(offer, dayStartMs(time)))
    .map((offer): HomeEvent => {
      const [{ id, dueDate }] = offer.group;
      const isUrgent = dueDate !== undefined && calendarDaysBetween(dueDate, time) <= 1;
      return {
        kind: 'received-homework',
        id: `received-homework-${id}`,
        priority: isUrgent ? 89 : 72,
        offer,
      };
    });
  const hiddenEvents = input.showsAllHomework ? [] : events.splice(MAX_HOMEWORK);
  const [firstHidden] = hiddenEvents;
  if (!firstHidden) return events;
  const { priority } = firstHidden;
  return [
    ...events,
    { kind: 'more-homework', id: 'more-homework', priority, count: hiddenEvents.length },
  ];
}

function streakEvents({ streakDays: days, streakRecord }: HomeEventInput): HomeEvent[] {
  if (days <= 0) return [];
  const toRecord = streakRecord > days ? streakRecord - days : null;
  return [{ kind: 'streak', id: 'streak', priority: 45, days, toRecord }];
}

function excuseEvents({ openExcuses }: HomeEventInput, time: number): HomeEvent[] {
  const [first] = openExcuses.toSorted((a, b) => a.dueDate - b.dueDate);
  if (!first) return [];
  const daysUntilDue = calendarDaysBetween(first.dueDate, time);
  return [
    {
      kind: 'excuse',
      id: `excuse-${first.id}`,
      priority: excusePriority(daysUntilDue),
      count: openExcuses.length,
      absenceId: first.id,
      kindLabel: first.kindLabel,
      rangeLabel: first.rangeLabel,
      daysUntilDue,
    },
  ];
}

function excusePriority(daysUntilDue: number): number {
  if (daysUntilDue < 0) return 95;
  if (daysUntilDue === 0) return 90;
  return daysUntilDue === 1 ? 80 : 55;
}

function holidayEvents({ nextHoliday }: HomeEventInput, time: number): HomeEvent[] {
  if (!nextHoliday) return [];
  const daysUntil = calendarDaysBetween(nextHoliday.date, time);
  // While the holidays run, the first column of the page shows them.
  if (daysUntil <= 0) return [];
  const priority = daysUntil <= 7 ? 50 : 35;
  return [{ kind: 'holiday', id: 'holiday', priority, name: nextHoliday.name, daysUntil }];
}

function promptEvents(input: HomeEventInput): HomeEvent[] {
  const { lateYear, classPrompt, courseStep, courseHint, abi, dsbAvailable } = input;
  const events: HomeEvent[] = [];
  if (lateYear) events.push({ kind: 'late-year', id: 'late-year', priority: 96, ...lateYear });
  if (courseStep) {
    events.push({ kind: 'course-step', id: 'course-step', priority: 93, request: courseStep });
  } else if (classPrompt) {
    const priority = classPrompt.requestedClass ? 40 : 62;
    events.push({ kind: 'class-join', id: 'class-join', priority, ...classPrompt });
  }
  if (courseHint) {
    events.push({ kind: 'class-course', id: 'class-course', priority: 62, ...courseHint });
  }
  if (abi) events.push({ kind: 'abi', id: 'abi', priority: abiturPriority(abi), ...abi });
  if (input.missingRegion) events.push({ kind: 'region', id: 'region', priority: 99 });
  if (input.missingBirthDate) events.push({ kind: 'birthdate', id: 'birthdate', priority: 97 });
  if (dsbAvailable) {
    events.push({ kind: 'dsb-available', id: 'dsb-available', priority: 75, ...dsbAvailable });
  }
  return events;
}

function abiturPriority(abi: AbiturPrompt): number {
  if (abi.mode === 'frage') return 70;
  if (abi.daysUntil <= 7) return 92;
  return abi.daysUntil <= 30 ? 66 : 52;
}
