export function firstName(name: string): string {
  return name.trim().split(' ')[0];
}

/** "Mia und Jonas"; from four on "Mia, Jonas und 2 weitere". */
export function joinFirstNames(names: string[]): string {
  const [first = '', second, third] = names.map(firstName);
  if (names.length <= 1) return first;
  if (names.length === 2) return `${first} und ${second}`;
  return `${first}, ${second} und ${names.length === 3 ? third : `${names.length - 2} weitere`}`;
}
