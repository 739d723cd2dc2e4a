import { Check, ClipboardPen, Layers } from 'lucide-react';
import type { ReactNode } from 'react';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { useAbitur } from '../choices/useAbitur.ts';
import { MAX_BLOCK_I, MAX_BLOCK_II } from '../engine/ruleSets.ts';
import { BLOCK_I_TONE, BLOCK_II_TONE, percentOf } from '../parts/display.ts';
import { OberstufeWizardButton, WizardHeading, type WizardStepProps } from './wizardParts.tsx';

export function SetupResultStep({ onNext }: WizardStepProps) {
  const { result } = useAbitur();
  return (
    <>
      <WizardHeading title="Fertig eingerichtet">
        So sieht dein aktueller Stand aus – du kannst jederzeit in den Einstellungen nachjustieren.
      </WizardHeading>
      <WizardBlockBar
        icon={<Layers />}
        label="Block I · Halbjahresleistungen"
        value={result.prognoseBlockI}
        max={MAX_BLOCK_I}
        tone={BLOCK_I_TONE}
      />
      <WizardBlockBar
        icon={<ClipboardPen />}
        label="Block II · Abiturprüfungen"
        value={result.prognoseBlockII}
        max={MAX_BLOCK_II}
        tone={BLOCK_II_TONE}
      />
      <OberstufeWizardButton icon={<Check />} onClick={onNext}>
        Fertig
      </OberstufeWizardButton>
    </>
  );
}

interface WizardBlockBarProps {
  icon: ReactNode;
  label: string;
  value: number;
  max: number;
  tone: string;
}

function WizardBlockBar({ icon, label, value, max, tone }: WizardBlockBarProps) {
  return (
    <div className="tone mb-1 grid gap-2" style={{ '--tone': tone }}>
      <p className="points-bar-head">
        <b>
          {icon}
          {label}
        </b>
        <span className="small num">
          <b>{value}</b> / {max}
        </span>
      </p>
      <ProgressBar percent={percentOf(value, max)} label={label} />
    </div>
  );
}
