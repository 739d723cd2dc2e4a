/** Removes the value from the list, or appends it if it is not there. */
export function toggleInList<Value>(list: readonly Value[], value: Value): Value[] {
  return list.includes(value) ? list.filter((other) => other !== value) : [...list, value];
}
