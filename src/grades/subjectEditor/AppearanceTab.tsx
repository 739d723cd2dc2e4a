import { iconNameForSubjectName } from '#/data/subjects/subjectIconNames.ts';
import { ColorField } from './ColorField.tsx';
import { FieldGroup } from './FieldGroup.tsx';
import { SubjectIconPicker } from './SubjectIconPicker.tsx';
import type { SubjectFormProps } from './subjectForm.ts';

export function AppearanceTab({ form, setForm }: Omit<SubjectFormProps, 'isUpperSchool'>) {
  return (
    <>
      <FieldGroup label="Farbe">
        <ColorField
          value={form.color}
          onChange={(color) => setForm((last) => ({ ...last, color, isColorChosen: true }))}
        />
      </FieldGroup>
      <FieldGroup label="Icon">
        <SubjectIconPicker
          value={form.icon}
          autoIcon={iconNameForSubjectName(form.name)}
          color={form.color}
          onChange={(icon) => setForm((last) => ({ ...last, icon }))}
        />
      </FieldGroup>
    </>
  );
}
