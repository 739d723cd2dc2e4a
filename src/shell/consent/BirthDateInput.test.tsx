import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { FormField } from '../kit/FormField.tsx';
import { BirthDateInput } from './BirthDateInput.tsx';

function Form() {
  const [birthDate, setBirthDate] = useState('');
  return (
    <FormField label="Geburtsdatum">
      <BirthDateInput value={birthDate} onChange={setBirthDate} />
    </FormField>
  );
}

test('a two-digit year becomes a year of this century when the pupil leaves the field', () => {
  render(<Form />);
  const field = screen.getByLabelText<HTMLInputElement>('Geburtsdatum');
  fireEvent.change(field, { target: { value: '0012-03-14' } });
  fireEvent.blur(field);
  expect(field.value).toBe('2012-03-14');
});
