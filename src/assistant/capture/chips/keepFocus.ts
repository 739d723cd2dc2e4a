/** `onMouseDown` of a button beside a text field: the field keeps the focus and the keyboard stays open. */
export function keepFocus(event: { preventDefault: () => void }): void {
  event.preventDefault();
}
