import { Plus, School as SchoolIcon } from 'lucide-react';
import { useState } from 'react';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { schoolPlaceText } from '#/data/services/schoolService.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { useRowAction } from '../groups/useRowAction.ts';
import { SchoolProposalForm } from './SchoolProposalForm.tsx';
import { SearchField } from './SearchField.tsx';
import type { SchoolProposalResult } from './schoolProposalService.ts';
import { useSchoolSearch } from './useSchoolSearch.ts';

/** Finds the pupil's school, or adds it. `onSelect` reports a failure by throwing. */
export function SchoolPicker({ onSelect }: { onSelect: (schoolId: string) => Promise<void> }) {
  const { schoolSuggestions } = useFeatureFlags();
  const [query, setQuery] = useState('');
  const [isProposing, setIsProposing] = useState(false);
  const [proposed, setProposed] = useState<SchoolProposalResult | null>(null);
  const { run, busyId, error } = useRowAction();

  function choose(schoolId: string) {
    setIsProposing(false);
    void run(schoolId, () => onSelect(schoolId));
  }

  return (
    <>
      {error && <Notice>{error}</Notice>}
      {proposed && <Notice kind="success">{proposed.note}</Notice>}
      <Card>
        <SectionHeader icon={<SchoolIcon />} title="Deine Schule" />
        <div className="grid grid-cols-1 gap-3">
          <SearchField
            label="Schule suchen"
            placeholder="Schule suchen …"
            value={query}
            onChange={setQuery}
          />
          {/* A new key searches again after a proposal. */}
          <FoundSchools key={proposed?.id} query={query} choosingId={busyId} onChoose={choose} />
          <SchoolProposalForm
            open={isProposing}
            isChoosing={busyId !== null}
            onChoose={choose}
            onProposed={(result) => {
              setProposed(result);
              choose(result.id);
            }}
            onCancel={() => setIsProposing(false)}
          />
          {!isProposing && schoolSuggestions && (
            <Button
              className="md:justify-self-start"
              icon={<Plus />}
              onClick={() => setIsProposing(true)}
            >
              Meine Schule fehlt – vorschlagen
            </Button>
          )}
        </div>
      </Card>
    </>
  );
}

interface FoundSchoolsProps {
  query: string;
  choosingId: string | null;
  onChoose: (schoolId: string) => void;
}

function FoundSchools({ query, choosingId, onChoose }: FoundSchoolsProps) {
  const { schools, error } = useSchoolSearch(query);
  if (error) return <Notice>{error}</Notice>;
  if (!schools) return <LoadingLine>Lädt …</LoadingLine>;
  if (schools.length === 0) {
    return (
      <p className="small">{query ? 'Keine Schule gefunden.' : 'Noch keine Schule freigegeben.'}</p>
    );
  }
  return (
    <ul className="rows max-h-96 overflow-y-auto">
      {schools.map((school) => (
        <li className="row" key={school.id}>
          <Tile soft>
            <SchoolIcon aria-hidden="true" />
          </Tile>
          <div className="grow">
            <b>{school.name}</b>
            <small>{schoolPlaceText(school)}</small>
          </div>
          <Button
            size="sm"
            variant="soft"
            aria-label={`${school.name} wählen`}
            busy={choosingId === school.id}
            disabled={choosingId !== null}
            onClick={() => onChoose(school.id)}
          >
            Wählen
          </Button>
        </li>
      ))}
    </ul>
  );
}
