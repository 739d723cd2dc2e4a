import { LookPreview } from '#/shell/appearance/LookPreview.tsx';
import { useAppearanceState } from '#/shell/appearance/useAppearanceState.ts';

/** The whole app in the look that is chosen now. */
export function AppPreview() {
  const { current, dark, intensity, subjects, photo } = useAppearanceState();
  return (
    <figure className="app-preview">
      <LookPreview
        look={current}
        dark={dark}
        intensity={intensity}
        subjects={subjects}
        photo={photo}
        width={160}
        liveCards
      />
      <figcaption className="small">So sieht deine App aus</figcaption>
    </figure>
  );
}
