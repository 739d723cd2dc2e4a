import { Search, X } from 'lucide-react';
import type { Ref } from 'react';
import './searchField.css';

interface SearchFieldProps {
  value: string;
  onChange: (value: string) => void;
  label: string;
  placeholder: string;
  ref?: Ref<HTMLInputElement>;
}

export function SearchField({ value, onChange, label, placeholder, ref }: SearchFieldProps) {
  return (
    <div className="search-field">
      <Search aria-hidden="true" />
      <input
        ref={ref}
        className="input"
        enterKeyHint="search"
        autoComplete="off"
        aria-label={label}
        placeholder={placeholder}
        value={value}
        onChange={({ target }) => onChange(target.value)}
      />
      {value && (
        <button
          type="button"
          aria-label="Suche leeren"
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => onChange('')}
        >
          <X aria-hidden="true" />
        </button>
      )}
    </div>
  );
}
