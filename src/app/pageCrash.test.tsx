import { fireEvent, render, screen } from '@testing-library/react';
import { Link, MemoryRouter, useRoutes } from 'react-router';
import { test, vi } from 'vitest';
import { APP_ROUTES } from './routes.tsx';

vi.mock('#/planner/PlannerPage.tsx', () => ({
  PlannerPage() {
    throw new Error('a broken record');
  },
}));
vi.mock('#/grades/GradesPage.tsx', () => ({ GradesPage: () => 'Notenschnitt' }));
vi.mock('#/data/clients/eventLog.ts');

function Frame() {
  return (
    <>
      <Link to="/noten">Noten</Link>
      {useRoutes(APP_ROUTES)}
    </>
  );
}

test('after a page has crashed, the tabs still lead to other pages', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await Promise.all(
    APP_ROUTES.map(({ path, preload }) => /planen|noten$/.test(path) && preload?.()),
  );
  render(
    <MemoryRouter initialEntries={['/planen']}>
      <Frame />
    </MemoryRouter>,
  );
  await screen.findByText('Neu laden');
  fireEvent.click(screen.getByText('Noten'));
  await screen.findByText('Notenschnitt');
});
