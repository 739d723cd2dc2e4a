import { Search, X } from 'lucide-react';
import type { Ref } from 'react';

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
    <div className="relative text-muted">
      <Search
        className="pointer-events-none absolute inset-y-0 left-3 my-auto size-4.5"
        aria-hidden="true"
      />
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
          className="absolute inset-y-0 right-0 grid w-11 place-items-center rounded-control"
          aria-label="Suche leeren"
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => onChange('')}
        >
          <X className="size-4.5" aria-hidden="true" />
        </button>
      )}
    </div>
  );
}
