import './boxPiles.css';
import type { ReactNode } from 'react';
import { countOf } from '#/data/base/german.ts';
import { LEITNER_BOXES, type LeitnerBox } from '#/data/decks/leitner.ts';
import { classNames } from '#/shell/kit/classNames.ts';

/** The least height of a pile, so that a single card can still be seen. */
const MIN_PERCENT = 8;
const DELAY_SECONDS = 0.05;

interface BoxPilesProps {
  /** The number of cards in each of the boxes 1 to 5. */
  counts: number[];
  /** A pile of this many cards has the full height; by default, the largest pile has it. */
  fullCount?: number;
  /** One colour for all piles, instead of a colour for each box. */
  color?: string;
  caption: (box: LeitnerBox) => ReactNode;
  onChoose: (box: number) => void;
  disablesEmpty?: boolean;
  /** May set `--pile-height`. */
  className?: string;
}

/** The five Leitner boxes as piles of cards. */
export function BoxPiles(props: BoxPilesProps) {
  const { counts, fullCount = Math.max(...counts), color, caption, onChoose } = props;
  return (
    <div className={classNames('box-piles', props.className)}>
      {LEITNER_BOXES.map((box, index) => {
        const count = counts[index];
        const percent = count === 0 ? 0 : Math.max(MIN_PERCENT, (100 * count) / fullCount);
        return (
          <div
            key={box.box}
            className="box-pile tone"
            style={{ '--tone': color ?? box.color }}
            data-empty={count === 0}
          >
            <button
              type="button"
              aria-label={`${box.label} (${box.status}): ${countOf(count, 'Karte', 'Karten')}`}
              disabled={count === 0 && props.disablesEmpty}
              onClick={() => onChoose(box.box)}
            >
              <span className="box-pile-stack">
                <b>{count}</b>
                <i
                  className="forced-color-adjust-none forced-colors:[background:ButtonText]"
                  style={{
                    '--percent': `${percent}%`,
                    '--cards': count,
                    animationDelay: `${index * DELAY_SECONDS}s`,
                  }}
                />
              </span>
            </button>
            {/* Hidden from screen readers, because the button's label already names the box. */}
            <span aria-hidden="true">{caption(box)}</span>
          </div>
        );
      })}
    </div>
  );
}
