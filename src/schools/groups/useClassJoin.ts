import { useEffect, useState } from 'react';
import { mayWorkLater } from '#/data/clients/connectionFailure.ts';
import type { SchoolPeriod, SchoolYear } from '#/data/model/records.ts';
import { classDisplayName } from '#/data/model/schoolConstants.ts';
import { fetchMyClassRequest, requestClassAccess } from '#/data/services/classRequestService.ts';
import { isLocationRefusal, joinOrCreateClassForPeriod } from '#/data/services/groupJoinService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { classChoice } from './classChoice.ts';
import { useRowAction } from './useRowAction.ts';

export interface ClassJoinFormProps {
  schoolId: string;
  period: SchoolPeriod;
  year: SchoolYear;
  onJoined: (className: string) => Promise<void>;
}

export function useClassJoin({ schoolId, period, year, onJoined }: ClassJoinFormProps) {
  const settings = useAppStore((state) => state.settings);
  const choice = classChoice(period, year, settings);
  const { schoolType, region, levels, suggestedLevel, suggestedLetter } = choice;
  const formerLetter = useAppStore((state) => state.formerLetter);
  const [chosenLevel, setLevel] = useState<number>();
  const [chosenLetter, setLetter] = useState<string>();
  const [requestedName, setRequestedName] = useState<string | null>(null);
  const [hasAsked, setHasAsked] = useState(false);
  const { run, busyId, error } = useRowAction();
  const level = chosenLevel ?? suggestedLevel;
  const letter = chosenLetter ?? formerLetter ?? suggestedLetter;

  // The pupil may have sent a request before this form was opened.
  useEffect(() => {
    void fetchMyClassRequest(period.id).then((name) => setRequestedName((known) => known ?? name));
  }, [period.id]);

  /** Before the request, stores the chosen grade level, which stays even if the request fails. */
  async function send(
    id: string,
    request: (level: number, letter: string, name: string) => Promise<void>,
  ) {
    if (level === null || letter === null) return;
    setRequestedName(null);
    await run(id, async () => {
      if (period.gradeLevel !== level)
        await useAppStore.getState().updateSchoolYear(year.id, { gradeLevel: level });
      await request(level, letter, classDisplayName(schoolType, level, letter, region));
    });
  }

  function join() {
    setHasAsked(false);
    return send('join', async (gradeLevel, classLetter, name) => {
      await joinOrCreateClassForPeriod(period.id, schoolId, gradeLevel, classLetter);
      await onJoined(name);
    });
  }

  function askForAdmission() {
    setHasAsked(true);
    return send('request', async (gradeLevel, classLetter, name) => {
      await requestClassAccess(schoolId, gradeLevel, classLetter, year.schoolType);
      setRequestedName(name);
      void useAppStore.getState().refreshFriendTasks();
    });
  }

  const offersRequest =
    error !== null && (hasAsked ? mayWorkLater(error) : isLocationRefusal(error));
  return {
    schoolType,
    region,
    levels,
    level,
    setLevel,
    letter,
    setLetter,
    join,
    askForAdmission,
    offersRequest,
    requestedName,
    busy: busyId !== null,
    error,
  };
}
