import { CalendarDays, CalendarPlus, Check, ChevronDown, Copy } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { isBackendConfigured } from '#/data/clients/backend.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SignInNotice } from '#/shell/kit/SignInNotice.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { AppleCalendarIcon, GoogleCalendarIcon } from '../BrandIcons.tsx';
import { IntegrationCard } from '../IntegrationCard.tsx';
import type { CalendarKind } from './calendarSubscription.ts';
import { CALENDAR_KINDS, type CalendarFeedState } from './useCalendarFeeds.ts';

const FEEDS = {
  schedule: {
    title: 'Stundenplan',
    short: 'Stundenplan',
    key: 'sched',
    color: 'var(--accent-text)',
  },
  exams: { title: 'Prüfungen', short: 'Tests', key: 'exams', color: 'var(--hue-rose)' },
};

interface CalendarCardProps {
  feed: CalendarFeedState;
}

export function AppleCalendarCard({ feed }: CalendarCardProps) {
  return (
    <IntegrationCard
      icon={<AppleCalendarIcon size={46} />}
      title="Apple Kalender"
      subtitle="Stundenplan & Prüfungen auf Mac, iPhone und iPad synchronisieren"
      text="Abonniere deinen Stundenplan und anstehende Tests direkt in der Apple Kalender App. Änderungen in pultino aktualisieren sich automatisch im Hintergrund auf all deinen Apple-Geräten."
    >
      <Subscriptions
        feed={feed}
        app="apple"
        signInText="Melde dich mit deinem pultino-Konto an, um deinen Stundenplan und Tests live in Apple Kalender zu abonnieren."
        lines={{
          schedule: 'Alle Unterrichtsstunden, Fächer, Räume und Lehrkräfte.',
          exams: 'Ganztägige Termine für alle angekündigten Prüfungen.',
        }}
        subscribeLabel="In Apple Kalender abonnieren"
        onSubscribe={feed.openAppleCalendar}
      />
    </IntegrationCard>
  );
}

export function GoogleCalendarCard({ feed }: CalendarCardProps) {
  return (
    <IntegrationCard
      icon={<GoogleCalendarIcon size={46} />}
      title="Google Calendar"
      subtitle="Stundenplan & Prüfungstermine in deinem Google-Konto einbinden"
      text="Füge deine pultino-Termine mit einem Klick zu Google Calendar hinzu. Verfügbar im Web und in der Google Kalender App auf Android, iPhone und iPad."
    >
      <Subscriptions
        feed={feed}
        app="google"
        signInText="Melde dich mit deinem pultino-Konto an, um deinen Stundenplan und Tests mit Google Calendar zu synchronisieren."
        lines={{
          schedule: 'Automatischer Live-Abgleich deiner Schulstunden mit Google Calendar.',
          exams: 'Angekündigte Prüfungen automatisch als Termine eintragen.',
        }}
        subscribeLabel="Zu Google Calendar hinzufügen"
        onSubscribe={feed.openGoogleCalendar}
      />
    </IntegrationCard>
  );
}

export function OtherCalendarsCard({ feed }: CalendarCardProps) {
  const [isOpen, setIsOpen] = useState(false);
  if (!isBackendConfigured || !feed.isAvailable) return null;

  return (
    <Card className="grid gap-3">
      <button
        type="button"
        className="flex items-center gap-3 text-left"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Tile off>
          <CalendarDays />
        </Tile>
        <span className="min-w-0 grow">
          <b className="block font-display font-semibold text-lg text-strong">
            Outlook & weitere Kalender
          </b>
          <span className="small block">
            Direkte Kalender-Links für Microsoft Outlook, Thunderbird und andere Apps
          </span>
        </span>
        <ChevronDown className={`shrink-0 text-muted transition ${isOpen ? 'rotate-180' : ''}`} />
      </button>
      {isOpen && <FeedLinks feed={feed} />}
    </Card>
  );
}

