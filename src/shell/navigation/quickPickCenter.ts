const QUICK_PICK_MENU_WIDTH = 240;
/** The least distance between the menu and the ends of the bar. */
const QUICK_PICK_MENU_MARGIN = 8;

/** The menu's centre on the bar, in px: the tab's centre, unless the menu would leave the bar. */
export function quickPickCenter(tabCenter: number, barWidth: number): number {
  if (barWidth === 0) return tabCenter;
  const least = QUICK_PICK_MENU_WIDTH / 2 + QUICK_PICK_MENU_MARGIN;
  const most = barWidth - least;
  if (most < least) return barWidth / 2;
  return Math.min(most, Math.max(least, tabCenter));
}
