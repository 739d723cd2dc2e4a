import { Pencil, Trash2, X } from 'lucide-react';
import type { ReactNode } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { Badge } from '../kit/Badge.tsx';
import { Button } from '../kit/Button.tsx';
import { classNames } from '../kit/classNames.ts';
import { SubjectIcon } from '../kit/SubjectIcon.tsx';
import { NO_SUBJECT_COLOR } from './entryColors.ts';

export interface DetailHeaderActionsProps {
  onEdit?: () => void;
  onDelete?: () => void;
  onClose: () => void;
  /** What is edited and deleted, such as "Test", for those who cannot see it. */
  entryName?: string;
}

/** The buttons in the top right corner of a detail sheet. */
export function DetailHeaderActions(props: DetailHeaderActionsProps) {
  const { onEdit, onDelete, onClose, entryName = '' } = props;
  return (
    <div className="detail-actions">
      {onEdit && (
        <Button
          size="sm"
          icon={<Pencil />}
          aria-label={`${entryName} bearbeiten`.trim()}
          title="Bearbeiten"
          onClick={onEdit}
        />
      )}
      {onDelete && (
        <Button
          size="sm"
          variant="danger-soft"
          icon={<Trash2 className="bad" />}
          aria-label={`${entryName} löschen`.trim()}
          title="Löschen"
          onClick={onDelete}
        />
      )}
      <Button size="sm" icon={<X />} aria-label="Schließen" title="Schließen" onClick={onClose} />
    </div>
  );
}

export interface DetailHeaderProps extends DetailHeaderActionsProps {
  kindLabel: string;
  kindIcon: ReactNode;
  subject?: Subject;
  title: string;
  status?: { icon: ReactNode; label: string; color: string };
  done?: boolean;
}

/** The head of a detail sheet: what kind of entry it is, its state, title and subject. */
export function DetailHeader(props: DetailHeaderProps) {
  const { kindLabel, kindIcon, subject, title, status, done = false, ...actions } = props;
  return (
    <div className="detail-header tone" style={{ '--tone': subject?.color ?? NO_SUBJECT_COLOR }}>
      <span className="kind">{kindIcon}</span>
      <div className="grow">
        <p>
          <span className="caps">{kindLabel}</span>
          {status && (
            <Badge tone={status.color} icon={status.icon}>
              {status.label}
            </Badge>
          )}
        </p>
        <h2 className={classNames(done && 'done')}>{title}</h2>
        {subject && (
          <Badge icon={<SubjectIcon subject={subject} className="" />}>{subject.name}</Badge>
        )}
      </div>
      <DetailHeaderActions {...actions} />
    </div>
  );
}
