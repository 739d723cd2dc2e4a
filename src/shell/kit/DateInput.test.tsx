import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { DateInput } from './DateInput.tsx';

const input = (value: string) => (
  <DateInput aria-label="Termin" value={value} onChange={() => {}} />
);

test('a typed day stands while it is being stored, and gives way to the next value', () => {
  const { rerender } = render(input('2027-05-04'));
  const field = screen.getByLabelText<HTMLInputElement>('Termin');
  fireEvent.change(field, { target: { value: '2027-05-01' } });
  expect(field.value).toBe('2027-05-01');

  rerender(input('2027-06-30'));
  expect(field.value).toBe('2027-06-30');
});
