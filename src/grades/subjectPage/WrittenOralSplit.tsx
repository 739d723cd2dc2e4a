import { countOf } from '#/data/base/german.ts';
import type { Subject } from '#/data/model/records.ts';
import { formatAverage, gradeColor } from '#/data/subjects/gradeDisplay.ts';
import {
  gradingProfileText,
  percentText,
  subjectGradingProfile,
} from '#/data/subjects/gradingProfiles.ts';
import type { SideAverages } from '../rules/averages.ts';

interface WrittenOralSplitProps {
  subject: Subject;
  split: SideAverages;
  digits: number;
}

/** Shows the average of the large and that of the other grades, each as wide as it counts. */
export function WrittenOralSplit({ subject, split, digits }: WrittenOralSplitProps) {
  const { weights } = split;
  const sides = [
    {
      name: 'Große Noten',
      average: split.written,
      count: countOf(split.writtenCount, 'große Note', 'große Noten'),
      weight: weights?.written,
      share: weights && percentText(weights.written, weights.other),
    },
    {
      name: 'Weitere Noten',
      average: split.oral,
      count: countOf(split.oralCount, 'weitere Note', 'weitere Noten'),
      weight: weights?.other,
      share: weights && percentText(weights.other, weights.written),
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
        {sides.map(({ name, average, count, share }) => (
          <span key={name}>
            {count}
            {share && ` · ${share}`}
            <span className="vh"> · Schnitt {formatAverage(average, subject.system, digits)}</span>
          </span>
        ))}
      </p>
      {weights && (
        <p className="small mt-2">
          Große Noten zählen {gradingProfileText(subjectGradingProfile(subject))}.
        </p>
      )}
    </div>
  );
}
