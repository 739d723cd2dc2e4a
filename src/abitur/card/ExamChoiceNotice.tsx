import { Notice } from '#/shell/kit/Notice.tsx';
import type { AbiturView } from '../choices/abiturView.ts';
import { examChoiceWarnings } from '../engine/warnings.ts';

/** Says why the state does not accept the chosen exams, once there are enough of them. */
export function ExamChoiceNotice({ view }: { view: AbiturView }) {
  const { abitur, result, minExamCount, maxExamCount } = view;
  const warnings = examChoiceWarnings(result.examFaults);
  const count = abitur.examSubjectIds.length;
  if (count < minExamCount || warnings.length === 0) return null;

  return (
    <Notice kind="warning" title="Deine Prüfungsfächer passen so noch nicht">
      {warnings.map((warning) => (
        <p key={warning}>{warning}</p>
      ))}
      <p>
        {count < maxExamCount
          ? 'Vielleicht nimmst du das Fach als fünfte Prüfung dazu. Frag deine Schule.'
          : 'Gilt für dich eine Ausnahme? Frag deine Schule.'}
      </p>
    </Notice>
  );
}
