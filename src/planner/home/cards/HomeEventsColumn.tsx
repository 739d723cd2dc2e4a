import { CircleCheckBig, Plus } from 'lucide-react';
import { useHasSettled } from '#/shell/hooks/useHasSettled.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { ReceivedHomeworkCard } from '../../tasks/ReceivedHomeworkCard.tsx';
import { ShowMoreButton } from '../../tasks/ShowMoreButton.tsx';
import type { HomeEvent } from '../events/homeEventTypes.ts';
import { HomeColumn } from '../HomeColumn.tsx';
import type { HomeEventActions } from './homeEventActions.ts';
import {
  AbiturNewsCard,
  ExcuseCard,
  FlashcardsCard,
  HolidayCard,
  NewGradeCard,
  StreakCard,
} from './NewsCards.tsx';
import {
  BirthDatePromptCard,
  ClassCourseCard,
  ClassJoinPromptCard,
  CourseStepCard,
  LateYearCard,
  RegionPromptCard,
  SubstitutionPromptCard,
} from './PromptCards.tsx';
import {
  ClassJoinRequestCard,
  DeckShareCard,
  FriendRequestCard,
  LiveFriendsCard,
} from './SocialCards.tsx';
import { ExamCard, ExamGroupCard, GradeEntryCard, GradeEntryGroupCard } from './TestCards.tsx';

interface HomeEventsColumnProps {
  events: HomeEvent[];
  actions: HomeEventActions;
}

export function HomeEventsColumn({ events, actions }: HomeEventsColumnProps) {
  const hasSettled = useHasSettled(events.map(({ id }) => id).join());
  const newTestButton = (
    <Button size="sm" variant="soft" icon={<Plus />} onClick={actions.onPlanTest}>
      Prüfung
    </Button>
  );
  return (
    <HomeColumn live title="Aktuelles">
      {events.length === 0 ? (
        <EmptyState
          asRow
          icon={<CircleCheckBig />}
          title="Alles im grünen Bereich"
          description="Keine dringenden Sachen gerade."
          action={newTestButton}
        />
      ) : (
        <ul className={classNames('stack', !hasSettled && 'pointer-events-none')}>
          {events.map((event, index) => (
            <li key={event.id} style={{ '--delay': `${0.1 + 0.06 * index}s` }}>
              <HomeEventCard event={event} actions={actions} />
            </li>
          ))}
          <li>{newTestButton}</li>
        </ul>
      )}
    </HomeColumn>
  );
}

function HomeEventCard({ event, actions }: { event: HomeEvent; actions: HomeEventActions }) {
  switch (event.kind) {
    case 'grade-entry':
      return <GradeEntryCard event={event} actions={actions} />;
    case 'grade-entry-group':
      return <GradeEntryGroupCard event={event} actions={actions} />;
    case 'exam':
      return <ExamCard event={event} actions={actions} />;
    case 'exam-group':
      return <ExamGroupCard event={event} actions={actions} />;
    case 'flashcards':
      return <FlashcardsCard event={event} actions={actions} />;
    case 'grade':
      return <NewGradeCard event={event} actions={actions} />;
    case 'live':
      return <LiveFriendsCard event={event} actions={actions} />;
    case 'friend-request':
      return <FriendRequestCard event={event} actions={actions} />;
    case 'class-join-request':
      return <ClassJoinRequestCard event={event} actions={actions} />;
    case 'deck-share':
      return <DeckShareCard event={event} actions={actions} />;
    case 'received-homework':
      return <ReceivedHomeworkCard offer={event.offer} />;
    case 'more-homework':
      return <ShowMoreButton count={event.count} onClick={actions.onShowAllHomework} />;
    case 'late-year':
      return <LateYearCard event={event} actions={actions} />;
    case 'class-join':
      return <ClassJoinPromptCard event={event} actions={actions} />;
    case 'class-course':
      return <ClassCourseCard event={event} actions={actions} />;
    case 'course-step':
      return <CourseStepCard event={event} actions={actions} />;
    case 'streak':
      return <StreakCard event={event} actions={actions} />;
    case 'excuse':
      return <ExcuseCard event={event} actions={actions} />;
    case 'holiday':
      return <HolidayCard event={event} actions={actions} />;
    case 'abi':
      return <AbiturNewsCard event={event} actions={actions} />;
    case 'region':
      return <RegionPromptCard event={event} actions={actions} />;
    case 'birthdate':
      return <BirthDatePromptCard event={event} actions={actions} />;
    case 'dsb-available':
      return <SubstitutionPromptCard event={event} actions={actions} />;
  }
}
