import { useEffect, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import type { GradingSystem, SchoolType, SchoolYear } from '#/data/model/records.ts';
import {
  gradeLevelsForSchoolType,
  SCHOOL_TYPE_SHORT_LABELS,
  SCHOOL_TYPES,
} from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { vocationalUpperSystem } from '#/data/years/schoolSetup.ts';
import { ChoiceTile } from '#/grades/subjectEditor/ChoiceTile.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SegmentedControl, type SegmentOption } from '#/shell/kit/SegmentedControl.tsx';
import { type ConversionFacts, readConversionFacts } from './conversionFactsService.ts';
import { FachrichtungPicker } from './FachrichtungPicker.tsx';
import { GradeLevelChips } from './GradeLevelChips.tsx';

const VOCATIONAL_TYPES: SchoolType[] = ['F', 'B'];

const SYSTEMS: SegmentOption<GradingSystem>[] = [
  { value: 'oberstufe', label: 'Punkte 0–15' },
  { value: 'deutschland', label: 'Noten 1–6' },
];

interface Entries {
  schoolType: SchoolType;
  gradeLevel: number | null;
  fachrichtung: string;
  system: GradingSystem | null;
}

interface BeruflichConversionPanelProps {
  year: SchoolYear;
  onDone: () => void;
}

/** Turns an upper-school year into a year at a FOS or BOS. */
export function BeruflichConversionPanel({ year, onDone }: BeruflichConversionPanelProps) {
  const region = useAppStore((state) => year.region ?? state.settings?.region);
  const convert = useAppStore((state) => state.convertOberstufeToBeruflich);
  const [isOpen, setIsOpen] = useState(false);
  const [entries, setEntries] = useState<Entries>({
    schoolType: 'F',
    gradeLevel: null,
    fachrichtung: year.fachrichtung ?? '',
    system: vocationalUpperSystem(region),
  });
  const facts = useConversionFacts(year.id, isOpen);
  const { gradeLevel, system } = entries;
  const target = gradeLevel && system && !facts?.lateGrades && { ...entries, gradeLevel, system };
  const { run, busy, error } = useAction(async () => {
    if (!target) return;
    await convert(year.id, target);
    onDone();
  });

  if (!isOpen) {
    return (
      <Button wide className="h-auto py-2 whitespace-normal" onClick={() => setIsOpen(true)}>
        Kein Gymnasium? In ein FOS- oder BOS-Jahr umwandeln
      </Button>
    );
  }
  return (
    <section className="grid grid-cols-1 gap-4">
      <div>
        <h3 className="text-lg font-semibold">In FOS oder BOS umwandeln</h3>
        <p className="small">
          Deine Noten bleiben. Der Abi-Rechner verschwindet, und aus vier Halbjahren werden zwei.
        </p>
      </div>
      <ConversionFields
        entries={entries}
        state={region?.subdivision}
        onChange={(changed) => setEntries({ ...entries, ...changed })}
      />
      {facts && <GradeCountNotice {...facts} />}
      {facts?.hasTwoTimetables && (
        <Notice kind="warning">Von deinen zwei Stundenplänen bleibt nur der jetzige.</Notice>
      )}
      {error && <Notice>{error}</Notice>}
      <div className="grid grid-cols-(--two-columns) gap-2">
        <Button onClick={() => setIsOpen(false)}>Abbrechen</Button>
        <Button variant="soft" busy={busy} disabled={!target} onClick={run}>
          {busy ? 'Wird umgewandelt …' : 'Umwandeln'}
        </Button>
      </div>
    </section>
  );
}

interface ConversionFieldsProps {
  entries: Entries;
  /** Such as DE-BY. */
  state?: string;
  onChange: (changed: Partial<Entries>) => void;
}

function ConversionFields({ entries, state, onChange }: ConversionFieldsProps) {
  const { schoolType } = entries;
  return (
    <>
      <div className="grid gap-2 sm:grid-cols-2">
        {VOCATIONAL_TYPES.map((type) => (
          <ChoiceTile
            key={type}
            title={SCHOOL_TYPE_SHORT_LABELS[type]}
            sub={SCHOOL_TYPES[type]}
            active={type === schoolType}
            onClick={() => onChange({ schoolType: type, gradeLevel: null })}
          />
        ))}
      </div>
      <FormField label="Jahrgangsstufe">
        <GradeLevelChips
          levels={gradeLevelsForSchoolType(schoolType, state)}
          schoolType={schoolType}
          value={entries.gradeLevel}
          onChange={(gradeLevel) => onChange({ gradeLevel })}
        />
      </FormField>
      <FachrichtungPicker
        value={entries.fachrichtung}
        onChange={(fachrichtung) => onChange({ fachrichtung })}
      />
      <FormField
        label="Notensystem"
        hint="Gilt für Fächer ohne Noten. Fächer, in denen schon Noten stehen, behalten ihr System."
      >
        <SegmentedControl
          options={SYSTEMS}
          value={entries.system}
          onChange={(system) => onChange({ system })}
        />
      </FormField>
    </>
  );
}

function GradeCountNotice({ grades, lateGrades }: ConversionFacts) {
  if (lateGrades === 0) {
    return <Notice kind="info">{countOf(grades, 'Note bleibt', 'Noten bleiben')} erhalten.</Notice>;
  }
  return (
    <Notice kind="warning">
      {countOf(lateGrades, 'Note steht', 'Noten stehen')} in Halbjahr 3 oder 4. Die gibt es an FOS
      und BOS nicht – verschiebe sie zuerst.
    </Notice>
  );
}

function useConversionFacts(schoolYearId: string, isWanted: boolean): ConversionFacts | null {
  const [facts, setFacts] = useState<ConversionFacts | null>(null);
  useEffect(() => {
    if (!isWanted) return;
    return takeAnswer(readConversionFacts(schoolYearId), setFacts, (error) =>
      console.warn('readConversionFacts error:', error),
    );
  }, [schoolYearId, isWanted]);
  return facts;
}
