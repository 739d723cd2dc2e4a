import { Plug } from 'lucide-react';
import { isBackendConfigured } from '#/data/clients/backend.ts';
import { isAppleDevice } from '#/data/device/device.ts';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { AppleRemindersCard } from './appleReminders/AppleRemindersCard.tsx';
import {
  AppleCalendarCard,
  GoogleCalendarCard,
  OtherCalendarsCard,
} from './calendar/CalendarCards.tsx';
import { useCalendarFeeds } from './calendar/useCalendarFeeds.ts';
import { GoogleTasksCard } from './googleTasks/GoogleTasksCard.tsx';

export function IntegrationsSection() {
  const { calendarSubscription, googleTasks } = useFeatureFlags();
  const feed = useCalendarFeeds();
  const isApple = isAppleDevice();

  return (
    <div className="stack">
      <Card>
        <SectionHeader icon={<Plug />} title="Integrationen" />
        <p className="text-second text-sm">
          Verbinde pultino mit Kalender- und Aufgaben-Apps. Alles ist freiwillig – ohne Verbindung
          bleibt jede Funktion in der App wie gewohnt nutzbar.
        </p>
      </Card>
      {isApple && <AppleRemindersCard />}
      {isApple && calendarSubscription && <AppleCalendarCard feed={feed} />}
      {googleTasks && isBackendConfigured && <GoogleTasksCard />}
      {calendarSubscription && <GoogleCalendarCard feed={feed} />}
      {calendarSubscription && <OtherCalendarsCard feed={feed} />}
      {!calendarSubscription && !googleTasks && !isApple && (
        <Card className="small">
          Externe Kalender- und Aufgaben-Integrationen sind aktuell vorübergehend pausiert.
        </Card>
      )}
      {!isBackendConfigured && (
        <Card className="small">
          Verbindungen zu anderen Diensten brauchen ein Konto, und Konten sind auf diesem Server
          nicht eingerichtet.
        </Card>
      )}
    </div>
  );
}
