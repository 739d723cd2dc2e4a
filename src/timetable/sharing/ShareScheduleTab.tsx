import { Check, Copy, KeyRound, RotateCw, Share2, Trash2 } from 'lucide-react';
import { useEffect, useState } from 'react';
import { now } from '#/data/base/clock.ts';
import { countOf } from '#/data/base/german.ts';
import { lessonsText } from '#/data/calendar/lessonCount.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useCopy } from '#/shell/hooks/useCopy.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SettingsSwitch } from '#/shell/kit/SettingsRow.tsx';
import { SheetSection } from '#/shell/kit/SheetSection.tsx';
import { SignInNotice } from '#/shell/kit/SignInNotice.tsx';
import { remainingTimeText, SCHEDULE_SHARE_DAYS } from './scheduleCodes.ts';
import { activeTimetableSource } from './schedulePayloadService.ts';
import {
  createOrRefreshShare,
  deleteOwnShares,
  getOwnActiveShare,
  type ScheduleShare,
} from './scheduleShareService.ts';
import { TimetableWordsNotice } from './TimetableWordsNotice.tsx';

const COPIED_MS = 1500;

export function ShareScheduleTab() {
  const yearName = useActiveSchoolYear()?.name ?? 'Schuljahr';
  const subjectCount = useAppStore((state) => state.subjects.length);
  const lessons = useAppStore((state) => state.lessons);
  return (
    <>
      <FriendsSwitch />
      <SheetSection title="Oder per Code">
        <div className="flex flex-col gap-3">
          <p className="small">
            Generiere einen 4-stelligen Code, den deine Freunde in ihrer App eingeben können, um
            deinen Stundenplan zu übernehmen. Noten und Aufgaben werden <b>nicht</b> geteilt.
          </p>
          <p className="font-semibold text-strong">
            {yearName} · {countOf(subjectCount, 'Fach', 'Fächer')} · {lessonsText(lessons)}
          </p>
          <OwnCode isEmpty={subjectCount === 0 || lessons.length === 0} />
        </div>
      </SheetSection>
    </>
  );
}

function FriendsSwitch() {
  const isOn = useAppStore((state) => Boolean(state.settings?.shareScheduleWithFriends));
  const switching = useAction(useAppStore((state) => state.setShareScheduleWithFriends));
  return (
    <>
      <SettingsSwitch
        className="rounded-md border-0 bg-well px-4 py-3"
        label="Für Freunde sichtbar"
        hint="Deine Freunde können deinen aktuellen Stundenplan direkt laden – ganz ohne Code."
        checked={isOn}
        onChange={switching.run}
      />
      {switching.error && <Notice>{switching.error}</Notice>}
      <TimetableWordsNotice />
    </>
  );
}

function OwnCode({ isEmpty }: { isEmpty: boolean }) {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const { share, busy, error, lookUp, generate, revoke } = useOwnShare();
  if (!isSignedIn) {
    return <SignInNotice>Melde dich an, um deinen Stundenplan zu teilen.</SignInNotice>;
  }
  if (share === undefined) {
    if (!error) return <LoadingLine />;
    return (
      <>
        <Notice>{error}</Notice>
        <Button icon={<RotateCw />} onClick={lookUp}>
          Nochmal versuchen
        </Button>
      </>
    );
  }

  return (
    <>
      {share ? (
        <>
          <CodeCard share={share} />
          <div className="grid grid-cols-(--two-columns) gap-2">
            <Button icon={<RotateCw />} disabled={busy} onClick={generate}>
              Auffrischen
            </Button>
            <Button variant="danger-soft" icon={<Trash2 />} disabled={busy} onClick={revoke}>
              Zurückziehen
            </Button>
          </div>
          <p className="small">
            „Auffrischen“ speichert den aktuellen Stand deines Stundenplans neu unter demselben Code
            und verlängert die Gültigkeit auf 7 Tage. „Zurückziehen“ löscht den Code sofort.
          </p>
        </>
      ) : (
        <>
          {isEmpty && (
            <Notice kind="warning">
              Du brauchst mindestens ein Fach und eine Stunde, bevor du teilen kannst.
            </Notice>
          )}
          <Button
            variant="primary"
            icon={<KeyRound />}
            busy={busy}
            disabled={isEmpty}
            onClick={generate}
          >
            Code generieren
          </Button>
        </>
      )}
      {error && <Notice>{error}</Notice>}
    </>
  );
}

/** `share` is undefined until it has been looked up. */
function useOwnShare() {
  const [share, setShare] = useState<ScheduleShare | null>();
  const { run, busy, error } = useAction(async (change: () => Promise<ScheduleShare | null>) =>
    setShare(await change()),
  );
  const lookUp = () => run(getOwnActiveShare);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the code is looked up once, when the tab opens
  useEffect(() => void lookUp(), []);

  async function revoke() {
    const isSure = await askToConfirm({
      title: 'Code zurückziehen?',
      text: 'Andere können den Stundenplan dann nicht mehr übernehmen.',
      confirmLabel: 'Zurückziehen',
      danger: true,
    });
    if (isSure) await run(revokeShares);
  }

  return { share, busy, error, lookUp, generate: () => run(shareActiveTimetable), revoke };
}

async function shareActiveTimetable(): Promise<ScheduleShare> {
  const source = activeTimetableSource(useAppStore.getState());
  if (!source) throw new Error('Kein aktives Schuljahr.');
  return createOrRefreshShare(source);
}

async function revokeShares(): Promise<null> {
  if (await deleteOwnShares()) return null;
  throw new Error(
    'Der Code konnte nicht zurückgezogen werden und gilt noch. Versuch es noch einmal.',
  );
}

function CodeCard({ share: { code, expiresAt } }: { share: ScheduleShare }) {
  const { isCopied, copy } = useCopy(COPIED_MS);
  const time = now();

  async function send() {
    const text = `Mein Stundenplan-Code für pultino: ${code}\n(${SCHEDULE_SHARE_DAYS} Tage gültig)`;
    try {
      await navigator.share({ title: 'Stundenplan-Code', text });
    } catch (error) {
      const isCancelled = error instanceof DOMException && error.name === 'AbortError';
      if (!isCancelled) await copy(code);
    }
  }

  return (
    <>
      <div className="grid justify-items-center gap-1 rounded-md bg-accent-soft p-4">
        <span className="caps">Dein Code</span>
        <output className="select-all pl-[.2em] font-bold font-display text-5xl text-strong tracking-[.2em]">
          {code}
        </output>
        <span className="text-second text-sm">
          {expiresAt > time ? `Läuft in ${remainingTimeText(expiresAt, time)} ab` : 'Abgelaufen'}
        </span>
      </div>
      <div className="grid grid-cols-(--two-columns) gap-2">
        <Button icon={isCopied ? <Check /> : <Copy />} onClick={() => copy(code)}>
          {isCopied ? 'Kopiert!' : 'Kopieren'}
        </Button>
        <Button variant="primary" icon={<Share2 />} onClick={send}>
          Teilen
        </Button>
      </div>
    </>
  );
}
