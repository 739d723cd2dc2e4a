import type { ReactNode } from 'react';
import { type School, schoolLocation } from '#/data/services/schoolService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useSchoolSearch } from '#/schools/search/useSchoolSearch.ts';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';

const PAUSE_MS = 150;

interface SchoolSuggestionsProps {
  query: string;
  onChoose: (school: School) => void;
}

/** The schools found for what the pupil has typed, shown below the field. */
export function SchoolSuggestions(props: SchoolSuggestionsProps) {
  const userId = useAppStore((state) => state.authUser?.id);
  return (
    <div className="school-list">
      {userId ? (
        <FoundSchools key={userId} {...props} />
      ) : (
        <Message title="Nicht angemeldet">
          Melde dich oben an, um Schulen online zu suchen. Ohne Account kannst du den Namen frei
          eingeben.
        </Message>
      )}
    </div>
  );
}

function FoundSchools({ query, onChoose }: SchoolSuggestionsProps) {
  const state = useAppStore((store) => store.settings?.region?.subdivision);
  const { schools, isSearching, error } = useSchoolSearch(query, state, PAUSE_MS);

  if (error) return <Message title="Fehler beim Suchen">{error}</Message>;
  if (isSearching || !schools) return <LoadingLine>Schulen suchen …</LoadingLine>;
  if (schools.length === 0) {
    return <Message>Keine Schule gefunden. Du kannst den Namen frei eingeben.</Message>;
  }
  return (
    <ul>
      {schools.map((school) => (
        <li key={school.id}>
          {/* The focus stays in the field: on losing it, the field would store the typed text. */}
          <button
            type="button"
            className="min-h-13 w-full rounded-sm px-2.5 py-2 text-left hover:bg-well"
            onMouseDown={(event) => event.preventDefault()}
            onClick={() => onChoose(school)}
          >
            <b className="title">{school.name}</b>
            <small className="small">{schoolLocation(school)}</small>
          </button>
        </li>
      ))}
    </ul>
  );
}

function Message({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <p className="small p-2.5">
      {title && <b className="title">{title}</b>}
      {children}
    </p>
  );
}
