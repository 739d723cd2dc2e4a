import type { ReactNode } from 'react';
import type { Subject } from '#/data/model/records.ts';

export const SUBJECTS: Pick<Subject, 'name' | 'color'>[] = [
  { name: 'Mathematik', color: '#3b82f6' },
  { name: 'Deutsch', color: '#0d9488' },
  { name: 'Englisch', color: '#f97316' },
  { name: 'Französisch', color: '#8b5cf6' },
  { name: 'Physik', color: '#06b6d4' },
  { name: 'Chemie', color: '#84cc16' },
  { name: 'Biologie', color: '#16a34a' },
  { name: 'Geschichte', color: '#b45309' },
  { name: 'Informatik', color: '#6366f1' },
  { name: 'Kunst', color: '#ec4899' },
  { name: 'Sport', color: '#ef4444' },
  { name: 'Musik', color: '#d946ef' },
];

export function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="card">
      <h2 className="mb-3.5">{title}</h2>
      <div className="grid grid-cols-[minmax(0,1fr)] gap-3">{children}</div>
    </section>
  );
}

export function Row({ children }: { children: ReactNode }) {
  return <div className="flex flex-wrap items-center gap-2.5">{children}</div>;
}
