import './commandSearch.css';
import { ArrowLeft, Delete, Search } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { isComposing } from '#/shell/layers/escapeKey.ts';
import { keepFocus } from '../../capture/chips/keepFocus.ts';
import { SearchChips } from './SearchChips.tsx';
import { SearchResults } from './SearchResults.tsx';
import { type SearchBar, useSearchBar } from './useSearchBar.ts';
import { WhatIfCard } from './WhatIfCard.tsx';

/** The line, the chips that show how it is understood, and what it finds. */
export function CommandSearchBar({ onClose }: { onClose: () => void }) {
  const bar = useSearchBar(onClose);
  const { answer, context, error } = bar;
  return (
    <>
      <div className="search-line">
        <Button variant="quiet" icon={<ArrowLeft />} aria-label="Schließen" onClick={onClose} />
        <input
          ref={bar.inputRef}
          // biome-ignore lint/a11y/noAutofocus: the field that the pupil came for
          autoFocus
          aria-label="Suche"
          placeholder="Aufgaben, Noten, Fächer suchen …"
          enterKeyHint="search"
          autoComplete="off"
          autoCorrect="off"
          autoCapitalize="off"
          spellCheck={false}
          value={bar.text}
          onChange={({ target }) => bar.type(target.value)}
          onKeyDown={(event) => handleKey(event, bar)}
        />
        {bar.text ? (
          <Button
            variant="quiet"
            icon={<Delete />}
            aria-label="Suche leeren"
            onMouseDown={keepFocus}
            onClick={bar.reset}
          />
        ) : (
          <Search className="mx-3" aria-hidden="true" />
        )}
      </div>
      <SearchChips bar={bar} />
      {error && (
        <div className="px-3 pb-3">
          <SaveFailure error={error} />
        </div>
      )}
      {answer.whatIf ? (
        <WhatIfCard preview={answer.whatIf} config={context.config} />
      ) : (
        <SearchResults bar={bar} />
      )}
    </>
  );
}

function handleKey(event: KeyboardEvent, bar: SearchBar): void {
  if (isComposing(event.nativeEvent)) return;
  switch (event.key) {
    case 'ArrowDown':
    case 'ArrowUp':
      event.preventDefault();
      bar.moveActive(event.key === 'ArrowDown' ? 1 : -1);
      return;
    case 'Enter':
      event.preventDefault();
      // A repeated event means that the Enter that opened the search is still held down.
      if (!event.repeat) bar.submit();
      return;
    case 'Escape':
      // With no picker open and no text, Escape reaches the palette and closes it.
      if (!bar.picker && !bar.text) return;
      event.stopPropagation();
      if (bar.picker) bar.setPicker(null);
      else bar.reset();
  }
}
