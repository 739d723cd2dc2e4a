import { LookPreview } from '#/shell/appearance/LookPreview.tsx';
import { useAppearanceState } from '#/shell/appearance/useAppearanceState.ts';

/** A small preview of the whole app in the current look. */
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
