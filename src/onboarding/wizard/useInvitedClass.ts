import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { fetchSchoolById, schoolPlaceText } from '#/data/services/schoolService.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { InvitedClass } from '#/schools/yearSetup/yearAnswers.ts';
import { type ClassInvite, readPendingInvite } from '#/shell/links/invites.ts';

const SCHOOL_ID = /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}$/i;

/** The class of the link that led a new pupil here, once the pupil has an account. */
export function useInvitedClass(): InvitedClass | null {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const [invitedClass, setInvitedClass] = useState<InvitedClass | null>(null);

  useEffect(() => {
    const invite = isSignedIn ? readPendingInvite() : null;
    if (invite?.type === 'class') return takeAnswer(readInvitedClass(invite), setInvitedClass);
  }, [isSignedIn]);

  return invitedClass;
}

async function readInvitedClass(invite: ClassInvite): Promise<InvitedClass | null> {
  const { schoolId = '', schoolName, gradeLevel, letter = '' } = invite;
  if (!SCHOOL_ID.test(schoolId)) return null;
  const school = await fetchSchoolById(schoolId);
  if (school) return { school, place: schoolPlaceText(school), gradeLevel, letter };
  // Nobody but its pupils can see a school that is not checked yet. Only the link names it.
  if (!schoolName) return null;
  return {
    school: { id: schoolId, name: schoolName },
    place: 'noch nicht geprüft',
    gradeLevel,
    letter,
  };
}
