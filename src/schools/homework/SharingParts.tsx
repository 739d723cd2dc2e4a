import { ChevronDown, ChevronUp } from 'lucide-react';
import type { ReactNode } from 'react';
import type { GroupMember } from '#/data/services/groupMemberService.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import { CountedTitle } from '../groups/CountedTitle.tsx';
import type { HiddenFromKey } from './homeworkSwitches.ts';
import { useHomeworkSwitches } from './useHomeworkSwitches.ts';

interface SharingCardProps {
  icon: ReactNode;
  title: string;
  count?: number;
  text: string;
  children: ReactNode;
}

export function SharingCard({ icon, title, count = 0, text, children }: SharingCardProps) {
  return (
    <Card>
      <SectionHeader
        icon={icon}
        title={<CountedTitle count={count}>{title}</CountedTitle>}
        className="mb-2"
      />
      <p className="small mb-1">{text}</p>
      {children}
    </Card>
  );
}

/** The rows of a card, or the sentence that there are none. */
export function SharingRows({ whenEmpty, children }: { whenEmpty: string; children: ReactNode[] }) {
  if (children.length === 0) return <p className="well small mt-3 px-3.5 py-3">{whenEmpty}</p>;
  return <div className="rows">{children}</div>;
}

interface PersonRowProps {
  person: GroupMember;
  detail: ReactNode;
  /** The control at the end of the row. */
  children: ReactNode;
}

export function PersonRow({ person, detail, children }: PersonRowProps) {
  return (
    <div className="row">
      <Avatar name={person.displayName} avatarUrl={person.avatarUrl} />
      <div className="grow">
        <b>{person.displayName}</b>
        <small>{detail}</small>
      </div>
      {children}
    </div>
  );
}

interface AudienceRowProps {
  settingsKey: HiddenFromKey;
  person: GroupMember;
  textWhenOn: string;
}

/** A person with a switch for whether they see the pupil's own homework. */
export function AudienceRow({ settingsKey, person, textWhenOn }: AudienceRowProps) {
  const { settings, switchSharing } = useHomeworkSwitches();
  const isOn = !settings[settingsKey].includes(person.userId);
  return (
    <PersonRow person={person} detail={isOn ? textWhenOn : 'Hausaufgaben nicht teilen'}>
      <ToggleSwitch
        label={`Mit ${person.displayName} teilen`}
        checked={isOn}
        onChange={() => switchSharing(settingsKey, person.userId)}
      />
    </PersonRow>
  );
}

export function AllOrNone({ onChoose }: { onChoose: (isOn: boolean) => void }) {
  return (
    <div className="-mx-2 flex items-center">
      <Button size="sm" variant="text" onClick={() => onChoose(true)}>
        Alle an
      </Button>
      <span className="text-muted" aria-hidden="true">
        ·
      </span>
      <Button size="sm" variant="text" onClick={() => onChoose(false)}>
        Alle aus
      </Button>
    </div>
  );
}

interface FoldButtonProps {
  isOpen: boolean;
  onChange: (isOpen: boolean) => void;
  children: ReactNode;
}

export function FoldButton({ isOpen, onChange, children }: FoldButtonProps) {
  return (
    <Button
      size="sm"
      variant="text"
      className="-mr-2 gap-1"
      aria-expanded={isOpen}
      onClick={() => onChange(!isOpen)}
    >
      {children}
      {isOpen ? <ChevronUp aria-hidden="true" /> : <ChevronDown aria-hidden="true" />}
    </Button>
  );
}
