import { Bell, BookOpen, CalendarDays, Check, School, Users } from 'lucide-react';
import { useNavigate } from 'react-router';
import { countOf } from '#/data/base/german.ts';
import { lessonsText } from '#/data/calendar/lessonCount.ts';
import { useAppStore } from '#/data/store/store.ts';
import { presentSchoolYear, yearCohort } from '#/data/years/schoolYears.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useNotificationStatus } from '#/shell/hooks/useNotificationStatus.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { HolidayCardFrame, type HolidayLink, HolidayLinks } from './HolidayCardParts.tsx';
import { isCurrentSchoolYear, mayEndSchool } from './holidayMode.ts';

const NEW_YEAR_PATH = '/einstellungen?section=schoolyears&new=1';

const NEW_YEAR_STEPS = [
  'Schuljahr & Jahrgangsstufe wählen',
  'Bestehende Fächer & Einstellungen übernehmen',
  'Stundenplan eintragen oder einscannen',
];

const READY_TEXTS = {
  title: 'Alles startklar fürs neue Schuljahr!',
  text: 'Du hast alles eingerichtet. Genieße den Rest deiner Ferien!',
};
const PREPARING_TEXTS = {
  title: 'Dein Schuljahr vorbereiten',
  text: 'Nutze die freie Zeit, um alles in Ruhe vorzubereiten.',
};

const DONE_TONE = 'var(--hue-emerald)';

type Texts = [title: string, detail: string];

/** In the summer holidays: offers a new school year or the end of school, then a checklist. */
export function NewSchoolYearCard({ holidayName, now }: { holidayName: string; now: Date }) {
  const year = useAppStore((state) => presentSchoolYear(state.schoolYears));
  if (isCurrentSchoolYear(year, now)) return <ReadinessChecklist holidayName={holidayName} />;
  if (year && mayEndSchool(year)) return <EndOfSchoolPrompt holidayName={holidayName} />;
  return <CreateYearPrompt holidayName={holidayName} cohort={year && yearCohort(year)} />;
}

function EndOfSchoolPrompt({ holidayName }: { holidayName: string }) {
  const navigate = useNavigate();
  const setSchoolFinished = useAppStore((state) => state.setSchoolFinished);
  const { run, busy, error } = useAction(() => setSchoolFinished(true));
  return (
    <HolidayCardFrame
      holidayName={holidayName}
      title="Wie geht es weiter?"
      text="Hast du deinen Abschluss? Dann enden Stundenplan und Erinnerungen an den Unterricht. Deine Noten und Karteikarten bleiben."
    >
      <div className="stack">
        <Button variant="primary" wide busy={busy} onClick={run}>
          Schule beendet
        </Button>
        <Button wide disabled={busy} onClick={() => navigate(NEW_YEAR_PATH)}>
          Neues Schuljahr anlegen
        </Button>
        {error && <Notice>{error}</Notice>}
      </div>
    </HolidayCardFrame>
  );
}

function CreateYearPrompt({ holidayName, cohort }: { holidayName: string; cohort?: string }) {
  const navigate = useNavigate();
  const opening = cohort ? `Du bist noch im Schuljahr ${cohort}. ` : '';
  return (
    <HolidayCardFrame
      holidayName={holidayName}
      title="Neues Schuljahr vorbereiten"
      text={`${opening}Nutze die Ferien, um dein nächstes Schuljahr ganz entspannt anzulegen.`}
    >
      <ol className="mb-4 grid gap-2.5">
        {NEW_YEAR_STEPS.map((step, index) => (
          <li key={step} className="flex items-baseline gap-2.5">
            <Badge variant="count">{index + 1}</Badge>
            {step}
          </li>
        ))}
      </ol>
      <Button variant="primary" wide onClick={() => navigate(NEW_YEAR_PATH)}>
        Neues Schuljahr anlegen
      </Button>
    </HolidayCardFrame>
  );
}

function ReadinessChecklist({ holidayName }: { holidayName: string }) {
  const items = useReadinessItems();
  const doneCount = items.filter(({ isDone }) => isDone).length;
  const isReady = doneCount === items.length;
  const status = isReady ? (
    <Badge tone={DONE_TONE} icon={<Check />}>
      Startklar!
    </Badge>
  ) : (
    <Badge>{`${doneCount} von ${items.length} bereit`}</Badge>
  );

  return (
    <HolidayCardFrame
      holidayName={holidayName}
      status={status}
      {...(isReady ? READY_TEXTS : PREPARING_TEXTS)}
    >
      <div className="mb-2">
        <ProgressBar
          percent={Math.round((100 * doneCount) / items.length)}
          tone={isReady ? DONE_TONE : undefined}
          label="Vorbereitung des Schuljahrs"
        />
      </div>
      <HolidayLinks links={items} />
    </HolidayCardFrame>
  );
}

function useReadinessItems(): HolidayLink[] {
  const subjectCount = useAppStore((state) => state.subjects.length);
  const lessons = useAppStore((state) => state.lessons);
  const friendCount = useAppStore((state) => state.friends.length);
  // `hasJoinedGroup` counts only with an account: without one, it is true so that nothing asks
  // the pupil to join a class.
  const hasSchool = useAppStore(
    (state) =>
      Boolean(state.settings?.mySchoolId) || (state.authUser !== null && state.hasJoinedGroup),
  );
  const [notificationStatus] = useNotificationStatus();
  const isEnabled = useAppStore((state) => state.settings?.notifications.enabled === true);
  const hasReminders = isEnabled && notificationStatus === 'granted';

  return [
    checklistItem(BookOpen, '/einstellungen?section=subjects', subjectCount > 0, {
      done: [`${countOf(subjectCount, 'Fach', 'Fächer')} bereit`, 'Fächer prüfen oder anpassen'],
      open: ['Fächer anlegen', 'Deine Fächer für den Schulstart'],
    }),
    checklistItem(CalendarDays, '/stundenplan', lessons.length > 0, {
      done: [`${lessonsText(lessons)} im Plan`, 'Stundenplan prüfen oder ergänzen'],
      open: ['Stundenplan anlegen', 'Stunden eintragen oder einscannen'],
    }),
    checklistItem(School, '/einstellungen?section=klassen', hasSchool, {
      done: ['Schule & Klasse gewählt', 'Klassengruppe und Kurse verwalten'],
      open: ['Schule & Klasse wählen', 'Schule finden oder beitreten'],
    }),
    checklistItem(Users, '/einstellungen?section=friends', friendCount > 0, {
      done: [`${countOf(friendCount, 'Freund', 'Freunde')} verknüpft`, 'Zusammen lernen & planen'],
      open: ['Freunde einladen', 'Klassenkameraden finden & einladen'],
    }),
    checklistItem(Bell, '/einstellungen?section=notifications', hasReminders, {
      done: ['Erinnerungen aktiv', 'Für Aufgaben und Termine'],
      open: ['Erinnerungen festlegen', 'Mitteilungen für Termine einrichten'],
    }),
  ];
}

function checklistItem(
  Icon: HolidayLink['Icon'],
  path: string,
  isDone: boolean,
  texts: { done: Texts; open: Texts },
): HolidayLink {
  const [title, detail] = isDone ? texts.done : texts.open;
  return { Icon, path, isDone, title, detail };
}
