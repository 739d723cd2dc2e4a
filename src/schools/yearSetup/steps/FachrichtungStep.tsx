import { useState } from 'react';
import { FACHRICHTUNGEN } from '#/data/years/schoolSetup.ts';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import type { YearSetup } from '../yearSteps.ts';

/** Asks for the specialisation: one of the list, a typed text, or none. */
export function FachrichtungStep({ answers: { fachrichtung: value }, change, next }: YearSetup) {
  const onChange = (fachrichtung: string) => change((current) => ({ ...current, fachrichtung }));
  const [isOwnOpen, setIsOwnOpen] = useState(false);
  // What the pupil types stays their own text, even if it equals a specialisation of the list.
  const isListed = !isOwnOpen && FACHRICHTUNGEN.includes(value);
  const ownText = isListed ? '' : value;
  const hasOwn = isOwnOpen || ownText !== '';

  function choose(fachrichtung: string) {
    setIsOwnOpen(false);
    onChange(isListed && fachrichtung === value ? '' : fachrichtung);
  }

  function openOwn() {
    setIsOwnOpen(true);
    onChange(ownText);
  }

  return (
    <SetupScreen
      title={
        <>
          Welche <Marked>Fachrichtung</Marked>?
        </>
      }
      sub="Ihre Profilfächer stehen dann bei den Fächern ganz oben. Freiwillig."
      footer={<SetupFooter next={next} label={value ? 'Weiter' : 'Überspringen'} />}
    >
      {FACHRICHTUNGEN.map((fachrichtung) => (
        <SetupOption
          key={fachrichtung}
          title={fachrichtung}
          selected={isListed && fachrichtung === value}
          onClick={() => choose(fachrichtung)}
        />
      ))}
      <SetupOption title="Andere …" selected={hasOwn} onClick={openOwn} />
      {hasOwn && (
        <input
          className="input"
          aria-label="Eigene Fachrichtung"
          placeholder="z. B. Ingenieurwissenschaften"
          // biome-ignore lint/a11y/noAutofocus: the pupil has just asked for this field
          autoFocus
          maxLength={60}
          value={ownText}
          onChange={({ target }) => onChange(target.value)}
        />
      )}
    </SetupScreen>
  );
}
