import { BookOpen, ClipboardList, CloudOff, RefreshCw, TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../kit/Button.tsx';
import { ConfettiBurst } from '../kit/ConfettiBurst.tsx';
import { EmptyState } from '../kit/EmptyState.tsx';
import { FormField } from '../kit/FormField.tsx';
import { LoadingLine } from '../kit/LoadingLine.tsx';
import { ModalDialog } from '../kit/ModalDialog.tsx';
import { Notice } from '../kit/Notice.tsx';
import { SkeletonRows } from '../kit/Skeleton.tsx';
import { SubjectTile } from '../kit/Tile.tsx';
import { Toast, ToastMessage } from '../kit/Toast.tsx';
import { Row, Section, SUBJECTS } from './Section.tsx';

export function DialogSection() {
  const [shown, setShown] = useState<'form' | 'question' | null>(null);
  const [title, setTitle] = useState('Buch Seite 88/2');
  const [isToastShown, setIsToastShown] = useState(false);
  const [burst, setBurst] = useState(0);
  const close = () => setShown(null);

  return (
    <Section title="Dialoge und Effekte">
      <Row>
        <Button onClick={() => setShown('form')}>Formular</Button>
        <Button onClick={() => setShown('question')}>Frage</Button>
        <Button onClick={() => setIsToastShown(!isToastShown)}>Meldung</Button>
        <Button onClick={() => setBurst(burst + 1)}>Konfetti</Button>
      </Row>
      <ModalDialog
        open={shown === 'form'}
        onClose={close}
        dialogLabel="Neue Aufgabe"
        title="Neue Aufgabe"
        eyebrow="Deutsch"
        eyebrowIcon={<BookOpen />}
        headerBadge={<SubjectTile subject={SUBJECTS[1]} />}
        onSave={close}
        saveDisabled={title === ''}
      >
        <FormField label="Titel">
          <input
            className="input"
            value={title}
            onChange={(event) => setTitle(event.target.value)}
          />
        </FormField>
        <FormField label="Notizen (optional)">
          <textarea className="input" rows={24} />
        </FormField>
      </ModalDialog>
      <ModalDialog
        open={shown === 'question'}
        onClose={close}
        dialogLabel="Note löschen?"
        title="Note löschen?"
        onDelete={close}
        maxWidth="28rem"
        footer={
          <>
            <Button onClick={close}>Abbrechen</Button>
            <Button variant="danger" onClick={close}>
              Löschen
            </Button>
          </>
        }
      >
        <p>Die Note verschwindet auch aus deinem Schnitt. Du kannst das rückgängig machen.</p>
      </ModalDialog>
      <ToastMessage actionLabel="Rückgängig">Aufgabe angelegt</ToastMessage>
      {isToastShown && (
        <Toast actionLabel="Rückgängig" onAction={() => setIsToastShown(false)}>
          Aufgabe angelegt
        </Toast>
      )}
      <ConfettiBurst trigger={burst} />
    </Section>
  );
}

export function EmptySection() {
  return (
    <Section title="Leer">
      <EmptyState
        compact
        icon={<ClipboardList />}
        title="Nichts offen – stark!"
        description="Keine offenen Aufgaben für heute."
      />
      <EmptyState
        icon={<ClipboardList />}
        title="Noch keine Prüfungen"
        description="Trag deine erste Note oder eine geplante Prüfung ein."
        action={<Button variant="primary">Note hinzufügen</Button>}
      />
    </Section>
  );
}

export function StateSection() {
  return (
    <Section title="Lädt, Fehler, offline">
      <SkeletonRows count={2} />
      <LoadingLine />
      <Notice isAnswer={false}>
        Die Verbindung ist abgebrochen. Es wurde nichts halb fertig gespeichert. Prüfe deine
        Verbindung und versuche es erneut.
      </Notice>
      <Notice kind="warning" title="Offline" icon={<CloudOff />}>
        Keine Verbindung zur Cloud.
      </Notice>
      <Notice kind="info">Deine Noten bleiben auf diesem Gerät.</Notice>
      <Notice kind="success" isAnswer={false}>
        Dein Stundenplan ist übernommen.
      </Notice>
      <EmptyState
        icon={<TriangleAlert />}
        tone="var(--hue-red)"
        title="Ups – da ist was schiefgelaufen"
        description="Lade die Seite neu – deine Daten sind sicher gespeichert."
        action={
          <Button variant="primary" icon={<RefreshCw />}>
            Neu laden
          </Button>
        }
      />
    </Section>
  );
}
