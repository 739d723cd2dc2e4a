import { containsBlockedWord } from '#/data/social/wordFilter.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Notice } from '#/shell/kit/Notice.tsx';

/** Shown beneath the switch for friends while the backend refuses the timetable for a word in it. */
export function TimetableWordsNotice() {
  const text = useAppStore(refusedText);
  if (!text) return null;
  return (
    <Notice kind="warning">
      „{text}“ in deinem Stundenplan enthält ein unerlaubtes Wort. Bis du es entfernst, sehen deine
      Freunde keine Änderungen.
    </Notice>
  );
}

function refusedText({ settings, subjects, lessons }: AppData): string | undefined {
  if (!settings?.shareScheduleWithFriends) return undefined;
  const texts = [
    ...subjects.flatMap(({ name, short, teacher, room }) => [name, short, teacher, room]),
    ...lessons.map(({ room }) => room),
    ...(settings.weekRotation?.weeks.map(({ name }) => name) ?? []),
  ];
  return texts.find((text) => containsBlockedWord(text));
}
