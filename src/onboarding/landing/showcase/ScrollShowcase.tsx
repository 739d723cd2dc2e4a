import { useEffect, useRef, useState } from 'react';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { useSlidingThumb } from '#/shell/kit/useSlidingThumb.ts';
import {
  isInView,
  sectionProgress,
  stageStyle,
  stepAt,
  stepOffset,
} from '../scrolling/scrollProgress.ts';
import { scrollToPosition } from '../scrolling/smoothScroller.ts';
import { useIsNear } from '../scrolling/useIsNear.ts';
import { useSectionScroll } from '../scrolling/useSectionScroll.ts';
import { PhonePreview, TabletPreview } from './devicePreviews.tsx';
import { SHOWCASE_PAGES, type ShowcasePage } from './showcasePages.ts';
import './showcase.css';

const STEPS = SHOWCASE_PAGES.length;
/** How long scrolling to another step takes, except for its slow end. */
const JUMP_MS = 900;

/** `onStepChange` gets null while the showcase is out of view. */
export function ScrollShowcase({ onStepChange }: { onStepChange: (step: number | null) => void }) {
  const { section, stage, step, isInside, jumpTo } = useShowcase();
  const hasPictures = useIsNear(section, '50%');
  const isWide = useMediaQuery('(min-width: 768px)');
  const page = SHOWCASE_PAGES[step];
  useEffect(() => onStepChange(isInside ? step : null), [onStepChange, isInside, step]);

  return (
    <section ref={section} className="landing-showcase" id="showcase-scroll-container">
      <div ref={stage} className="landing-stage tone" style={{ '--tone': page.color }}>
        <PageTabs step={step} onSelect={jumpTo} />
        <PageTitle key={page.id} page={page} />
        <div className="landing-device">
          <PageBadges key={page.id} page={page} />
          {isWide ? (
            <TabletPreview step={step} hasPictures={hasPictures} onSelect={jumpTo} />
          ) : (
            <PhonePreview step={step} hasPictures={hasPictures} />
          )}
        </div>
        <p className="landing-next">
          <span>Scrollen für nächste Ansicht</span>
          {SHOWCASE_PAGES.map(({ id }) => (
            <i key={id} data-current={id === page.id} />
          ))}
        </p>
      </div>
    </section>
  );
}

function useShowcase() {
  const section = useRef<HTMLElement>(null);
  const stage = useRef<HTMLDivElement>(null);
  const [scrolledStep, setScrolledStep] = useState(0);
  const [isInside, setIsInside] = useState(false);
  // The step that the visitor has tapped. It is shown during the scrolling, so that the steps in
  // between don't flash by.
  const [chosenStep, setChosenStep] = useState<number | null>(null);
  useDelay(chosenStep ?? false, JUMP_MS, () => setChosenStep(null));

  useSectionScroll(section, (box) => {
    const progress = sectionProgress(box, innerHeight);
    if (stage.current) Object.assign(stage.current.style, stageStyle(progress, 32));
    const step = stepAt(progress, STEPS);
    if (step !== scrolledStep) setScrolledStep(step);
    if (isInView(box, innerHeight) !== isInside) setIsInside(!isInside);
  });

  function jumpTo(step: number) {
    if (!section.current) return;
    const box = section.current.getBoundingClientRect();
    setChosenStep(step);
    scrollToPosition(scrollY + box.top + stepOffset(box, innerHeight, step, STEPS));
  }

  return {
    section,
    stage,
    jumpTo,
    step: chosenStep ?? scrolledStep,
    isInside: isInside || chosenStep !== null,
  };
}

function PageTabs({ step, onSelect }: { step: number; onSelect: (step: number) => void }) {
  const { track, thumb } = useSlidingThumb<HTMLElement>();
  return (
    <nav ref={track} className="landing-tabs" aria-label="Ansichten der App">
      <span ref={thumb} hidden />
      {SHOWCASE_PAGES.map(({ id }, index) => (
        <button
          key={id}
          type="button"
          aria-current={index === step}
          data-selected={index === step ? '' : undefined}
          onClick={() => onSelect(index)}
        >
          {id[0].toUpperCase() + id.slice(1)}
        </button>
      ))}
    </nav>
  );
}

function PageTitle({ page }: { page: ShowcasePage }) {
  return (
    <header className="landing-title">
      <p>
        <span className="badge caps landing-kicker">{page.kicker}</span>
        <span>{page.desc}</span>
      </p>
      <h2>
        {page.titlePart1}
        <em>{page.highlightWord}</em>
        {page.titlePart2}
      </h2>
    </header>
  );
}

function PageBadges({ page }: { page: ShowcasePage }) {
  return (
    <div>
      {page.badges.map(({ icon: Icon, color, text }) => (
        <span key={text} className="landing-badge">
          <i className="tone" style={{ '--tone': color }}>
            {Icon ? <Icon /> : <span className="pulse size-[10px]" />}
          </i>
          {text}
        </span>
      ))}
    </div>
  );
}
