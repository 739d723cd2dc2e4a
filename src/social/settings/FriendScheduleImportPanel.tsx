import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { lessonsText } from '#/data/calendar/lessonCount.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import type { Friend } from '#/data/model/friendTypes.ts';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { fetchFriendSchedule } from '#/timetable/sharing/scheduleShareService.ts';

type ImportState =
  | { step: 'idle'; failure?: string }
  | { step: 'loading' | 'none' | 'importing' | 'failed' }
  | { step: 'loaded'; payload: SchedulePayload }
  | { step: 'done'; subjectsAdded: number; lessonsAdded: number };

export function FriendScheduleImportPanel({ friend }: { friend: Friend }) {
  return (
    <div className="well mb-3 grid grid-cols-1 gap-2 p-3">
      <h3 className="caps">Stundenplan</h3>
      <ImportSteps friend={friend} />
    </div>
  );
}

function ImportSteps({ friend }: { friend: Friend }) {
  const [state, setState] = useState<ImportState>({ step: 'idle' });

  async function load() {
    setState({ step: 'loading' });
    try {
      const payload = await fetchFriendSchedule(friend.userId);
      setState(payload?.subjects.length ? { step: 'loaded', payload } : { step: 'none' });
    } catch (cause) {
      setState({ step: 'idle', failure: backendFailureText(cause) });
    }
  }

  async function takeOver(payload: SchedulePayload, mode: 'append' | 'replace') {
    setState({ step: 'importing' });
    try {
      const result = await useAppStore.getState().importSharedSchedule(payload, mode);
      setState({ step: 'done', ...result });
    } catch (error) {
      console.warn('importSharedSchedule error:', error);
      setState({ step: 'failed' });
    }
  }

  switch (state.step) {
    case 'idle':
      return (
        <>
          {state.failure && <Notice>{state.failure}</Notice>}
          <Button variant="soft" className="whitespace-normal" onClick={load}>
            Stundenplan von {friend.displayName} laden
          </Button>
        </>
      );
    case 'loading':
      return <LoadingLine>Lädt …</LoadingLine>;
    case 'none':
      return <p className="small">{friend.displayName} teilt aktuell keinen Stundenplan.</p>;
    case 'loaded':
      return (
        <>
          <p className="text-sm">{timetableSummary(state.payload)}</p>
          <div className="grid grid-cols-(--two-columns) gap-2">
            <Button variant="soft" onClick={() => takeOver(state.payload, 'append')}>
              Ergänzen
            </Button>
            <Button onClick={() => takeOver(state.payload, 'replace')}>Ersetzen</Button>
          </div>
        </>
      );
    case 'importing':
      return <LoadingLine>Übernehme …</LoadingLine>;
    case 'failed':
      return <Notice>Import fehlgeschlagen.</Notice>;
    case 'done':
      return (
        <Notice kind="success">
          {countOf(state.subjectsAdded, 'Fach', 'Fächer')} neu,{' '}
          {countOf(state.lessonsAdded, 'Stunde', 'Stunden')} übernommen.
        </Notice>
      );
  }
}

function timetableSummary({ subjects, lessons, schoolYearName, weekRotation }: SchedulePayload) {
  const weeks = weekRotation && `${[...new Set(weekRotation.pattern)].join('/')}-Wochen`;
  const counts = [countOf(subjects.length, 'Fach', 'Fächer'), lessonsText(lessons)];
  return [...counts, schoolYearName, weeks].filter(Boolean).join(' · ');
}
