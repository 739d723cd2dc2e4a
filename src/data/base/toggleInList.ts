/** The list without the value when it holds it, else with the value at its end. */
export function toggleInList<Value>(list: readonly Value[], value: Value): Value[] {
  return list.includes(value) ? list.filter((other) => other !== value) : [...list, value];
}
