import type { PublicEntryView } from './entryView.ts';

let choice: PublicEntryView | null = null;

/** Keeps what a visitor chose on the landing page until the app is there and shows it. */
export function chooseEntryView(view: PublicEntryView): void {
  choice = view;
}

export function chosenEntryView(): PublicEntryView | null {
  return choice;
}

export function forgetEntryChoice(): void {
  choice = null;
}
