import { Suspense, useEffect, useEffectEvent, useState } from 'react';
import { fetchAiFeatures, useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { onNativeAction } from '#/shell/links/nativeActions.ts';
import type { PhotoHomeworkCaptureSheetProps } from '../photo/PhotoHomeworkCaptureSheet.tsx';
import { isLocalOcrAvailable } from '../recognition/localOcrPlugin.ts';

const PhotoSheet = lazyPart(
  async () => (await import('../photo/PhotoHomeworkCaptureSheet.tsx')).PhotoHomeworkCaptureSheet,
  () => null,
);

const HandwritingSheet = lazyPart(
  async () =>
    (await import('../handwriting/HandwritingHomeworkSheet.tsx')).HandwritingHomeworkSheet,
  () => null,
);

type PhotoStart = Pick<PhotoHomeworkCaptureSheetProps, 'initialSubjectId' | 'openCameraOnMount'>;

/**
 * The photo sheet, the handwriting sheet and the actions of the capture bar that open them. Also
 * handles the native action "take_photo".
 */
export function useHomeworkSheets() {
  const ai = useAiFeatures();
  const isOnDevice = isLocalOcrAvailable();
  const mode = isOnDevice ? 'local' : 'cloud';
  // Both states are null until their sheet is first opened, which loads its code.
  const [photo, setPhoto] = useState<(PhotoStart & { open: boolean }) | null>(null);
  const [isScribbling, setIsScribbling] = useState<boolean | null>(null);

  async function openPhoto(start?: PhotoStart) {
    await PhotoSheet.preload();
    setIsScribbling((isOpen) => isOpen && false);
    setPhoto({ ...start, open: true });
  }

  async function openHandwriting() {
    await HandwritingSheet.preload();
    setIsScribbling(true);
  }

  const takePhoto = useEffectEvent(async (initialSubjectId?: string) => {
    // Right after the start, the AI features may not be known yet.
    const canRead = isOnDevice || ai.homework || (await fetchAiFeatures()).homework;
    if (canRead) await openPhoto({ initialSubjectId, openCameraOnMount: true });
  });
  useEffect(
    () =>
      onNativeAction((action) => {
        if (action.kind === 'take_photo') void takePhoto(action.subjectId);
      }, 'take_photo'),
    [],
  );

  return {
    actions: {
      onKritzeln: ai.scribble ? openHandwriting : undefined,
      onKiErfassen: ai.homework ? () => openPhoto() : undefined,
      onFotoErfassen: isOnDevice ? () => openPhoto() : undefined,
    },
    sheets: (
      <Suspense fallback={null}>
        {photo && <PhotoSheet {...photo} mode={mode} onClose={() => setPhoto({ open: false })} />}
        {isScribbling !== null && (
          <HandwritingSheet
            open={isScribbling}
            mode={mode}
            onClose={() => setIsScribbling(false)}
          />
        )}
      </Suspense>
    ),
  };
}
