import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { AddField } from './AddField.tsx';

test('a name is added with Enter, and also when the pupil goes on without pressing it', () => {
  const onAdd = vi.fn();
  const { unmount } = render(
    <AddField label="Eigenes Fach" placeholder="" buttonLabel="Hinzufügen" onAdd={onAdd} />,
  );
  const field = screen.getByLabelText('Eigenes Fach');
  const type = (value: string) => fireEvent.change(field, { target: { value } });
  type('Robotik');
  fireEvent.submit(field);
  type(' Imkern ');
  unmount();
  expect(onAdd.mock.calls).toEqual([['Robotik'], ['Imkern']]);
});
