import { ChevronRight, Plus } from 'lucide-react';
import { Link } from 'react-router';
import type { Subject } from '#/data/model/records.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { SubjectTile, Tile } from '#/shell/kit/Tile.tsx';
import type { AbiturView } from '../choices/abiturView.ts';
import { isEmptySlot } from '../engine/block2.ts';
import type { AbiturExamDetail } from '../engine/examDetail.ts';
import { examFieldsPath, formatPoints } from '../parts/display.ts';
import { ExamTypeButton } from '../parts/ExamTypeButton.tsx';
import { SubjectTag } from '../parts/SubjectTag.tsx';

export function ExamSlots({ view, onEdit }: { view: AbiturView; onEdit: () => void }) {
  const exams = view.result.examDetails;
  const assigned = exams.filter((exam) => !isEmptySlot(exam));
  return (
    <div>
      <div className="mb-2 flex flex-wrap items-center justify-between">
        <h3 className="head text-[1rem]">
          Prüfungsfächer ({assigned.length}/{exams.length})
        </h3>
        <Button variant="text" size="sm" onClick={onEdit}>
          Fächer anpassen
        </Button>
      </div>
      <ul className="exam-slots">
        {exams.map((exam, index) =>
          isEmptySlot(exam) ? (
            <li key={exam.subjectId} className="flex">
              <button type="button" className="abitur-add" onClick={onEdit}>
                <Plus />
                {index + 1}. Prüfungsfach wählen
              </button>
            </li>
          ) : (
            <ExamSlot
              key={exam.subjectId}
              exam={exam}
              subject={view.subjectsById.get(exam.subjectId)}
              position={index + 1}
            />
          ),
        )}
      </ul>
    </div>
  );
}

interface ExamSlotProps {
  exam: AbiturExamDetail;
  subject: Subject | undefined;
  position: number;
}

function ExamSlot({ exam, subject, position }: ExamSlotProps) {
  const points = formatPoints(exam.points);
  return (
    <li className="exam-slot tone" style={{ '--tone': exam.color }}>
      {subject ? <SubjectTile subject={subject} /> : <Tile>{position}</Tile>}
      <span className="flex flex-wrap items-center gap-x-1.5">
        <Link
          className="exam-slot-link title"
          to={examFieldsPath(exam.subjectId)}
          title="Ergebnis und Termin eintragen"
        >
          {exam.subjectName}
        </Link>
        {exam.isLeistungsfach && <SubjectTag />}
        <ExamTypeButton
          subjectId={exam.subjectId}
          title="Tippen zum Umschalten zwischen schriftlich und mündlich"
        />
      </span>
      <span className="num flex items-center text-second text-xs">
        <span className="grow">
          {exam.isManual ? `${points} P erfasst` : `Ø ${points} P Prognose`} · {exam.weightedPoints}{' '}
          P gewertet
        </span>
        <ChevronRight className="size-4 flex-none" />
      </span>
    </li>
  );
}
