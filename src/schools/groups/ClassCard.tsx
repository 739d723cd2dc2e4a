import { Presentation } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { ClassJoinForm } from './ClassJoinForm.tsx';
import { ClassJoinRequestsPanel } from './ClassJoinRequestsPanel.tsx';
import type { ClassJoinFormProps } from './useClassJoin.ts';

interface ClassCardProps extends Omit<ClassJoinFormProps, 'onJoined'> {
  classId: string | undefined;
  /** The row that shows the pupil's class. */
  children: ReactNode;
  readOnly: boolean;
  onChanged: () => Promise<void>;
}

export function ClassCard({ classId, children, readOnly, onChanged, ...place }: ClassCardProps) {
  // Stored here, since the class replaces the form as soon as the pupil has joined.
  const [joinedName, setJoinedName] = useState<string | null>(null);

  function onJoined(className: string) {
    setJoinedName(className);
    return onChanged();
  }

  return (
    <Card>
      <SectionHeader icon={<Presentation />} title="Deine Klasse" className={classId && 'mb-1.5'} />
      {children}
      {classId && joinedName && (
        <Notice kind="success">Du bist jetzt in der Klasse {joinedName}.</Notice>
      )}
      {classId && !readOnly && (
        // The key has a prefix, because the row in `children` has the id alone as its key.
        <ClassJoinRequestsPanel
          key={`requests ${classId}`}
          groupId={classId}
          onAccepted={onChanged}
        />
      )}
      {!classId && readOnly && (
        <p className="small">In dieser Schulperiode war keine Klasse hinterlegt.</p>
      )}
      {!classId && !readOnly && <ClassJoinForm {...place} onJoined={onJoined} />}
    </Card>
  );
}
