import { CourseTransitionDialog } from '#/abitur/transition/CourseTransitionDialog.tsx';
import { GradeEditorDialog } from '#/grades/entry/GradeEditorDialog.tsx';
import { LessonChangeEditor } from '#/timetable/substitutions/LessonChangeEditor.tsx';
import { AbsenceEditorDialog } from '../../absences/AbsenceEditorDialog.tsx';
import { TaskEditorDialog } from '../../editors/TaskEditorDialog.tsx';
import { TestPickerSheet } from '../../editors/TestPickerSheet.tsx';
import { TaskDetailSheet } from '../../tasks/TaskDetailSheet.tsx';
import type { HomeDialogContents, HomeDialogName, OpenHomeDialog } from './useOpenHomeDialog.ts';

export interface ShownHomeDialogs {
  openName: HomeDialogName | null;
  /** What each dialog was last opened with; it still shows this while it closes. */
  contents: Partial<HomeDialogContents>;
}

interface HomeDialogsProps extends ShownHomeDialogs {
  onOpen: OpenHomeDialog;
  onClose: (name: HomeDialogName) => void;
}

export function HomeDialogs({ openName, contents, onOpen, onClose }: HomeDialogsProps) {
  const { grade, task, taskDetail, lessonChange, absence, courses, testPicker } = contents;
  const frame = (name: HomeDialogName) => ({
    open: name === openName,
    onClose: () => onClose(name),
  });

  function pickTest(gradeId: string) {
    onClose('testPicker');
    testPicker?.onPick(gradeId);
  }

  return (
    <>
      {testPicker && <TestPickerSheet {...testPicker} {...frame('testPicker')} onPick={pickTest} />}
      {taskDetail && (
        <TaskDetailSheet
          {...taskDetail}
          {...frame('taskDetail')}
          onEdit={(initial) => onOpen('task', { initial })}
        />
      )}
      {grade && <GradeEditorDialog {...grade} {...frame('grade')} />}
      {task && <TaskEditorDialog {...task} {...frame('task')} />}
      {lessonChange && <LessonChangeEditor {...lessonChange} {...frame('lessonChange')} />}
      {absence && <AbsenceEditorDialog {...absence} {...frame('absence')} />}
      {courses && openName === 'courses' && (
        <CourseTransitionDialog
          key={courses.requestId}
          {...courses}
          onClose={() => onClose('courses')}
          onOffline={() => {}}
          onCompleted={async () => onClose('courses')}
        />
      )}
    </>
  );
}
