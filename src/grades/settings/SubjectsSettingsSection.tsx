import '../subjectEditor/subjects.css';
import { BookOpen, Plus } from 'lucide-react';
import { useState } from 'react';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import type { Subject } from '#/data/model/records.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { useSubjectCategories } from '../hooks/useSubjectCategories.ts';
import { SubjectEditorDialog } from '../subjectEditor/SubjectEditorDialog.tsx';
import { SubjectCategoriesCard } from './SubjectCategoriesCard.tsx';
import { SubjectOrderList } from './SubjectOrderList.tsx';
import { groupSubjects, type SubjectGroup } from './subjectGroups.ts';

/** The subjects of the school year: their order, their groups, and the editor for each. */
export function SubjectsSettingsSection() {
  const subjects = useAppStore((state) => state.subjects);
  const isUpperSchool = Boolean(useActiveSchoolYear()?.oberstufe);
  const [edited, setEdited] = useState<Subject | 'new' | null>(null);

  return (
    <div className="stack">
      <Card>
        <SectionHeader
          icon={<BookOpen />}
          title={`Fächer (${subjects.length})`}
          right={
            subjects.length > 0 && (
              <Button size="sm" variant="primary" icon={<Plus />} onClick={() => setEdited('new')}>
                Fach
              </Button>
            )
          }
        />
        {subjects.length > 0 ? (
          <SubjectGroups subjects={subjects} isUpperSchool={isUpperSchool} onEdit={setEdited} />
        ) : (
          <EmptyState
            icon={<BookOpen />}
            title="Noch keine Fächer"
            description="Lege jetzt dein erstes Fach an."
            action={
              <Button variant="primary" icon={<Plus />} onClick={() => setEdited('new')}>
                Fach
              </Button>
            }
          />
        )}
      </Card>
      <SubjectCategoriesCard subjects={subjects} isUpperSchool={isUpperSchool} />
      <SubjectEditorDialog
        open={edited !== null}
        initial={edited === 'new' ? undefined : (edited ?? undefined)}
        onClose={() => setEdited(null)}
      />
    </div>
  );
}

interface SubjectGroupsProps {
  subjects: Subject[];
  isUpperSchool: boolean;
  onEdit: (subject: Subject) => void;
}

function SubjectGroups({ subjects, isUpperSchool, onEdit }: SubjectGroupsProps) {
  const mode = useAppStore((state) => state.settings?.subjectGroupingMode ?? 'level');
  const setSettings = useAppStore((state) => state.setSettings);
  const { categories } = useSubjectCategories();
  const modes: { value: AppSettings['subjectGroupingMode']; label: string }[] = [
    {
      value: 'level',
      label: isUpperSchool ? 'Leistungskurs & Grundkurs' : 'Haupt- & Nebenfach',
    },
    {
      value: 'custom',
      label: categories.length > 0 ? `Eigene Gruppen (${categories.length})` : 'Eigene Gruppen',
    },
    { value: 'none', label: 'Alle Fächer' },
  ];

  return (
    <>
      <p className="small">Ziehe Fächer am Griff links, um ihre Reihenfolge zu ändern.</p>
      <div className="my-3">
        <Chips label="Gruppen">
          {modes.map(({ value, label }) => (
            <Chip
              key={value}
              active={value === mode}
              onClick={() => void setSettings({ subjectGroupingMode: value })}
            >
              {label}
            </Chip>
          ))}
        </Chips>
      </div>
      {groupSubjects(subjects, mode, categories, isUpperSchool).map((group) => (
        <section key={group.id} className="subject-group">
          {mode !== 'none' && <GroupHeader group={group} />}
          {group.items.length > 0 ? (
            <SubjectOrderList
              subjects={group.items}
              isUpperSchool={isUpperSchool}
              isGroupedByLevel={mode === 'level'}
              onEdit={onEdit}
            />
          ) : (
            <p className="small mt-1 rounded-md border-[1.5px] border-control border-dashed px-4 py-3.5">
              {group.emptyText}
            </p>
          )}
        </section>
      ))}
    </>
  );
}

function GroupHeader({ group }: { group: SubjectGroup }) {
  return (
    <header>
      <h3 className="caps">{group.title}</h3>
      <Badge variant="count">{group.items.length}</Badge>
      {group.badge && <span className="small ml-auto">{group.badge}</span>}
    </header>
  );
}
