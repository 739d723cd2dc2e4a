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
    <Notice kind="warning" title="Diese Prüfungsfächer passen nicht zusammen">
      {warnings.map((warning) => (
        <p key={warning}>{warning}</p>
      ))}
      <p>
        {count < maxExamCount
          ? 'Vielleicht brauchst du eine weitere Prüfung. Frag deine Schule.'
          : `So steht es in der ${result.legalBasis}. Gibt es bei dir eine Ausnahme, frag deine Schule.`}
      </p>
    </Notice>
  );
}
