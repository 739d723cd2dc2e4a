import { Download } from 'lucide-react';
import { type SubmitEvent, useEffect, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import type { ScheduleImportResult } from '#/data/store/actions/timetableActions.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { CodeInput } from '#/shell/kit/CodeInput.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SheetSection } from '#/shell/kit/SheetSection.tsx';
import { TimetablePreview } from './TimetablePreview.tsx';
import { type TimetableLookup, useTimetableLookup } from './useTimetableLookup.ts';

/** Finds somebody's timetable, shows it and imports it. */
export function ReceiveScheduleTab({ onDone }: { onDone: () => void }) {
  const hasFriends = useAppStore((state) => state.friends.length > 0);
  const lookup = useTimetableLookup((name) => `${name} teilt aktuell keinen Stundenplan.`);
  const [result, setResult] = useState<ScheduleImportResult | null>(null);
  useEffect(() => void useAppStore.getState().loadFriends(), []);

  function goBack() {
    lookup.dropFound();
    lookup.setCode('');
  }

  if (result) return <ImportResult result={result} onDone={onDone} />;
  if (lookup.found) {
    return (
      <TimetablePreview payload={lookup.found.payload} onBack={goBack} onImported={setResult} />
    );
  }
  return (
    <>
      {hasFriends && <FriendList lookup={lookup} />}
      <SheetSection title={hasFriends ? 'Oder per Code' : 'Per Code'}>
        <CodeForm lookup={lookup} />
      </SheetSection>
      {lookup.error && <Notice>{lookup.error}</Notice>}
    </>
  );
}

function FriendList({ lookup }: { lookup: TimetableLookup }) {
  const friends = useAppStore((state) => state.friends);
  return (
    <SheetSection title="Von deinen Freunden">
      <div className="rows">
        {friends.map((friend) => (
          <button
            key={friend.userId}
            type="button"
            className="row w-full text-left"
            disabled={lookup.busy}
            onClick={() => lookup.loadFriend(friend)}
          >
            <Avatar name={friend.displayName} avatarUrl={friend.avatarUrl} />
            <span className="grow">
              <b className="title">{friend.displayName}</b>
              <span className="meta">Stundenplan laden</span>
            </span>
            {lookup.loadingFriendId === friend.userId ? (
              <span className="spin" />
            ) : (
              <Download aria-hidden="true" className="text-muted" />
            )}
          </button>
        ))}
      </div>
    </SheetSection>
  );
}

function CodeForm({ lookup }: { lookup: TimetableLookup }) {
  function submit(event: SubmitEvent) {
    event.preventDefault();
    if (!lookup.busy) void lookup.checkCode();
  }

  // Enter also submits an incomplete code, and the error then names the right length. If the button
  // were a submit button, Enter would do nothing while it is disabled.
  return (
    <form className="flex flex-col gap-4" onSubmit={submit}>
      <p className="small">Frag deinen Freund nach dem 4-stelligen Code und gib ihn hier ein.</p>
      <CodeInput autoFocus label="Stundenplan-Code" value={lookup.code} onChange={lookup.setCode} />
      <Button
        variant="primary"
        busy={lookup.isChecking}
        disabled={!lookup.isCodeComplete}
        onClick={lookup.checkCode}
      >
        {lookup.isChecking ? 'Suche …' : 'Code prüfen'}
      </Button>
    </form>
  );
}

function ImportResult({ result, onDone }: { result: ScheduleImportResult; onDone: () => void }) {
  const { subjectsAdded, subjectsMatched, lessonsAdded, lessonsReplaced } = result;
  return (
    <>
      <Notice kind="success" title="Stundenplan übernommen.">
        <p>
          • {countOf(subjectsAdded, 'Fach', 'Fächer')} angelegt, {subjectsMatched} mit bestehenden
          zusammengeführt
        </p>
        <p>
          • {countOf(lessonsAdded, 'Stunde', 'Stunden')} hinzugefügt
          {lessonsReplaced > 0 && ` (${lessonsReplaced} alte ersetzt)`}
        </p>
      </Notice>
      <Button variant="primary" autoFocus onClick={onDone}>
        Fertig
      </Button>
    </>
  );
}
