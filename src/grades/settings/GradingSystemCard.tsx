import { Scale } from 'lucide-react';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import type { GradingSystem } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { resolveGradingSystem } from '#/data/subjects/gradeScales.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { ChoiceTile } from '../subjectEditor/ChoiceTile.tsx';
import { gradingSystemOptions, gradingSystemQuestion } from './gradingSystemSwitch.ts';

/** The grading system of the school year. */
export function GradingSystemCard() {
  const schoolYear = useActiveSchoolYear();
  return (
    <Card>
      <SectionHeader icon={<Scale />} title="Notensystem" />
      {schoolYear?.oberstufe ? (
        <p className="small">
          Dieses Schuljahr ist eine Oberstufe – es rechnet mit Punkten von 0 bis 15. Das gehört zum
          Schuljahr selbst und lässt sich hier nicht umstellen. Unter „Schuljahre“ kannst du ein
          reguläres Jahr anlegen oder dorthin wechseln.
        </p>
      ) : (
        <SystemChoice />
      )}
    </Card>
  );
}

function SystemChoice() {
  const schoolYear = useActiveSchoolYear();
  const subjects = useAppStore((state) => state.subjects);
  const grades = useAppStore((state) => state.grades);
  const settings = useAppStore((state) => state.settings);
  const setGradingSystem = useAppStore((state) => state.setGradingSystem);
  const switching = useAction(setGradingSystem);
  const current = resolveGradingSystem(schoolYear, subjects, settings);

  async function choose(system: GradingSystem) {
    if (system === current) return;
    const question = gradingSystemQuestion(system, subjects, grades, schoolYear);
    if (await askToConfirm({ ...question, confirmLabel: 'Umstellen' })) switching.run(system);
  }

  return (
    <>
      <p className="small">Gilt für alle Fächer im Schuljahr „{schoolYear?.name ?? 'aktuell'}“.</p>
      <div className="mt-3 grid gap-2 sm:grid-cols-2">
        {gradingSystemOptions(schoolYear).map(({ id, title, sub }) => (
          <ChoiceTile
            key={id}
            title={title}
            sub={sub}
            active={id === current}
            disabled={switching.busy}
            onClick={() => choose(id)}
          />
        ))}
      </div>
      {switching.error && (
        <div className="mt-3">
          <Notice>Das hat nicht geklappt. Versuch es noch einmal.</Notice>
        </div>
      )}
    </>
  );
}
