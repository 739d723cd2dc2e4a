import { ClipboardPen } from 'lucide-react';
import type { Subject } from '#/data/model/records.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { DateInput } from '#/shell/kit/DateInput.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { setExamEntry } from '../choices/abiturChanges.ts';
import { useAbitur, useChangeAbitur } from '../choices/useAbitur.ts';
import { examDateFromInput, examDateInputValue } from '../dates/examDates.ts';
import type { AbiturExamDetail } from '../engine/examDetail.ts';
import { DoubledExams } from '../parts/DoubledExams.tsx';
import { examChoiceText, formatPoints } from '../parts/display.ts';
import { ExamChoiceRow } from '../parts/ExamChoiceRow.tsx';
import { SubjectTag } from '../parts/SubjectTag.tsx';
import { UncountedExams } from '../parts/UncountedExams.tsx';
import { PointsSelect } from './PointsSelect.tsx';
import { SpecialAchievementBlock } from './SpecialAchievementBlock.tsx';

export function AbiturExamsCard({ multiplier }: { multiplier: number }) {
  const view = useAbitur();
  const { subjects, abitur, examCount, result } = view;
  return (
    <Card>
      <SectionHeader
        icon={<ClipboardPen />}
        title={`Abiturprüfungen (Block II · ${examCount} Fächer)`}
        className="*:whitespace-normal"
      />
      <div className="grid gap-3">
        <p className="small">
          Wähle deine {examChoiceText(view)} Prüfungsfächer ({multiplier}× Wertung). Bei
          schriftlichen Prüfungen kannst du optional eine mündliche Nachprüfung eintragen (2:1
          Verrechnung).
        </p>
        <DoubledExams examSubjectIds={abitur.examSubjectIds} />
        <UncountedExams />
      </div>
      <ul className="rows my-2">
        {subjects.map((subject) => {
          const detail = result.examDetails.find(({ subjectId }) => subjectId === subject.id);
          return (
            <li key={subject.id} id={`setting-exam-${subject.id}`} aria-label={subject.name}>
              <ExamChoiceRow
                subject={subject}
                tag={subject.leistungsfach && <SubjectTag>LK / LF</SubjectTag>}
              >
                <b className="num text-sm text-strong sm:w-12 sm:text-right">
                  = {detail?.weightedPoints ?? 0} P
                </b>
              </ExamChoiceRow>
              {abitur.examSubjectIds.includes(subject.id) && (
                <ExamFields subject={subject} detail={detail} />
              )}
            </li>
          );
        })}
      </ul>
      <SpecialAchievementBlock />
    </Card>
  );
}

function ExamFields({
  subject,
  detail,
}: {
  subject: Subject;
  detail: AbiturExamDetail | undefined;
}) {
  const { abitur, calculator, oralExamIds } = useAbitur();
  const { oralName } = calculator.examRules;
  const change = useChangeAbitur();
  const { id } = subject;
  const isOral = oralExamIds.includes(id);
  const hasBoth = detail?.writtenPoints !== undefined && detail.oralPoints !== undefined;
  // Only a written exam has an additional oral exam. A result entered for the additional exam still
  // counts after the pupil has changed the written exam to an oral one, so the field stays.
  const hasAdditionalOral = !isOral || abitur.examOralPoints[id] !== undefined;

  return (
    <div
      className={classNames(
        'grid grid-cols-[repeat(auto-fill,minmax(max(var(--least),30%),1fr))] items-end gap-x-2 gap-y-3 pt-1 pb-4',
        // Without the additional exam, the date is beside the points on phones and needs more room.
        hasAdditionalOral ? '[--least:8.5rem]' : '[--least:9rem]',
      )}
    >
      <FormField
        label={
          isOral ? (
            <>Mündlich: {oralName && <Badge tone="var(--hue-indigo)">{oralName}</Badge>}</>
          ) : (
            'Schriftlich:'
          )
        }
      >
        <PointsSelect
          value={abitur.examPoints[id]}
          onChange={(points) => void change(setExamEntry('examPoints', id, points))}
          // Without any mark, there is nothing to expect yet.
          emptyLabel={
            detail && !detail.isManual && detail.points > 0
              ? `Auto (${detail.points} P)`
              : 'Auto (Schnitt)'
          }
          tone="var(--hue-amber)"
        />
      </FormField>
      {hasAdditionalOral && (
        <FormField label={isOral ? 'Nachprüfung:' : 'Mündlich:'}>
          <PointsSelect
            value={abitur.examOralPoints[id]}
            onChange={(points) => void change(setExamEntry('examOralPoints', id, points))}
            emptyLabel="Keine"
            tone="var(--hue-indigo)"
          />
        </FormField>
      )}
      <div className={hasAdditionalOral ? 'max-md:col-span-full' : undefined}>
        <FormField label="Termin:">
          <DateInput
            aria-label={`Prüfungstermin ${subject.name}`}
            value={examDateInputValue(abitur.examDates[id])}
            onChange={(day) => void change(setExamEntry('examDates', id, examDateFromInput(day)))}
          />
        </FormField>
      </div>
      {hasBoth && (
        <p className="small num col-span-full">
          (2×{detail.writtenPoints} + {detail.oralPoints})/3 = {formatPoints(detail.points)} P
        </p>
      )}
    </div>
  );
}
