import { Check, Search, Sparkles } from 'lucide-react';
import { useState } from 'react';
import { SUBJECT_ICON_GROUPS, type SubjectIconName } from '#/data/subjects/subjectIconNames.ts';
import { iconComponentByName } from '#/shell/kit/subjectIcons.ts';
import { Tile } from '#/shell/kit/Tile.tsx';
import { FoldingPicker } from './FoldingPicker.tsx';
import { searchSubjectIcons } from './subjectIconSearch.ts';

interface SubjectIconPickerProps {
  /** Absent means that the subject's name chooses the icon. */
  value?: string;
  /** What the name would choose now. */
  autoIcon: SubjectIconName;
  color: string;
  /** Gets undefined for the automatic icon. */
  onChange: (icon: SubjectIconName | undefined) => void;
}

export function SubjectIconPicker({ value, autoIcon, color, onChange }: SubjectIconPickerProps) {
  const summary = (isOpen: boolean) => (
    <>
      <Tile tone={color}>
        <Icon name={value ?? autoIcon} />
      </Tile>
      <span className="grow">
        <b className="title">{value ?? 'Automatisch'}</b>
        <small className="meta">{value ? 'Selbst gewählt' : 'Passt sich dem Fachnamen an'}</small>
      </span>
      <span className="font-semibold text-second text-sm">{isOpen ? 'Schließen' : 'Ändern'}</span>
    </>
  );

  return (
    <div className="tone" style={{ '--tone': color }}>
      <FoldingPicker summary={summary}>
        {(close) => (
          <IconChoice
            value={value}
            autoIcon={autoIcon}
            onChoose={(icon) => {
              onChange(icon);
              close();
            }}
          />
        )}
      </FoldingPicker>
    </div>
  );
}

interface IconChoiceProps {
  value?: string;
  autoIcon: SubjectIconName;
  onChoose: (icon: SubjectIconName | undefined) => void;
}

function IconChoice({ value, autoIcon, onChoose }: IconChoiceProps) {
  const [query, setQuery] = useState('');
  const isSearching = query.trim() !== '';
  const found = isSearching ? searchSubjectIcons(query) : [];

  return (
    <div className="icon-choice">
      <div className="relative">
        <Search
          className="pointer-events-none absolute top-[15px] left-[14px] size-[18px] text-muted"
          aria-hidden="true"
        />
        <input
          className="input pl-[42px] text-ellipsis"
          type="search"
          aria-label="Icon suchen"
          placeholder="Icon suchen (z. B. Mathe, Chemie, Musik) …"
          value={query}
          onChange={(event) => setQuery(event.target.value)}
        />
      </div>
      <button
        type="button"
        className="auto-icon"
        aria-pressed={!value}
        onClick={() => onChoose(undefined)}
      >
        <Icon name={autoIcon} />
        <span className="grow">
          <b className="title flex items-center gap-1.5">
            <Sparkles className="size-[15px]" aria-hidden="true" />
            Automatisch
          </b>
          <small className="meta">Passt sich dem Fachnamen an</small>
        </span>
        {!value && <Check aria-hidden="true" />}
      </button>
      {isSearching && found.length === 0 && <p className="small">Keine Icons gefunden.</p>}
      {isSearching && found.length > 0 && (
        <IconGrid icons={found} value={value} onChoose={onChoose} />
      )}
      {!isSearching &&
        SUBJECT_ICON_GROUPS.map(({ label, icons }) => (
          <section key={label}>
            <h3 className="caps mb-1.5">{label}</h3>
            <IconGrid icons={icons} value={value} onChoose={onChoose} />
          </section>
        ))}
    </div>
  );
}

interface IconGridProps extends Pick<IconChoiceProps, 'value' | 'onChoose'> {
  icons: readonly SubjectIconName[];
}

function IconGrid({ icons, value, onChoose }: IconGridProps) {
  return (
    <div className="icon-grid">
      {icons.map((icon) => (
        <button
          key={icon}
          type="button"
          title={icon}
          aria-label={icon}
          aria-pressed={icon === value}
          onClick={() => onChoose(icon)}
        >
          <Icon name={icon} />
        </button>
      ))}
    </div>
  );
}

function Icon({ name }: { name: string }) {
  const Glyph = iconComponentByName(name);
  return <Glyph aria-hidden="true" />;
}
