import { Search, X } from 'lucide-react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { regionOfSchool } from '#/data/calendar/holidays.ts';
import type { School } from '#/data/services/schoolService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { SchoolSuggestions } from './SchoolSuggestions.tsx';

/** A school of the directory, or any name. */
export function SchoolRow() {
  const stored = useAppStore((state) => state.settings?.school ?? '');
  const setSettings = useAppStore((state) => state.setSettings);
  const [typed, setTyped] = useState<string | null>(null);
  const [isOpen, setIsOpen] = useState(false);
  const row = useRef<HTMLDivElement>(null);
  const input = useRef<HTMLInputElement>(null);
  const moveToChosenSchool = useAppStore((state) => state.moveToChosenSchool);
  const hasMoveFailed = useAppStore(
    (state) =>
      state.unmovedPeriodId !== null && state.unmovedPeriodId === state.activeSchoolPeriodId,
  );
  const text = typed ?? stored;

  const saveTyped = useEffectEvent(async () => {
    const school = typed?.trim();
    if (school !== undefined && school !== stored)
      await setSettings({ school: school || undefined });
  });
  // Also when the section closes around the field.
  useEffect(() => () => void saveTyped(), []);

  /** Keeps the focus of keyboard users. After a tap, it would open a phone's keyboard. */
  const returnToField = useEffectEvent(() => {
    if (document.activeElement?.matches(':focus-visible')) input.current?.focus();
    setIsOpen(false);
  });

  useEffect(() => {
    if (!isOpen) return;
    const closeOutside = ({ target }: Event) => {
      if (!row.current?.contains(target as Node)) setIsOpen(false);
    };
    const listening = new AbortController();
    for (const event of ['pointerdown', 'focusin']) {
      document.addEventListener(event, closeOutside, { signal: listening.signal });
    }
    const closeOnEscape = ({ key }: KeyboardEvent) => key === 'Escape' && returnToField();
    row.current?.addEventListener('keydown', closeOnEscape, { signal: listening.signal });
    return () => listening.abort();
  }, [isOpen]);

  async function leave() {
    await saveTyped();
    // Only after saving, or the stored name would show in between. An empty one has no button.
    setTyped((current) => (current === typed ? null : current));
  }

  async function choose(school: School | null) {
    setTyped(null);
    returnToField();
    const { region } = useAppStore.getState().settings ?? {};
    await setSettings({
      school: school?.name,
      mySchoolId: school?.id ?? null,
      ...(school && { region: regionOfSchool(school.regionSubdivision, region) }),
    });
    await moveToChosenSchool();
  }

  async function retry() {
    returnToField();
    await moveToChosenSchool();
  }

  return (
    <>
      <SettingsRow
        label="Schule (optional)"
        hint="Wähle deine Schule aus – das Bundesland wird automatisch gesetzt."
      >
        <div className="school-field relative w-full sm:w-[min(50%,20rem)] sm:flex-none" ref={row}>
          <input
            ref={input}
            className="input pr-(--tap) text-ellipsis"
            aria-label="Schule"
            placeholder="z.B. Goethe-Gymnasium"
            autoComplete="off"
            value={text}
            onFocus={() => setIsOpen(true)}
            onClick={() => setIsOpen(true)}
            onChange={({ target }) => {
              setTyped(target.value);
              setIsOpen(true);
            }}
            onBlur={leave}
          />
          {text ? (
            <button
              type="button"
              title="Löschen"
              onMouseDown={(event) => event.preventDefault()}
              onClick={() => choose(null)}
            >
              <X aria-hidden="true" />
            </button>
          ) : (
            <Search aria-hidden="true" />
          )}
          {isOpen && <SchoolSuggestions query={text} onChoose={choose} />}
        </div>
      </SettingsRow>
      {hasMoveFailed && (
        <Notice>
          <p>
            Auf diesem Gerät ist die Schule geändert, in deinem Konto noch nicht. Bist du online?
          </p>
          <Button size="sm" className="mt-2" onClick={retry}>
            Nochmal versuchen
          </Button>
        </Notice>
      )}
    </>
  );
}
