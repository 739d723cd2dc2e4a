import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { StudyChecklist } from './StudyChecklist.tsx';

test('a topic is added with Enter, and also when its dialog closes without it', () => {
  const onChange = vi.fn();
  const { unmount } = render(
    <StudyChecklist items={[]} onChange={onChange} onDeadlineChange={() => {}} />,
  );
  const field = screen.getByLabelText('Neuer Punkt');
  const type = (value: string) => fireEvent.change(field, { target: { value } });
  type('Brüche');
  fireEvent.submit(field);
  type('Vokabeln Unit 5');
  unmount();

  const labels = onChange.mock.calls.map(([items]) => items.at(-1).label);
  expect(labels).toEqual(['Brüche', 'Vokabeln Unit 5']);
});
