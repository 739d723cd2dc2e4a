import './parts.css';
import { haptics } from '#/shell/touch/haptics.ts';
import { toggleOralExam } from '../choices/abiturChanges.ts';
import { useAbitur, useChangeAbitur } from '../choices/useAbitur.ts';

interface ExamTypeButtonProps {
  subjectId: string;
  title?: string;
}

/** Shows whether an exam that counts is written or oral, and switches between the two. */
export function ExamTypeButton({
  subjectId,
  title = 'Tippen zum Wechseln zwischen schriftlich und mündlich',
}: ExamTypeButtonProps) {
  const { countingExamIds, oralExamIds, subjectsById, calculator } = useAbitur();
  const change = useChangeAbitur();
  if (!countingExamIds.includes(subjectId)) return null;

  const isOral = oralExamIds.includes(subjectId);

  function toggle() {
    haptics.selection();
    void change(toggleOralExam(subjectId, subjectsById, calculator.examRules));
  }

  return (
    <button
      type="button"
      className="exam-type tone"
      style={{ '--tone': isOral ? 'var(--hue-indigo)' : 'var(--hue-amber)' }}
      title={title}
      onClick={toggle}
    >
      {isOral ? 'Mündlich' : 'Schriftlich'}
    </button>
  );
}
