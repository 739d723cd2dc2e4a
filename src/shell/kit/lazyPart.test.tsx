import { render, screen } from '@testing-library/react';
import { Suspense } from 'react';
import { expect, test, vi } from 'vitest';
import { lazyPart } from './lazyPart.tsx';

test('a part that was loaded in advance is shown at once', async () => {
  const Part = lazyPart(async () => () => 'Noten');
  await Part.preload();
  expect(render(<Part />).container.textContent).toBe('Noten');
});

test('a part whose code cannot be loaded offers to reload the page', async () => {
  vi.spyOn(console, 'warn').mockReturnValueOnce();
  const Part = lazyPart(() => Promise.reject(new TypeError('Failed to fetch')));
  render(
    <Suspense>
      <Part />
    </Suspense>,
  );
  await screen.findByRole('button', { name: 'Neu laden' });
});
