import './home/home.css';
import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { dayStartMs } from '#/data/base/dates.ts';
import { getNextHoliday } from '#/data/calendar/holidays.ts';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { useStudyStreak } from '#/data/hooks/useStudyStreak.ts';
import type { Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useNowWith } from '#/shell/hooks/useNowWith.ts';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { useNativeActions } from './home/dialogs/useNativeActions.ts';
import { useOpenHomeDialog } from './home/dialogs/useOpenHomeDialog.ts';
import { CurrentEvents } from './home/events/CurrentEvents.tsx';
import { DateLine, Greeting, HeaderTiles } from './home/HomeHeader.tsx';
import { HolidayModeColumn } from './home/holidays/HolidayModeColumn.tsx';
import { isHolidayOn } from './home/holidays/holidayMode.ts';
import { SchoolFinishedColumn } from './home/holidays/SchoolFinishedColumn.tsx';
import { TodayLessonsColumn } from './home/lessons/TodayLessonsColumn.tsx';
import { OpenTasksColumn } from './home/OpenTasksColumn.tsx';

export function HomePage() {
  const navigate = useNavigate();
  const openDialog = useOpenHomeDialog();
  const now = useNowWith(useAppStore((state) => state.grades));
  const today = dayStartMs(now);
  const streak = useStudyStreak(today);
  const holidays = useRegionHolidays();
  const holiday = getNextHoliday(holidays, now);
  const isFinished = useAppStore((state) => state.schoolFinished);
  const runningHoliday = isHolidayOn(holiday, now) ? holiday : null;
  const openTask = useCallback((task: Task) => openDialog('taskDetail', { task }), [openDialog]);
  useNativeActions();

  return (
    <PageLayout
      className="home-page"
      contentClassName="home-columns"
      title={<Greeting now={now} />}
      subtitle={<DateLine now={now} />}
      actions={<HeaderTiles streakDays={streak.days} />}
    >
      {isFinished ? (
        <SchoolFinishedColumn />
      ) : runningHoliday ? (
        <HolidayModeColumn holiday={runningHoliday} now={now} />
      ) : (
        <TodayLessonsColumn
          now={now}
          onOpenSchedule={(subjectId) => navigate(`/noten/${subjectId}`)}
          onEditLesson={(lesson, date) => openDialog('lessonChange', { lesson, date })}
        />
      )}
      <CurrentEvents now={now} holiday={holiday} streak={streak} />
      <OpenTasksColumn
        today={today}
        onOpenTask={openTask}
        onNewTask={() => openDialog('task', { defaultKind: 'hausaufgabe' })}
      />
    </PageLayout>
  );
}
