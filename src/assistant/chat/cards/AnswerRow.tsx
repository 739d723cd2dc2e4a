import './answerCards.css';
import type { ReactNode } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { SubjectTile, Tile } from '#/shell/kit/Tile.tsx';
import { shortDateLabel } from '../../questions/answerDays.ts';
import { AssistantIcon, type AssistantIconName } from './AssistantIcon.tsx';

interface AnswerRowProps {
  title: string;
  /** The parts are joined by " · "; empty parts are left out. */
  detail?: (string | false | null | undefined)[];
  subject?: Subject;
  /** By default, the colour of the subject. */
  color?: string;
  /** Shown on a tile in the row's colour, in place of the subject's icon. */
  icon?: AssistantIconName;
  tile?: ReactNode;
  leading?: ReactNode;
  trailing?: ReactNode;
  muted?: boolean;
  strike?: boolean;
  /** Makes the row a button; `label` says what it does. */
  onClick?: () => void;
  label?: string;
}

export function AnswerRow(props: AnswerRowProps) {
  const { subject, icon, muted, onClick, color = subject?.color } = props;
  const tone = muted ? undefined : color;
  const detail = props.detail?.filter(Boolean).join(' · ');
  const look = { className: classNames('answer-row', tone && 'tone'), style: { '--tone': tone } };
  const content = (
    <>
      {props.leading}
      {props.tile ?? <AnswerTile subject={subject} icon={icon} tone={tone} />}
      <span className="min-w-0 flex-1">
        <b className={classNames('title', props.strike && 'text-muted line-through')}>
          {props.title}
        </b>
        {detail && <span className="meta">{detail}</span>}
      </span>
      {props.trailing}
    </>
  );
  if (!onClick) return <div {...look}>{content}</div>;
  return (
    <button type="button" {...look} title={props.label} onClick={onClick}>
      {content}
    </button>
  );
}

/** The pill has the colour of its row. It is grey if `muted` is set or the row has no colour. */
export function AnswerPill({ muted, children }: { muted?: boolean; children: ReactNode }) {
  return <Badge variant={muted ? 'plain' : 'soft'}>{children}</Badge>;
}

/** With the weekday and the date, so that the pupil notices a wrong day. */
export function DayPill({ day }: { day?: number }) {
  return <AnswerPill>{shortDateLabel(day)}</AnswerPill>;
}

/** The tile is grey without a `tone`. */
function AnswerTile(props: { subject?: Subject; icon?: AssistantIconName; tone?: string }) {
  const { subject, icon, tone } = props;
  if (subject && !icon) return <SubjectTile subject={subject} size="sm" off={!tone} />;
  return (
    <Tile tone={tone} size="sm" off={!tone}>
      <AssistantIcon name={icon ?? 'subject'} />
    </Tile>
  );
}
