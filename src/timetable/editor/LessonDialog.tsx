import { useState } from 'react';
import { changedFields } from '#/data/base/changedFields.ts';
import { toggleInList } from '#/data/base/toggleInList.ts';
import { isWeekRotationActive } from '#/data/calendar/weekRotation.ts';
import type { Lesson } from '#/data/model/records.ts';
import type { WeekRotation } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import { SlotFields } from './LessonFields.tsx';
import { type LessonForm, lessonFields, lessonForm, selectedWeeks } from './lessonForm.ts';
import { OwnSubjectSelect } from './SubjectSelect.tsx';

export interface LessonDialogProps extends DialogProps {
  /** The lesson to edit; without one, a new lesson is added. Only read when the dialog opens. */
  initial?: Lesson;
  defaults?: Pick<Lesson, 'weekday' | 'start' | 'end' | 'weeks'>;
}

export function LessonDialog(props: LessonDialogProps) {
  const formKey = useFormKey(props.open, props.initial?.id);
  return formKey > 0 && <LessonEditor key={formKey} {...props} />;
}

function LessonEditor({ open, onClose, initial, defaults }: LessonDialogProps) {
  const subjects = useAppStore((state) => state.subjects);
  const rotation = useAppStore((state) => state.settings?.weekRotation);
  const [opened] = useState(initial);
  const [form, setForm] = useState(() => lessonForm(opened ?? defaults ?? {}, subjects[0]?.id));
  const edit = (patch: Partial<LessonForm>) => setForm({ ...form, ...patch });

  const saving = useAction(async () => {
    const { addLesson, updateLesson } = useAppStore.getState();
    const fields = lessonFields(form, rotation);
    if (opened) await updateLesson(opened.id, changedFields(fields, opened));
    else await addLesson(fields);
    onClose();
  });
  const deleting = useAction(async () => {
    await useAppStore.getState().deleteLesson(opened?.id ?? '');
    onClose();
  });

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title={opened ? 'Stunde bearbeiten' : 'Stunde hinzufügen'}
      onSave={saving.run}
      saveBusy={saving.busy}
      saveDisabled={!form.subjectId || !form.start || !form.end}
      onDelete={opened && deleting.run}
      deleteLabel="Stunde löschen"
    >
      <SaveFailure error={saving.error ?? deleting.error} />
      <OwnSubjectSelect
        subjects={subjects}
        subjectId={form.subjectId}
        onChange={(subjectId) => edit({ subjectId })}
      />
      <SlotFields slot={form} onChange={edit} />
      {isWeekRotationActive(rotation) && (
        <WeeksField rotation={rotation} weeks={form.weeks} onChange={(weeks) => edit({ weeks })} />
      )}
      <TextField
        label="Raum (optional)"
        placeholder="z. B. 204"
        value={form.room}
        onChange={(room) => edit({ room })}
      />
    </ModalDialog>
  );
}

interface WeeksFieldProps {
  rotation: WeekRotation;
  weeks: string[];
  onChange: (weeks: string[]) => void;
}

function WeeksField({ rotation, weeks, onChange }: WeeksFieldProps) {
  const selected = selectedWeeks(weeks, rotation);
  return (
    <FormField label="In welchen Wochen?">
      <Chips>
        {rotation.weeks.map(({ id, name }) => (
          <Chip
            key={id}
            className="min-w-14 justify-center"
            active={selected.includes(id)}
            onClick={() => onChange(toggleInList(selected, id))}
          >
            {name}
          </Chip>
        ))}
      </Chips>
    </FormField>
  );
}
