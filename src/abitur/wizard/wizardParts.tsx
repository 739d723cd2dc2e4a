import type { ReactNode } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';

export interface WizardStepProps {
  onNext: () => void;
}

export function WizardHeading({ title, children }: { title: string; children: ReactNode }) {
  return (
    <div>
      <h2 className="font-bold text-xl">{title}</h2>
      <p className="mt-1 text-second text-sm">{children}</p>
    </div>
  );
}

export function OberstufeWizardButton({
  onClick,
  icon,
  children = 'Weiter',
}: {
  onClick: () => void;
  icon?: ReactNode;
  children?: string;
}) {
  return (
    <Button wide icon={icon} className="bg-tone text-white" onClick={onClick}>
      {children}
    </Button>
  );
}

export function WizardSubjectRow({ subject, children }: { subject: Subject; children: ReactNode }) {
  return (
    <li className="row">
      <SubjectTile subject={subject} size="sm" />
      <span className="grow">
        <b>{subject.name}</b>
      </span>
      {children}
    </li>
  );
}
