let openDialogCount = 0;

/** Disables the navigation gestures until the returned function is called. */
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
