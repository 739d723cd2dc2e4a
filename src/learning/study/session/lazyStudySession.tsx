import { lazyPart, PageMissing } from '#/shell/kit/lazyPart.tsx';

/** The session with its seven modes. Await its `preload` first, so that no fallback appears. */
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
