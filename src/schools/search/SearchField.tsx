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
        className="pointer-events-none absolute inset-y-0 left-[12px] my-auto size-[18px]"
        aria-hidden="true"
      />
      <input
        ref={ref}
        className="input px-[40px]"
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
          className="absolute inset-y-0 right-0 grid w-(--tap) place-items-center rounded-control"
          aria-label="Suche leeren"
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => onChange('')}
        >
          <X className="size-[18px]" aria-hidden="true" />
        </button>
      )}
    </div>
  );
}