interface SubscriptionsProps extends CalendarCardProps {
  app: 'apple' | 'google';
  signInText: string;
  lines: Record<CalendarKind, string>;
  subscribeLabel: string;
  onSubscribe: (kind: CalendarKind) => Promise<void>;
}

function Subscriptions(props: SubscriptionsProps) {
  const { feed, app, signInText, lines, subscribeLabel, onSubscribe } = props;
  const subscribing = useAction(onSubscribe);
  const copying = useAction(feed.copyFeedUrl);
  const error = subscribing.error ?? copying.error;
  if (!feed.isAvailable) return <SignInNotice>{signInText}</SignInNotice>;

  return (
    <>
      {CALENDAR_KINDS.map((kind) => (
        <section key={kind} className="well flex flex-wrap items-center gap-3 p-3">
          <div className="flex grow basis-60 gap-3">
            <CalendarDays className="mt-0.5 shrink-0" style={{ color: FEEDS[kind].color }} />
            <div>
              <h3 className="font-semibold text-base text-strong">{FEEDS[kind].title}</h3>
              <p className="small">{lines[kind]}</p>
            </div>
          </div>
          <div className="flex flex-wrap gap-2 max-sm:w-full max-sm:*:grow">
            <Button
              variant="soft"
              size="sm"
              icon={<CalendarPlus />}
              busy={feed.busyKind === kind}
              onClick={() => subscribing.run(kind)}
            >
              {subscribeLabel}
            </Button>
            <CopyButton
              feed={feed}
              app={app}
              kind={kind}
              copiedLabel="Kopiert"
              onCopy={copying.run}
            >
              Kopieren
            </CopyButton>
          </div>
        </section>
      ))}
      {feed.notice && <Notice kind="info">{feed.notice}</Notice>}
      {error && <Notice>{error}</Notice>}
    </>
  );
}

function FeedLinks({ feed }: CalendarCardProps) {
  const revoking = useAction(feed.revokeToken);
  const copying = useAction(feed.copyFeedUrl);
  const error = revoking.error ?? copying.error;
  const [schedule, exams] = CALENDAR_KINDS.map((kind) => (
    <Button
      key={kind}
      variant="text"
      size="sm"
      className="px-0"
      disabled={feed.busyKind === kind}
      onClick={() => revoking.run(kind)}
    >
      {FEEDS[kind].short} zurückziehen
    </Button>
  ));

  return (
    <>
      <p className="text-second text-sm">
        Kopiere diese URLs und füge sie in Outlook (unter „Kalender hinzufügen &gt; Aus dem Web
        abonnieren“) oder einer beliebigen anderen Kalender-App ein:
      </p>
      <div className="grid gap-2 sm:grid-cols-2">
        {CALENDAR_KINDS.map((kind) => (
          <CopyButton
            key={kind}
            feed={feed}
            app="other"
            kind={kind}
            copiedLabel={`${FEEDS[kind].short}-URL kopiert!`}
            onCopy={copying.run}
          >
            {FEEDS[kind].short}-Feed kopieren
          </CopyButton>
        ))}
      </div>
      <div className="small flex flex-wrap items-center gap-x-2">
        <span className="mr-auto max-sm:w-full">Links ungültig machen?</span>
        {schedule}·{exams}
      </div>
      {error && <Notice>{error}</Notice>}
    </>
  );
}

interface CopyButtonProps extends CalendarCardProps {
  app: string;
  kind: CalendarKind;
  copiedLabel: string;
  onCopy: (kind: CalendarKind, key: string) => void;
  children: ReactNode;
}

function CopyButton({ feed, app, kind, copiedLabel, onCopy, children }: CopyButtonProps) {
  const key = `${app}-${FEEDS[kind].key}`;
  const isCopied = feed.copiedKey === key;
  return (
    <Button
      size="sm"
      title="Abo-URL kopieren"
      icon={isCopied ? <Check /> : <Copy />}
      onClick={() => onCopy(kind, key)}
    >
      {isCopied ? copiedLabel : children}
    </Button>
  );
}
