import { RefreshCw } from 'lucide-react';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SignInNotice } from '#/shell/kit/SignInNotice.tsx';
import { GoogleTasksIcon } from '../BrandIcons.tsx';
import { IntegrationCard } from '../IntegrationCard.tsx';
import { useGoogleTasks } from './useGoogleTasks.ts';

const HEADER = { icon: <GoogleTasksIcon />, title: 'Google Tasks', subtitle: 'Google Workspace' };

const SHORT_TEXT =
  'Gleicht deine Aufgaben mit einer eigenen Liste „pultino“ in Google Tasks ab – in beide Richtungen, automatisch im Hintergrund.';

const SYNC_TIME = new Intl.DateTimeFormat('de-DE', { dateStyle: 'medium', timeStyle: 'short' });

export function GoogleTasksCard() {
  const tasks = useGoogleTasks();
  if (!tasks.isAvailable) {
    return (
      <IntegrationCard {...HEADER} text={SHORT_TEXT}>
        <SignInNotice>
          Melde dich mit deinem pultino-Konto an, um deine Aufgaben mit Google Tasks abzugleichen.
        </SignInNotice>
      </IntegrationCard>
    );
  }

  return (
    <IntegrationCard
      {...HEADER}
      right={tasks.connection && <Badge tone="var(--hue-emerald)">Verbunden</Badge>}
      text={`${SHORT_TEXT} Google Tasks kennt nur Titel, Notiz, Fälligkeitsdatum und erledigt/offen; Fach, Priorität & Lerncheckliste bleiben nur in der App.`}
    >
      {tasks.isNew && tasks.connection && (
        <Notice kind="success">Verbunden! Deine Aufgaben werden jetzt abgeglichen.</Notice>
      )}
      <Connection {...tasks} />
      {tasks.message && <Notice>{tasks.message}</Notice>}
    </IntegrationCard>
  );
}

function Connection(tasks: ReturnType<typeof useGoogleTasks>) {
  const { connection, isBusy, isSyncing } = tasks;
  if (connection === undefined) return <LoadingLine />;
  if (connection === null) {
    return (
      <Button
        variant="primary"
        wide
        icon={<GoogleTasksIcon size={20} />}
        busy={isBusy}
        onClick={tasks.connect}
      >
        {isBusy ? 'Verbinde …' : 'Mit Google Tasks verbinden'}
      </Button>
    );
  }

  const { lastSyncedAt, lastSyncError } = connection;
  return (
    <>
      <Notice kind={lastSyncError ? 'warning' : 'success'} title="Verbunden" isAnswer={false}>
        <p>Letzter Abgleich: {lastSyncedAt ? SYNC_TIME.format(lastSyncedAt) : 'noch nicht'}</p>
        {lastSyncError && <p>Letzter Fehler: {lastSyncError}</p>}
      </Notice>
      <div className="flex flex-wrap gap-2">
        <Button
          variant="soft"
          className="grow"
          icon={<RefreshCw />}
          busy={isSyncing}
          disabled={isBusy}
          onClick={tasks.syncNow}
        >
          Jetzt synchronisieren
        </Button>
        <Button disabled={isBusy} onClick={tasks.disconnect}>
          Trennen
        </Button>
      </div>
    </>
  );
}
