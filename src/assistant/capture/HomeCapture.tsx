import { useNavigate } from 'react-router';
import { examFieldsPath } from '#/abitur/parts/display.ts';
import { currentLessonAt } from '#/data/calendar/lessonsNow.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useTaughtLessons } from '#/data/hooks/useTaughtLessons.ts';
import type { Grade } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { resolveGradingSystem } from '#/data/subjects/gradeScales.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { useOpenHomeDialog } from '#/planner/home/dialogs/useOpenHomeDialog.ts';
import type { DoubtfulLine } from '#/shell/entry/DoubtNotice.tsx';
import { useNow } from '#/shell/hooks/useNow.ts';
import { useAssistantChat } from '../chat/useAssistantChat.tsx';
import { useHomeworkSheets } from '../homework/sheets/useHomeworkSheets.tsx';
import { QuickCaptureBar } from './bar/QuickCaptureBar.tsx';
import { PinnedQuickCapture } from './PinnedQuickCapture.tsx';

/** The capture bar of home page and planner, with its chat and the dialogs that read homework. */
export function HomeCapture({ path }: { path: string }) {
  const navigate = useNavigate();
  const openDialog = useOpenHomeDialog();
  const schoolYear = useActiveSchoolYear();
  const system = useAppStore((state) =>
    resolveGradingSystem(schoolYear, state.subjects, state.settings),
  );
  const { config } = useGradingSettings();
  const hasSubjects = useAppStore((state) => state.subjects.length > 0);
  const activeSubjectId = useRunningSubjectId();
  const homework = useHomeworkSheets();
  const { chat, consentDialog } = useAssistantChat(path);

  const openSubjects = () => navigate('/einstellungen?section=subjects');
  // A grade needs a subject: without any, the subject settings open instead of the editor.
  const openGrade = (
    initial?: Partial<Grade>,
    onStored?: () => void,
    doubtfulLine?: DoubtfulLine,
  ) => (hasSubjects ? openDialog('grade', { initial, onStored, doubtfulLine }) : openSubjects());

  return (
    <>
      <PinnedQuickCapture path={path}>
        <QuickCaptureBar
          path={path}
          system={system}
          config={config}
          activeSubjectId={activeSubjectId}
          chat={chat}
          onNote={() => openGrade()}
          onTask={() => openDialog('task', { defaultKind: 'hausaufgabe' })}
          onTermin={() => openDialog('task', { defaultKind: 'termin' })}
          onAbsence={() => openDialog('absence', {})}
          onFach={openSubjects}
          {...homework.actions}
          onOpenGrade={openGrade}
          onOpenTask={(initial, onStored, doubtfulLine) =>
            openDialog('task', { initial, onStored, doubtfulLine })
          }
          onEditTask={(initial, onMakeGrade) => openDialog('task', { initial, onMakeGrade })}
          onOpenAbsence={(initial) => openDialog('absence', { initial })}
          onOpenLesson={(lesson, date) => openDialog('lessonChange', { lesson, date })}
          onOpenExam={(subjectId) => navigate(examFieldsPath(subjectId))}
        />
      </PinnedQuickCapture>
      {homework.sheets}
      {consentDialog}
    </>
  );
}

function useRunningSubjectId(): string | null {
  const subjects = useAppStore((state) => state.subjects);
  const now = useNow();
  return currentLessonAt(useTaughtLessons(now), subjects, now)?.subject.id ?? null;
}
