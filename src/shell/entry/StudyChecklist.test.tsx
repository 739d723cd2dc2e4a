import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { StudyChecklist } from './StudyChecklist.tsx';

test('a typed topic is added with Enter, and also when the dialog closes', async () => {
  const onChange = vi.fn();
  const list = () => <StudyChecklist items={[]} onChange={onChange} onDeadlineChange={() => {}} />;
  const { rerender, unmount } = render(list());
  const field = screen.getByLabelText('Neuer Punkt');
  const type = (value: string) => fireEvent.change(field, { target: { value } });
  type('Brüche');
  await act(async () => fireEvent.submit(field));
  // A closing dialog keeps its old props: `items` is still empty, although the topic is stored.
  rerender(list());
  type('Vokabeln Unit 5');
  unmount();
  expect(onChange.mock.lastCall?.[0]).toMatchObject([
    { label: 'Brüche' },
    { label: 'Vokabeln Unit 5' },
  ]);
});
