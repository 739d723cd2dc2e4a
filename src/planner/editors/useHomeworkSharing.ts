import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import type { Subject } from '#/data/model/records.ts';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { isPastSchoolYear } from '#/data/years/schoolYears.ts';
import { useHomeworkAudience } from '#/schools/homework/useHomeworkAudience.ts';
import { useParentConsent } from '#/shell/consent/useParentConsent.ts';
import { type HomeworkSharing, homeworkSharing } from './homeworkSharing.ts';
import { type TaskForm, wantsToShare } from './taskForm.ts';

export function useHomeworkSharing(form: TaskForm, subject: Subject | undefined): HomeworkSharing {
  const audience = useHomeworkAudience();
  const mode = useAppStore((state) => state.settings?.homeworkSharingMode);
  const consent = useParentConsent(useAppStore((state) => state.authUser?.id));
  const year = useActiveSchoolYear();

  return homeworkSharing({
    ...audience,
    wantsToShare: wantsToShare(form, subject),
    groupId: form.groupId,
    subject,
    mode,
    lacksConsent: isBlockedByParentConsent(consent),
    isPastPeriod: year !== undefined && isPastSchoolYear(year),
    text: `${form.title} ${form.note}`,
  });
}
