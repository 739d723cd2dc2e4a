import { useEffect, useRef, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { lessonsText } from '#/data/calendar/lessonCount.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import type { GroupMember } from '#/data/services/groupMemberService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { fetchFriendSchedule } from '#/timetable/sharing/scheduleShareService.ts';

/** Lets the pupil import a friend's timetable, which is loaded when first opened and then kept. */
export function MemberTimetable({ member, open }: { member: GroupMember; open: boolean }) {
  const [payload, setPayload] = useState<SchedulePayload | null>();
  const [failure, setFailure] = useState<string | null>(null);
  const [result, setResult] = useState<string | null>(null);
  const isAsked = useRef(false);
  const importing = useAction(async (timetable: SchedulePayload, mode: 'append' | 'replace') => {
    const { subjectsAdded, lessonsAdded } = await useAppStore
      .getState()
      .importSharedSchedule(timetable, mode);
    const subjects = countOf(subjectsAdded, 'Fach', 'Fächer');
    const lessons = countOf(lessonsAdded, 'Stunde', 'Stunden');
    setResult(`${subjects} neu, ${lessons} übernommen.`);
  });

  useEffect(() => {
    if (!open || isAsked.current) return;
    isAsked.current = true;
    setFailure(null);
    void fetchFriendSchedule(member.userId).then(setPayload, (cause) => {
      isAsked.current = false;
      setFailure(backendFailureText(cause));
    });
  }, [open, member.userId]);

  if (!open) return null;
  if (failure) return <Notice>{failure}</Notice>;
  if (payload === undefined) return <LoadingLine>Lädt …</LoadingLine>;
  if (!payload?.subjects.length) {
    return (
      <p className="small group-member-timetable">
        {member.displayName} teilt aktuell keinen Stundenplan.
      </p>
    );
  }
  return (
    <div className="group-member-timetable">
      <b>{timetableSummary(payload)}</b>
      {result && <Notice kind="success">{result}</Notice>}
      {importing.error && <Notice>Import fehlgeschlagen.</Notice>}
      {!result && !importing.error && (
        <>
          <Button
            size="sm"
            variant="soft"
            busy={importing.busy}
            onClick={() => importing.run(payload, 'append')}
          >
            Ergänzen
          </Button>
          <Button
            size="sm"
            disabled={importing.busy}
            onClick={() => importing.run(payload, 'replace')}
          >
            Ersetzen
          </Button>
        </>
      )}
    </div>
  );
}

function timetableSummary({ subjects, lessons, schoolYearName }: SchedulePayload): string {
  const counts = [countOf(subjects.length, 'Fach', 'Fächer'), lessonsText(lessons)];
  return [...counts, schoolYearName].filter(Boolean).join(' · ');
}
