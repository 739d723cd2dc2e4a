/*
 * Shows a dialog in which a pupil creates a course for a school period and joins it in the same
 * step. The dialog owns the form state; `CourseFields` only displays it and reports partial
 * changes, which are merged into it. Submitting goes through `run`, which supplies the busy state
 * and the error text. After the course, its subject is ensured in the store, and only then is the
 * form emptied and the dialog closed.
 */
import { Check } from 'lucide-react';
import { useId, useState } from 'react';
import { compareGerman } from '#/data/base/german.ts';
import type { SchoolPeriod } from '#/data/model/records.ts';
import { COURSE_TYPES, joinOrCreateCourseForPeriod } from '#/data/services/groupJoinService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { SUBJECT_CATALOGUE } from '#/data/subjects/subjectCatalogue.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { ChipRow } from '#/shell/kit/ChipRow.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { Select } from '#/shell/kit/Select.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import { useRowAction } from '../groups/useRowAction.ts';
import { type CourseForm, coursePreview, EMPTY_COURSE_FORM, newCourseNaming } from './newCourse.ts';

interface CourseCreationDialogProps extends DialogProps {
  schoolId: string;
  period: SchoolPeriod;
  onDone: () => void;
}

/**
 * `map` has already made a new array, so sorting it leaves the catalogue in its own order.
 */
const SUBJECT_NAMES = SUBJECT_CATALOGUE.map(({ name }) => name).sort(compareGerman);
/**
 * The type itself serves as the chip's id, so the form stores exactly the text that the chip
 * shows.
 */
const TYPE_CHIPS = COURSE_TYPES.map((type) => ({ id: type, label: type }));

/** Keeps what the pupil has entered until the course is created. */
export function CourseCreationDialog({
  open,
  onClose,
  schoolId,
  period,
  onDone,
}: CourseCreationDialogProps) {
  // Links the submit button to the form by its `form` attribute, because the footer lies outside
  // the form element. It also serves as the id of the action for `run`.
  const formId = useId();
  const [form, setForm] = useState(EMPTY_COURSE_FORM);
  const { run, busyId, error } = useRowAction();
  const { gradeLevel } = period;
  // Recomputed on every render, so the name follows the input. While it is empty, the box for it
  // is left out.
  const preview = coursePreview(form);

  async function create() {
    // The same condition disables the submit button. Here it also narrows both values for the
    // calls below: a course needs a grade level and a subject.
    if (!gradeLevel || !form.subject) return;
    const { name, subjectName } = newCourseNaming(form);
    // The order matters: if this call or the next one rejects, the rest is skipped, so the dialog
    // stays open with the input intact for another try.
    await joinOrCreateCourseForPeriod(period.id, schoolId, name, subjectName, gradeLevel, form);
    await useAppStore.getState().ensureSubjectForKurs(subjectName);
    // The state outlives the closing of the dialog while this component stays mounted, so without
    // the reset the next opening would show the course just created.
    setForm(EMPTY_COURSE_FORM);
    onClose();
    onDone();
  }

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title="Kurs anlegen"
      footer={
        <Button
          type="submit"
          form={formId}
          variant="primary"
          wide
          icon={<Check />}
          busy={busyId !== null}
          disabled={!gradeLevel || !form.subject}
        >
          Anlegen und beitreten
        </Button>
      }
    >
      <form
        id={formId}
        className="grid grid-cols-1 gap-4"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load the page anew.
          event.preventDefault();
          void run(formId, create);
        }}
      >
        <p className="small">
          Dein Kurs fehlt in der Liste? Leg ihn an – du bist danach sofort drin, und alle anderen
          aus deiner Stufe finden ihn ab jetzt auch.
        </p>
        <CourseFields
          form={form}
          gradeLevel={gradeLevel}
          onChange={(change) => setForm({ ...form, ...change })}
        />
        <p className="small">
          Die Kursnummer steht auf deinem Kursplan. Mit ihr landest du sicher im selben Kurs wie
          deine Mitschüler – und nur mit ihr kann pultino später Vertretungen aus dem Plan deiner
          Schule zuordnen. Groß- und Kleinschreibung zählt.
        </p>
        {preview && (
          <p className="well px-3.5 py-3">
            <span className="caps">Heißt dann</span>
            <b className="title">{preview}</b>
          </p>
        )}
        {error && <Notice>{error}</Notice>}
      </form>
    </ModalDialog>
  );
}

interface CourseFieldsProps {
  form: CourseForm;
  gradeLevel: SchoolPeriod['gradeLevel'];
  /**
   * Receives only the changed fields. The dialog spreads them over the current form, so the other
   * fields keep their values.
   */
  onChange: (change: Partial<CourseForm>) => void;
}

function CourseFields({ form, gradeLevel, onChange }: CourseFieldsProps) {
  // Tapping the selected course type again sets it back to an empty string, so the type is
  // optional. Upper and lower case matter in the course number, hence its field switches off
  // automatic capitals, correction and the spelling check.
  return (
    <>
      <FormField label="Fach">
        <div className="flex gap-2">
          <span className="well flex flex-none items-center px-3.5 font-semibold">
            Stufe {gradeLevel || '–'}
          </span>
          <Select
            className="min-w-0"
            emptyLabel="Fach auswählen"
            options={SUBJECT_NAMES}
            value={form.subject}
            onChange={(subject) => onChange({ subject })}
          />
        </div>
      </FormField>
      <FormField label="Kursart">
        <ChipRow
          wrap
          items={TYPE_CHIPS}
          value={form.courseType}
          onChange={(type) => onChange({ courseType: type === form.courseType ? '' : type })}
        />
      </FormField>
      <div className="grid grid-cols-(--two-columns) gap-3">
        <TextField
          label="Lehrkraft"
          hint="Nur der Nachname"
          placeholder="z. B. Hollerbach"
          maxLength={40}
          value={form.teacherName}
          onChange={(teacherName) => onChange({ teacherName })}
        />
        <TextField
          label="Kursnummer"
          placeholder="z. B. 1d3"
          maxLength={20}
          spellCheck={false}
          autoCapitalize="off"
          autoCorrect="off"
          value={form.courseNumber}
          onChange={(courseNumber) => onChange({ courseNumber })}
        />
      </div>
    </>
  );
}
