import { Palmtree } from 'lucide-react';
import { useState } from 'react';
import { COUNTRIES, subdivisionsForCountry } from '#/data/holidays.ts';
import type { Country } from '#/data/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { useAction } from '#/shell/useAction.ts';

/** Asks for the state, without which the holidays are unknown. */
export function RegionPromptDialog({ open, onClose }: { open: boolean; onClose: () => void }) {
  const region = useAppStore((state) => state.settings?.region);
  const setSettings = useAppStore((state) => state.setSettings);
  const [country, setCountry] = useState<Country>('DE');
  const [subdivision, setSubdivision] = useState('');
  const [wasOpen, setWasOpen] = useState(false);
  if (open !== wasOpen) {
    setWasOpen(open);
    if (open) {
      setCountry(region?.country ?? 'DE');
      setSubdivision(region?.subdivision ?? '');
    }
  }

  const subdivisions = subdivisionsForCountry(country);
  const { run, busy, error } = useAction(async () => {
    await setSettings({ region: { country, subdivision: subdivision || undefined } });
    onClose();
  });

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      eyebrow="Ferien"
      eyebrowIcon={<Palmtree aria-hidden="true" />}
      title="Bundesland auswählen"
      footer={
        <>
          <Button onClick={onClose}>Später</Button>
          <Button
            variant="primary"
            disabled={subdivisions.length > 0 && !subdivision}
            busy={busy}
            onClick={run}
          >
            Speichern
          </Button>
        </>
      }
    >
      <div className="grid gap-4">
        <p>
          Schulferien gibt es nur pro Bundesland. Solange keins gewählt ist, kennt pultino deine
          Ferien nicht – und rechnet bei Stundenplan, Fehltagen und Halbjahren an ihnen vorbei.
        </p>
        <FormField label="Land">
          <select
            className="input"
            value={country}
            onChange={(event) => {
              setCountry(event.target.value as Country);
              setSubdivision('');
            }}
          >
            {COUNTRIES.map(({ code, name }) => (
              <option key={code} value={code}>
                {name}
              </option>
            ))}
          </select>
        </FormField>
        {subdivisions.length > 0 && (
          <FormField label="Bundesland">
            <select
              className="input"
              value={subdivision}
              onChange={(event) => setSubdivision(event.target.value)}
            >
              <option value="" disabled>
                – wählen –
              </option>
              {subdivisions.map(({ code, name }) => (
                <option key={code} value={code}>
                  {name}
                </option>
              ))}
            </select>
          </FormField>
        )}
        {error && <Notice>{error}</Notice>}
      </div>
    </ModalDialog>
  );
}
