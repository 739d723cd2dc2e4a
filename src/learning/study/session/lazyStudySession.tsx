import { lazyPart, PageMissing } from '#/shell/kit/lazyPart.tsx';

/** The session with its seven modes. Show it once its `preload` is done. */
export const StudySession = lazyPart(
  async () => (await import('./StudySession.tsx')).StudySession,
  SessionMissing,
);

function SessionMissing() {
  return (
    <div className="fixed inset-0 z-(--z-dialog) bg-sheet">
      <PageMissing />
    </div>
  );
}
