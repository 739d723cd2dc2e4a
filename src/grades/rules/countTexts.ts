export function gradeCountText(count: number): string {
  return count === 1 ? '1 Note' : `${count} Noten`;
}

export function halfYearCountText(count: number): string {
  return count === 1 ? '1 Halbjahr' : `${count} Halbjahre`;
}
