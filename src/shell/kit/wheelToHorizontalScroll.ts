interface WheelOnRow {
  deltaX: number;
  deltaY: number;
  currentTarget: Element;
}

/** `onWheel` of a row that scrolls sideways: an ordinary mouse wheel moves it too. */
export function wheelToHorizontalScroll({ deltaX, deltaY, currentTarget }: WheelOnRow): void {
  if (Math.abs(deltaY) > Math.abs(deltaX)) currentTarget.scrollLeft += deltaY;
}
