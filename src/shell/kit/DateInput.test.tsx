import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DateInput } from './DateInput.tsx';

const input = (value: string) => (
  <DateInput aria-label="Termin" value={value} onChange={() => {}} />
);

test('a typed day stays visible while it is stored, until a new value replaces it', () => {
  const { rerender } = render(input('2027-05-04'));
  const field = screen.getByLabelText<HTMLInputElement>('Termin');
  fireEvent.change(field, { target: { value: '2027-05-01' } });
  expect(field.value).toBe('2027-05-01');

  rerender(input('2027-06-30'));
  expect(field.value).toBe('2027-06-30');
});

test('a two-digit year becomes a year of this century when the pupil leaves the field', () => {
  const onChange = vi.fn();
  render(<DateInput aria-label="Termin" value="" onChange={onChange} />);
  const field = screen.getByLabelText('Termin');
  fireEvent.change(field, { target: { value: '0026-11-12' } });
  expect(onChange).not.toHaveBeenCalled();

  fireEvent.blur(field);
  expect(onChange).toHaveBeenCalledExactlyOnceWith('2026-11-12');
});

test.each([
  ['an emptied field reports an empty day', false, ['']],
  ['a half-typed day is not reported', true, []],
])('%s', (_rule, badInput, days) => {
  const onChange = vi.fn();
  render(<DateInput aria-label="Termin" value="2027-05-04" onChange={onChange} />);
  const field = screen.getByLabelText<HTMLInputElement>('Termin');
  Object.defineProperty(field, 'validity', { value: { badInput } });
  fireEvent.change(field, { target: { value: '' } });
  fireEvent.blur(field);
  expect(onChange.mock.calls.flat()).toEqual(days);
  // `onChange` has not changed `value`, so the field shows it again.
  expect(field.value).toBe('2027-05-04');
});
