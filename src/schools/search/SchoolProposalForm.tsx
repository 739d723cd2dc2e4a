import { ChevronRight } from 'lucide-react';
import { type FormEvent, useEffect, useState } from 'react';
import { SCHOOL_REGIONS } from '#/data/calendar/holidays.ts';
import { type School, schoolLocation } from '#/data/services/schoolService.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { Select } from '#/shell/kit/Select.tsx';
import { useRowAction } from '../groups/useRowAction.ts';
import {
  findSimilarSchools,
  proposeSchool,
  type SchoolProposal,
  type SchoolProposalResult,
} from './schoolProposalService.ts';

interface SchoolProposalFormProps {
  /** A closed form keeps its entries. */
  open: boolean;
  isChoosing: boolean;
  /** The pupil has found the school among the similar ones. */
  onChoose: (schoolId: string) => void;
  onProposed: (result: SchoolProposalResult) => void;
  onCancel: () => void;
}

const NO_PROPOSAL: SchoolProposal = { name: '', regionSubdivision: '', city: '', postalCode: '' };
const HINT_PAUSE_MS = 400;

export function SchoolProposalForm(props: SchoolProposalFormProps) {
  const [proposal, setProposal] = useState(NO_PROPOSAL);
  const { run, busyId, error } = useRowAction();
  if (!props.open) return null;

  const { name, city } = proposal;

  function submit(event: FormEvent) {
    event.preventDefault();
    if (busyId) return;
    void run('proposal', async () => {
      props.onProposed(await proposeSchool(proposal));
      setProposal(NO_PROPOSAL);
    });
  }

  return (
    <form className="well grid grid-cols-1 gap-3 p-3.5" onSubmit={submit}>
      <p className="small">
        Deine Schule fehlt? Trag sie ein – du kannst sie sofort benutzen. Für alle anderen wird sie
        sichtbar, sobald sie geprüft ist.
      </p>
      <ProposalFields
        proposal={proposal}
        onChange={(change) => setProposal({ ...proposal, ...change })}
      />
      {name.trim() && city.trim() && (
        <SimilarSchools
          name={name}
          city={city}
          isChoosing={props.isChoosing}
          onChoose={props.onChoose}
        />
      )}
      {error && <Notice>{error}</Notice>}
      <div className="flex gap-2">
        <Button type="submit" variant="primary" busy={busyId !== null}>
          Vorschlagen
        </Button>
        <Button onClick={props.onCancel}>Abbrechen</Button>
      </div>
    </form>
  );
}

interface ProposalFieldsProps {
  proposal: SchoolProposal;
  onChange: (change: Partial<SchoolProposal>) => void;
}

function ProposalFields({ proposal, onChange }: ProposalFieldsProps) {
  return (
    <>
      <input
        className="input"
        aria-label="Name der Schule"
        placeholder="Name der Schule"
        maxLength={80}
        required
        // biome-ignore lint/a11y/noAutofocus: the pupil has just opened the form
        autoFocus
        value={proposal.name}
        onChange={({ target }) => onChange({ name: target.value })}
      />
      <div className="grid grid-cols-[6rem_minmax(0,1fr)] gap-3">
        <input
          className="input"
          aria-label="Postleitzahl"
          placeholder="PLZ"
          inputMode="numeric"
          required
          value={proposal.postalCode}
          onChange={({ target }) =>
            onChange({ postalCode: target.value.replace(/\D/g, '').slice(0, 5) })
          }
        />
        <input
          className="input"
          aria-label="Ort"
          placeholder="Ort"
          maxLength={60}
          required
          value={proposal.city}
          onChange={({ target }) => onChange({ city: target.value })}
        />
      </div>
      <Select
        aria-label="Bundesland"
        emptyLabel="Bundesland wählen …"
        required
        options={SCHOOL_REGIONS.map(({ code, name }) => ({ id: code, name }))}
        value={proposal.regionSubdivision}
        onChange={(regionSubdivision) => onChange({ regionSubdivision })}
      />
    </>
  );
}

type SimilarSchoolsProps = Pick<SchoolProposal, 'name' | 'city'> &
  Pick<SchoolProposalFormProps, 'isChoosing' | 'onChoose'>;

function SimilarSchools({ name, city, isChoosing, onChoose }: SimilarSchoolsProps) {
  const [similar, setSimilar] = useState<School[]>([]);

  useEffect(() => {
    let isNewest = true;
    const timer = setTimeout(async () => {
      const found = await findSimilarSchools(name, city);
      if (isNewest) setSimilar(found);
    }, HINT_PAUSE_MS);
    return () => {
      isNewest = false;
      clearTimeout(timer);
    };
  }, [name, city]);

  if (similar.length === 0) return null;
  return (
    <Notice kind="info" title="Meinst du vielleicht diese Schule?">
      <div className="my-2 grid grid-cols-1 gap-1.5">
        {similar.map((school) => (
          <button
            key={school.id}
            type="button"
            className="row rounded-control bg-(--sheet-bg) px-3 text-left"
            disabled={isChoosing}
            onClick={() => onChoose(school.id)}
          >
            <span className="grow">
              <b>{school.name}</b>
              <small>{schoolLocation(school)}</small>
            </span>
            <ChevronRight className="flex-none text-muted" aria-hidden="true" />
          </button>
        ))}
      </div>
      <p>Wenn nicht, trag deine unten trotzdem ein.</p>
    </Notice>
  );
}
