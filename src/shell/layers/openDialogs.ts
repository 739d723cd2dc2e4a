let openDialogCount = 0;

/** Until the returned function is called, navigation gestures and the search hotkey are off. */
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
