import { Search, X } from 'lucide-react';
import type { Ref } from 'react';
import './searchField.css';

interface SearchFieldProps {
  value: string;
  onChange: (value: string) => void;
  label: string;
  placeholder: string;
  autoFocus?: boolean;
  ref?: Ref<HTMLInputElement>;
}

export function SearchField(props: SearchFieldProps) {
  const { value, onChange, label, placeholder, autoFocus, ref } = props;
  return (
    <div className="search-field">
      <Search aria-hidden="true" />
      <input
        ref={ref}
        className="input px-10"
        enterKeyHint="search"
        autoComplete="off"
        aria-label={label}
        placeholder={placeholder}
        // biome-ignore lint/a11y/noAutofocus: only where a screen asks for nothing else
        autoFocus={autoFocus}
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
