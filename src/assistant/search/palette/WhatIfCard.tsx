import { ArrowDown, ArrowUp } from 'lucide-react';
import { gradeKindLabel } from '#/data/model/kindLabel.ts';
import { formatAverage } from '#/data/subjects/gradeDisplay.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import type { GradingSettings } from '#/grades/rules/gradingRules.ts';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import type { WhatIfPreview } from '../engine/whatIfPreview.ts';

const CHANGE_LOOKS = {
  better: { className: 'good', icon: <ArrowUp role="img" aria-label="besser" /> },
  worse: { className: 'bad', icon: <ArrowDown role="img" aria-label="schlechter" /> },
};

/** The subject's average after one more grade, for every value of its scale. */
export function WhatIfCard({
  preview,
  config,
}: {
  preview: WhatIfPreview;
  config: GradingSettings;
}) {
  const { subject, kind, current, rows, picked } = preview;
  const { digits } = useGradingSettings();
  return (
    <section className="search-what-if" aria-label="Was wäre, wenn">
      <header>
        <span className="chipicon">
          <SubjectIcon subject={subject} className="" />
        </span>
        <p className="title min-w-0 flex-1">
          {subject.name}
          <span className="font-normal text-second">{` · ${gradeKindLabel(kind, config)}`}</span>
        </p>
        <p className="whitespace-nowrap text-second text-sm">
          jetzt <b>{formatAverage(current, subject.system, digits)}</b>
        </p>
      </header>
      <ul>
        {rows.map(({ value, average, change }) => {
          const look = change && CHANGE_LOOKS[change];
          return (
            <li key={value} aria-current={value === picked || undefined}>
              <b>{value}</b>
              <span className={look?.className}>
                {formatAverage(average, subject.system, digits)}
                {look?.icon}
              </span>
            </li>
          );
        })}
      </ul>
      {current === null && (
        <p className="small mt-3">
          In diesem Fach gibt es noch keine Note – der Wert wäre dann der Schnitt.
        </p>
      )}
    </section>
  );
}
