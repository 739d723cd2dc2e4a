import type { PublicEntryView } from './entryView.ts';

let choice: PublicEntryView | null = null;

/** Stores what a visitor has chosen on the landing page until the app has loaded and shows it. */
export function chooseEntryView(view: PublicEntryView): void {
  choice = view;
}

export function chosenEntryView(): PublicEntryView | null {
  return choice;
}

export function forgetEntryChoice(): void {
  choice = null;
}
