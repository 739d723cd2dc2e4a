import '../parts/parts.css';
import { Plus } from 'lucide-react';
import { useState } from 'react';
import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { SubjectEditorDialog } from '#/grades/subjectEditor/SubjectEditorDialog.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { haptics } from '#/shell/touch/haptics.ts';
import type { AbiturChange } from '../choices/abiturChanges.ts';
import type { AbiturView } from '../choices/abiturView.ts';
import { useAbitur, useChangeAbitur } from '../choices/useAbitur.ts';
import { DoubledExams } from '../parts/DoubledExams.tsx';
import { examChoiceText } from '../parts/display.ts';
import { UncountedExams } from '../parts/UncountedExams.tsx';
import { AvailableSubjects, ChosenExams, ExamSummary } from './ExamDraftLists.tsx';

/** Edits a copy of the exam subjects, which is created each time the dialog opens. */
export function ExamSubjectEditorDialog(props: DialogProps) {
  const yearId = useAppStore((state) => state.activeSchoolYearId);
  const formKey = useFormKey(props.open, yearId ?? undefined);
  if (!yearId || formKey === 0) return null;
  return <ExamSubjectEditor key={formKey} {...props} />;
}

function ExamSubjectEditor({ open, onClose }: DialogProps) {
  const view = useAbitur();
  const change = useChangeAbitur();
  const [opened] = useState(() => storedDraft(view));
  const [draft, setDraft] = useState(opened);
  const [isAddingSubject, setIsAddingSubject] = useState(false);

  const saving = useAction(async () => {
    haptics.success();
    await change(() => ({
      examSubjectIds: draft.examSubjectIds,
      oralExamSubjectIds: draft.oralExamSubjectIds,
      examSubjectsDeferred: false,
    }));
    onClose();
  });

  function edit(change: AbiturChange) {
    haptics.selection();
    setDraft((current) => ({ ...current, ...change(current) }));
  }

  return (
    <>
      <ModalDialog
        open={open}
        onClose={onClose}
        eyebrow="Abitur & Oberstufe"
        title="Abiturfächer anpassen"
        headerRight={
          <span className="abitur-fact max-sm:hidden">
            {draft.examSubjectIds.length} von {examChoiceText(view)} Fächern
          </span>
        }
        onSave={saving.run}
        saveBusy={saving.busy}
        hasChanges={draft !== opened}
        maxWidth="38rem"
        zIndexClass="z-(--z-dialog-2)"
      >
        <SaveFailure error={saving.error} />
        <ExamSummary view={view} draft={draft} />
        <ChosenExams view={view} draft={draft} onChange={edit} />
        <DoubledExams examSubjectIds={draft.examSubjectIds} />
        <UncountedExams examSubjectIds={draft.examSubjectIds} />
        <AvailableSubjects view={view} draft={draft} onChange={edit} />
        <button type="button" className="abitur-add -mt-3" onClick={() => setIsAddingSubject(true)}>
          <Plus />
          Neues Fach anlegen (z.&nbsp;B. Profilfach, Vokalensemble)
        </button>
        <p className="small">
          💡 Du kannst deine Abiturfächer und die Aufteilung in schriftlich und mündlich jederzeit
          ändern – auch bei Ausnahmeregelungen oder Fächer-Substitutionen.
        </p>
      </ModalDialog>
      <SubjectEditorDialog
        open={isAddingSubject}
        onClose={() => setIsAddingSubject(false)}
        zIndexClass="z-(--z-menu)"
      />
    </>
  );
}

/** Leaves out deleted subjects: the dialog does not list them, so nobody could remove them. */
function storedDraft({ abitur, subjectsById }: AbiturView): AbiturSettings {
  return { ...abitur, examSubjectIds: abitur.examSubjectIds.filter((id) => subjectsById.has(id)) };
}
