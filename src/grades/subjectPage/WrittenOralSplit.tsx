import type { Subject } from '#/data/model/records.ts';
import { formatAverage, gradeColor } from '#/data/subjects/gradeDisplay.ts';
import type { SideAverages } from '../rules/averages.ts';
import { gradeCountText } from '../rules/countTexts.ts';
import { sideWeights } from './sideWeights.ts';

interface WrittenOralSplitProps {
  subject: Subject;
  split: SideAverages;
  digits: number;
}

/** Shows the written and the oral average; their weights, if any, decide how wide each is. */
export function WrittenOralSplit({ subject, split, digits }: WrittenOralSplitProps) {
  const weights = sideWeights(subject);
  const sides = [
    {
      name: 'Schriftlich',
      average: split.written,
      count: split.writtenCount,
      weight: weights?.written,
    },
    {
      name: 'Mündlich',
      average: split.oral,
      count: split.oralCount,
      weight: weights?.other,
    },
  ].filter(({ average }) => average !== null);

  if (sides.length === 0) {
    return (
      <p className="small">
        Noch keine Noten – sobald du welche einträgst, siehst du hier die Aufteilung.
      </p>
    );
  }
  return (
    <div>
      <div className="side-blocks" aria-hidden="true">
        {sides.map(({ name, average, weight = 1 }) => (
          <span
            key={name}
            className="tone"
            style={{ '--tone': gradeColor(average ?? 0, subject.system), flexGrow: weight }}
          >
            <b className="num">{formatAverage(average, subject.system, digits)}</b>
            <small className="cut">{name}</small>
          </span>
        ))}
      </div>
      <p className="small mt-2 flex flex-wrap justify-between gap-x-3 gap-y-0.5">
        {sides.map(({ name, average, count, weight }) => (
          <span key={name}>
            {name} · {gradeCountText(count)}
            {weight && ` · ×${weight}`}
            <span className="vh"> · Schnitt {formatAverage(average, subject.system, digits)}</span>
          </span>
        ))}
      </p>
    </div>
  );
}
