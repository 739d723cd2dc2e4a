import { CalendarDays, Check } from 'lucide-react';
import { ageFromBirthDate, formatIsoDateLong } from '#/shell/consent/ageRules.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { DecisionButtons, type DecisionProps, StatusPanel } from './LetterParts.tsx';

/** Asks a parent to confirm that the child is older than first entered, or shows their answer. */
export function BirthDateChangeDecision({ info, who, deciding }: DecisionProps) {
  const oldDate = info.oldBirthDate && formatIsoDateLong(info.oldBirthDate);
  const newDate = info.newBirthDate && formatIsoDateLong(info.newBirthDate);

  if (info.status === 'confirmed') {
    return (
      <StatusPanel icon={<Check />} hue="emerald" title="Das neue Geburtsdatum ist bestätigt">
        {who} ist in pultino jetzt mit dem {newDate} eingetragen. Vielen Dank!
      </StatusPanel>
    );
  }
  if (info.status === 'rejected') {
    return (
      <StatusPanel icon={<CalendarDays />} hue="sky" title="Das Geburtsdatum bleibt unverändert">
        Ihre Entscheidung ist gespeichert. {who} bleibt in pultino mit dem {oldDate} eingetragen.
      </StatusPanel>
    );
  }

  const age = ageFromBirthDate(info.newBirthDate ?? '');
  return (
    <div className="mx-auto max-w-152">
      <h1>{who} möchte das Geburtsdatum ändern</h1>
      <p>
        Unter 16 Jahren schalten wir Freunde, Teilen und KI-Funktionen nur mit Zustimmung der Eltern
        frei. Wer sich in der App älter einträgt, braucht deshalb Ihre Bestätigung.
      </p>
      <dl className="letter-paper letter-dates rows">
        <div>
          <dt>Bisher</dt>
          <dd>{oldDate}</dd>
        </div>
        <div>
          <dt>Neu</dt>
          <dd>
            <b className="text-strong">{newDate}</b> {age !== null && `(${age} Jahre)`}
          </dd>
        </div>
      </dl>
      <Notice kind="info">
        Stimmt das neue Datum nicht, lehnen Sie ab – dann bleibt das bisherige.
      </Notice>
      <DecisionButtons deciding={deciding} revokeLabel="Ablehnen" grantLabel="Bestätigen" />
    </div>
  );
}
