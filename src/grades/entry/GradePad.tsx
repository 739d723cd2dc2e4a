import type { KeyboardEvent } from 'react';
import type { GradingSystem, Tendency } from '#/data/model/records.ts';
import { gradeColor, pointsToGradeMark } from '#/data/subjects/gradeDisplay.ts';
import { type GradeScale, gradeScale } from '#/data/subjects/gradeScales.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { useGradingSettings } from '../hooks/useGradingSettings.ts';
import { passPointsOf } from '../rules/passPoints.ts';
import { PENDING_COLOR } from './gradeForm.ts';
import { PointsSlider } from './PointsSlider.tsx';

interface GradePadProps {
  /** On the scale of `system`; keeps its last value while pending. */
  value: number;
  onChange: (value: number) => void;
  system: GradingSystem;
  /** Not used with points. Without `onTendencyChange`, no tendency can be chosen. */
  tendency?: Tendency;
  onTendencyChange?: (tendency: Tendency | undefined) => void;
  /** The result is still to come. */
  pending?: boolean;
  onPendingChange?: (pending: boolean) => void;
  /** A dialog that contains the pad opens with the focus on the slider or the chosen mark. */
  startsFocused?: boolean;
}

/** Enters a result: points on a slider, marks on buttons. */
export function GradePad(props: GradePadProps) {
  return props.system === 'oberstufe' ? <PointsPad {...props} /> : <MarkPad {...props} />;
}

function PointsPad({ value, onChange, pending = false, ...props }: GradePadProps) {
  const passPoints = passPointsOf(useGradingSettings().config);
  const hasPassed = value >= passPoints;
  return (
    <div className="points-pad">
      <p>
        {pending ? (
          <Badge tone={PENDING_COLOR}>Note steht noch aus</Badge>
        ) : (
          <>
            <Badge tone={gradeColor(value, 'oberstufe')} variant="solid">
              Note {pointsToGradeMark(value)}
            </Badge>
            <span className={hasPassed ? 'small' : 'small warn'}>
              {hasPassed ? 'bestanden' : 'nicht bestanden'}
            </span>
          </>
        )}
      </p>
      <PointsSlider
        value={value}
        onChange={onChange}
        passPoints={passPoints}
        pending={pending}
        onPendingChange={props.onPendingChange}
        startsFocused={props.startsFocused}
      />
    </div>
  );
}

function MarkPad(props: GradePadProps) {
  const { value, onChange, system, tendency, onTendencyChange, pending, onPendingChange } = props;
  const scale = gradeScale(system);
  const columns = { gridTemplateColumns: `repeat(${scale.valueOptions.length}, minmax(0, 1fr))` };

  function pick(next: number) {
    if (pending) onPendingChange?.(false);
    onChange(next);
    if (tendency && !possibleTendencies(next, scale).includes(tendency)) {
      onTendencyChange?.(undefined);
    }
  }

  function pickByDigit(event: KeyboardEvent<HTMLElement>) {
    const index = scale.valueOptions.findIndex((option) => String(option) === event.key);
    if (index < 0 || event.ctrlKey || event.metaKey || event.altKey) return;
    pick(scale.valueOptions[index]);
    event.currentTarget.parentElement?.querySelectorAll('button')[index].focus();
  }

  return (
    <div className="mark-pad">
      <div className="mark-pad-marks" style={columns} data-pending={pending ? '' : undefined}>
        {scale.valueOptions.map((option) => (
          <button
            key={option}
            type="button"
            className="tone"
            style={{ '--tone': gradeColor(option, system) }}
            aria-pressed={!pending && option === value}
            data-autofocus={props.startsFocused && !pending && option === value ? '' : undefined}
            data-enter-saves={!pending && option === value ? '' : undefined}
            onClick={() => pick(option)}
            onKeyDown={pickByDigit}
          >
            {scale.formatValue(option)}
          </button>
        ))}
      </div>
      {onTendencyChange && (
        <div className="mark-pad-tendencies" style={columns}>
          {!pending && <TendencySigns {...props} onTendencyChange={onTendencyChange} />}
        </div>
      )}
      {onPendingChange && (
        <button
          type="button"
          className="pending-toggle"
          aria-pressed={pending === true}
          onClick={() => onPendingChange(!pending)}
        >
          <b aria-hidden="true">?</b>
          Note steht noch aus
        </button>
      )}
    </div>
  );
}

interface TendencySignsProps extends Pick<GradePadProps, 'value' | 'system' | 'tendency'> {
  onTendencyChange: (tendency: Tendency | undefined) => void;
}

/** The buttons for plus and minus, in the column of the chosen mark. */
function TendencySigns({ value, system, tendency, onTendencyChange }: TendencySignsProps) {
  const scale = gradeScale(system);
  // A mark from before a change of the grading system may have no button.
  if (!scale.valueOptions.includes(value)) return null;

  return (
    <span
      className="tone"
      style={{
        '--tone': gradeColor(value, system),
        gridColumn: scale.valueOptions.indexOf(value) + 1,
      }}
      data-edge={{ [scale.min]: 'left', [scale.max]: 'right' }[value]}
    >
      {possibleTendencies(value, scale).map((sign) => (
        <button
          key={sign}
          type="button"
          aria-label={sign === '+' ? 'Tendenz plus' : 'Tendenz minus'}
          aria-pressed={sign === tendency}
          onClick={() => onTendencyChange(sign === tendency ? undefined : sign)}
        >
          {sign === '+' ? '+' : '−'}
        </button>
      ))}
    </span>
  );
}

/** The best value cannot have a plus, nor the worst a minus. */
function possibleTendencies(value: number, { min, max, goodIsLow }: GradeScale): Tendency[] {
  const [best, worst] = goodIsLow ? [min, max] : [max, min];
  const tendencies: Tendency[] = [];
  if (value !== best) tendencies.push('+');
  if (value !== worst) tendencies.push('-');
  return tendencies;
}
