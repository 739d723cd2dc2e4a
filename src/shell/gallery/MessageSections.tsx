/*
 * Renders the sections for dialogs, empty lists and status messages. Only DialogSection has state:
 * it decides which sample sheet is open, whether the toast shows and when confetti fires. The
 * sheets report back through onClose and onEdit, while the delete question runs on its own through
 * deleteSample.
 */
import { ClipboardList, CloudOff, RefreshCw, TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../kit/Button.tsx';
import { ConfettiBurst } from '../kit/ConfettiBurst.tsx';
import { EmptyState } from '../kit/EmptyState.tsx';
import { LoadingLine } from '../kit/LoadingLine.tsx';
import { Notice } from '../kit/Notice.tsx';
import { SkeletonRows } from '../kit/Skeleton.tsx';
import { Toast, ToastMessage } from '../kit/Toast.tsx';
import { deleteSample, SampleDetail, SampleForm, SampleSignIn } from './SampleSheets.tsx';
import { Row, Section } from './Section.tsx';

export function DialogSection() {
  // One value instead of three flags, so at most one sheet is open. Editing from the detail sheet
  // sets 'form', which closes one and opens the other in a single update.
  const [shown, setShown] = useState<'form' | 'detail' | 'sign-in' | null>(null);
  // Controls only the floating Toast; the ToastMessage above it is part of the section and stays
  // visible.
  const [isToastShown, setIsToastShown] = useState(false);
  // A counter rather than a flag, so each click gives ConfettiBurst a new trigger value: 0, 1, 2
  // and so on. Nothing has to be reset in between.
  const [burst, setBurst] = useState(0);
  const close = () => setShown(null);

  // deleteSample is wrapped in an arrow function because passing it directly would hand it the
  // click event as onDeleted, which it would then try to call.
  return (
    <Section title="Dialoge und Effekte">
      <Row>
        <Button onClick={() => setShown('form')}>Formular</Button>
        <Button onClick={() => setShown('detail')}>Detailblatt</Button>
        <Button onClick={() => setShown('sign-in')}>Anmeldung</Button>
        <Button onClick={() => deleteSample()}>Frage</Button>
        <Button onClick={() => setIsToastShown(!isToastShown)}>Meldung</Button>
        <Button onClick={() => setBurst(burst + 1)}>Konfetti</Button>
      </Row>
      <SampleForm open={shown === 'form'} onClose={close} />
      <SampleDetail open={shown === 'detail'} onClose={close} onEdit={() => setShown('form')} />
      <SampleSignIn open={shown === 'sign-in'} onClose={close} />
      <ToastMessage actions={[{ label: 'Rückgängig', run: () => {} }]}>Termin heute</ToastMessage>
      {isToastShown && (
        <Toast
          actions={['Ändern', 'Rückgängig'].map((label) => ({
            label,
            // Both actions do the same here: they hide the toast and change nothing else.
            run: () => setIsToastShown(false),
          }))}
        >
          Mathe-Hausaufgabe bis Fr, 20.11. · S. 112 Nr. 7-9
        </Toast>
      )}
      <ConfettiBurst trigger={burst} />
    </Section>
  );
}

/**
 * Shows the same message compact and as a row, then a full version with a primary button. The
 * buttons have no handler.
 */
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
        asRow
        icon={<ClipboardList />}
        title="Nichts offen – stark!"
        description="Keine offenen Aufgaben für heute."
        action={
          <Button size="sm" variant="soft">
            Aufgabe
          </Button>
        }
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

/**
 * Two of the notices set isAnswer to false and the other two keep the default, as they do not
 * follow from something the user just did on this page. The texts are fixed, so the offline notice
 * appears with a working network too.
 */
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
