import { FolderOpen, Trash2 } from 'lucide-react';
import type { Subject } from '#/data/model/records.ts';
import { SUBJECT_CATEGORIES, UPPER_SUBJECT_CATEGORIES } from '#/data/model/schoolConstants.ts';
import type { SubjectCategory } from '#/data/model/settings.ts';
import { useDraft } from '#/shell/hooks/useDraft.ts';
import { AddRow } from '#/shell/kit/AddRow.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { useSubjectCategories } from '../hooks/useSubjectCategories.ts';
import { buildSubjectCategory, findCategoryByLabel } from '../subjectEditor/subjectCategories.ts';

interface SubjectCategoriesCardProps {
  /** All subjects of the school year. */
  subjects: Subject[];
  isUpperSchool: boolean;
}

/** Edits the pupil's own categories of subjects. */
export function SubjectCategoriesCard({ subjects, isUpperSchool }: SubjectCategoriesCardProps) {
  const { categories, changeCategories } = useSubjectCategories();
  const builtin = isUpperSchool ? UPPER_SUBJECT_CATEGORIES : SUBJECT_CATEGORIES;

  async function add(label: string): Promise<boolean> {
    if (findCategoryByLabel(label, [...builtin, ...categories])) return false;
    await changeCategories((own) => [...own, buildSubjectCategory(label)]);
    return true;
  }

  return (
    <Card>
      <SectionHeader
        icon={<FolderOpen />}
        title={isUpperSchool ? 'Eigene Fachgruppen' : 'Fachkategorien & Gruppen'}
      />
      <p className="small">
        {isUpperSchool
          ? 'Erstelle hier eigene Gruppen (z. B. Sprachen, Naturwissenschaften, Gesellschaftswissenschaften). Du kannst deine Fächer dann oben nach diesen Gruppen anzeigen lassen.'
          : 'Kategorien sind nur für deine Übersicht. Sie ändern nie die Notenberechnung – die stellst du pro Fach ein.'}
      </p>
      {!isUpperSchool && (
        <div className="mt-3 flex gap-[8px]">
          {SUBJECT_CATEGORIES.map(({ id, label }) => (
            <span
              key={id}
              className="rounded-full bg-well px-[14px] py-[8px] font-semibold text-[0.875rem] text-second"
            >
              {label}
            </span>
          ))}
        </div>
      )}
      {categories.length > 0 && (
        <>
          <h3 className="caps mt-4 mb-2">
            {isUpperSchool ? 'Angelegte Gruppen' : 'Eigene Kategorien'}
          </h3>
          <ul className="grid gap-2">
            {categories.map((category) => (
              <CategoryRow
                key={category.id}
                category={category}
                isUsed={subjects.some((subject) => subject.category === category.id)}
              />
            ))}
          </ul>
        </>
      )}
      <AddRow
        placeholder={
          isUpperSchool
            ? 'Neue Gruppe, z. B. Sprachen oder MINT'
            : 'Eigene Kategorie, z. B. Profilfach'
        }
        buttonLabel="Hinzufügen"
        onAdd={add}
      />
    </Card>
  );
}

function CategoryRow({ category, isUsed }: { category: SubjectCategory; isUsed: boolean }) {
  const { id } = category;
  const { changeCategories } = useSubjectCategories();
  const label = useDraft(category.label, (text) => {
    const renamed = text.trim();
    if (!renamed) return;
    void changeCategories((own) =>
      own.map((other) => (other.id === id ? { ...other, label: renamed } : other)),
    );
  });
  const deleteTitle = isUsed
    ? 'Erst alle Fächer auf eine andere Kategorie umstellen'
    : 'Kategorie löschen';

  return (
    <li className="flex gap-2">
      <input className="input" {...label} aria-label={`Kategorie ${category.label} umbenennen`} />
      <Button
        className="size-12"
        variant="danger-soft"
        icon={<Trash2 />}
        title={deleteTitle}
        disabled={isUsed}
        onClick={() => void changeCategories((own) => own.filter((other) => other.id !== id))}
      />
    </li>
  );
}
