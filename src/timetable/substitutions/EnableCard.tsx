import { Power } from 'lucide-react';
import { useState } from 'react';
import { formatDate } from '#/data/base/dates.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsSwitch } from '#/shell/kit/SettingsRow.tsx';
import type { SubstitutionCardProps } from './SubstitutionChoices.tsx';
import { isSubstitutionChecklistComplete } from './substitutionStatus.ts';

export function EnableCard({ status, update }: SubstitutionCardProps) {
  const [isTicked, setIsTicked] = useState(false);
  const { eingeschaltet: isOn, hinweis_bestaetigt_am: acceptedAt } = status;
  const isComplete = isSubstitutionChecklistComplete(status);
  const isAccepted = acceptedAt !== null || isTicked;
  const isSaving = update.busyKey === 'an';
  const label = isOn ? 'Live-Vertretungen sind an' : 'Live-Vertretungen einschalten';

  return (
    <Card>
      <SectionHeader icon={<Power />} title="Einschalten" tone={isOn ? 'accent' : 'muted'} />
      {!acceptedAt && <Terms isTicked={isTicked} onChange={setIsTicked} />}
      <SettingsSwitch
        label={label}
        hint={switchHint(isComplete, isAccepted, isOn)}
        busy={isSaving}
        checked={isOn}
        disabled={!isComplete || (!isAccepted && !isOn)}
        onChange={(enable) =>
          update.send('an', enable ? { enable, acceptTerms: true } : { enable })
        }
      />
      {acceptedAt && (
        <p className="small">Hinweis bestätigt am {formatDate(Date.parse(acceptedAt))}</p>
      )}
      {update.error && <Notice>{update.error}</Notice>}
    </Card>
  );
}

function switchHint(isComplete: boolean, isAccepted: boolean, isOn: boolean): string {
  if (!isComplete) return 'Erst müssen die Voraussetzungen oben erfüllt sein.';
  if (!isAccepted) return 'Bitte bestätige zuerst den Hinweis.';
  if (isOn) return 'Dein Stundenplan wird automatisch aktuell gehalten.';
  return 'Die Änderungen von heute und morgen erscheinen sofort.';
}

function Terms({ isTicked, onChange }: { isTicked: boolean; onChange: (ticked: boolean) => void }) {
  return (
    <label className="flex cursor-pointer gap-3 rounded-md bg-well p-3 text-sm">
      <input
        type="checkbox"
        className="mt-0.5 size-5 shrink-0 accent-accent"
        checked={isTicked}
        onChange={(event) => onChange(event.target.checked)}
      />
      <span>
        Mir ist klar, dass diese Funktion <b>experimentell</b> ist und Fehler machen kann. Ich sehe
        weiterhin selbst im offiziellen Vertretungsplan der Schule nach und verlasse mich nicht
        allein auf pultino. Für verpassten Unterricht oder falsch angezeigte Änderungen übernimmt
        pultino keine Haftung.
      </span>
    </label>
  );
}
