import { Plus, X } from 'lucide-react';
import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { SCALE_RANGES, SUBJECT_CATEGORY_LABELS } from '#/data/subjects/gradeDisplay.ts';
import type { KnownSubject } from '#/data/subjects/subjectCatalogue.ts';
import type { NewYearSubject } from '#/data/years/newSchoolYear.ts';
import { CustomSubjectCheckDialog } from '#/grades/subjectEditor/CustomSubjectCheckDialog.tsx';
import { SubjectPresetPicker } from '#/grades/subjectEditor/SubjectPresetPicker.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import type { YearWizard } from '../useYearWizard.ts';
import { systemOf, withoutSubject, withSubject } from '../yearAnswers.ts';
import { FriendSubjectsPanel } from './FriendSubjectsPanel.tsx';

export function YearSubjectsStep(wizard: YearWizard) {
  const { answers, change, next } = wizard;
  return (
    <SetupScreen
      wide
      title={
        <>
          <Marked>Fächer</Marked> wählen
        </>
      }
      sub="Lade Fächer von Freunden oder wähle sie manuell."
      footer={<SetupFooter next={next} />}
    >
      <div className="grid items-start gap-3 md:grid-cols-[minmax(0,1.6fr)_minmax(0,1fr)] md:gap-x-8">
        <div className="grid grid-cols-1 gap-3">
          <FriendSubjectsPanel change={change} />
          <Catalogue {...wizard} />
        </div>
        <div className="grid grid-cols-1 gap-3">
          <OwnSubjectButton {...wizard} />
          <ChosenSubjects
            subjects={answers.subjects}
            onRemove={(name) => change((current) => withoutSubject(current, name))}
          />
        </div>
      </div>
    </SetupScreen>
  );
}

function Catalogue({ answers, change }: YearWizard) {
  const { subjects, schoolType, fachrichtung } = answers;
  const names = new Set(subjects.map(({ name }) => name));

  function toggle(subject: KnownSubject, color: string) {
    const { name } = subject;
    change((current) =>
      names.has(name) ? withoutSubject(current, name) : withSubject(current, subject, color),
    );
  }

  return (
    <Card>
      <SubjectPresetPicker
        system={systemOf(answers)}
        selectedNames={names}
        colorOf={(name) => subjects.find((subject) => subject.name === name)?.color}
        onToggle={toggle}
        schoolType={schoolType ?? undefined}
        // Only the type: grade level and courses stay as they are.
        onSchoolTypeChange={(type) =>
          change((current) => ({ ...current, schoolType: type ?? null }))
        }
        fachrichtung={(isBeruflichSchoolType(schoolType) && fachrichtung) || undefined}
        maxHeight={320}
      />
    </Card>
  );
}

function OwnSubjectButton({ answers, change }: YearWizard) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Button wide variant="soft" icon={<Plus />} onClick={() => setIsOpen(true)}>
        Eigenes Fach
      </Button>
      <CustomSubjectCheckDialog
        open={isOpen}
        system={systemOf(answers)}
        onClose={() => setIsOpen(false)}
        onResolve={(subject) => {
          change((current) => withSubject(current, subject));
          setIsOpen(false);
        }}
      />
    </>
  );
}

interface ChosenSubjectsProps {
  subjects: NewYearSubject[];
  onRemove: (name: string) => void;
}

function ChosenSubjects({ subjects, onRemove }: ChosenSubjectsProps) {
  if (subjects.length === 0) return null;
  return (
    <Card>
      <h2 className="caps">{countOf(subjects.length, 'Fach', 'Fächer')} ausgewählt</h2>
      <ul className="rows">
        {subjects.map((subject) => (
          <li key={subject.sourceSubjectId ?? subject.name} className="row">
            <SubjectTile subject={subject} />
            <span className="grow">
              <b>{subject.name}</b>
              <small>{describe(subject)}</small>
            </span>
            <Button
              variant="text"
              size="sm"
              icon={<X />}
              aria-label={`${subject.name} entfernen`}
              onClick={() => onRemove(subject.name)}
            />
          </li>
        ))}
      </ul>
    </Card>
  );
}

function describe({ category = '', system }: NewYearSubject): string {
  return [SUBJECT_CATEGORY_LABELS[category], SCALE_RANGES[system]].filter(Boolean).join(' · ');
}
