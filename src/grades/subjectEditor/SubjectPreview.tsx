import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { useSubjectCategories } from '../hooks/useSubjectCategories.ts';
import { type SubjectFormProps, subjectFormSummary } from './subjectForm.ts';

/** The subject as it will look. */
export function SubjectPreview({ form, isUpperSchool }: Omit<SubjectFormProps, 'setForm'>) {
  const { categories } = useSubjectCategories();
  return (
    <div className="subject-preview tone" style={{ '--tone': form.color }}>
      <SubjectIcon subject={form} className="size-7" />
      <div className="grow">
        <p className="head">{form.name || 'Fachname'}</p>
        <p className="small cut">{subjectFormSummary(form, categories, isUpperSchool)}</p>
      </div>
    </div>
  );
}
