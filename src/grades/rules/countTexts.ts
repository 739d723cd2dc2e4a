import { countOf } from '#/data/base/german.ts';

export function gradeCountText(count: number): string {
  return countOf(count, 'Note', 'Noten');
}

export function halfYearCountText(count: number): string {
  return countOf(count, 'Halbjahr', 'Halbjahre');
}
