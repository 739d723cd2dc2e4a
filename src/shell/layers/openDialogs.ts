let openDialogCount = 0;

/** Keeps navigation gestures off until the returned function is called, when the dialog closes. */
export function markDialogOpen(): () => void {
  openDialogCount += 1;
  showMarker();
  return () => {
    openDialogCount = Math.max(0, openDialogCount - 1);
    showMarker();
  };
}

export function isDialogOpen(): boolean {
  return document.body.hasAttribute('data-dialog-open');
}

function showMarker() {
  document.body.toggleAttribute('data-dialog-open', openDialogCount > 0);
}
