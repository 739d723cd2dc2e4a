import { expect, test, vi } from 'vitest';
import { joinCourseForPeriod } from './groupJoinService.ts';

const rpc = vi.hoisted(() => vi.fn());
vi.mock('./signedInService.ts', () => ({ requireSignedIn: async () => ({ backend: { rpc } }) }));
vi.mock('./positionService.ts', () => ({
  readCoarsePosition: async () => ({ lat: 48.1, lon: 11.6 }),
}));

test('the position is sent only if the backend asks for it', async () => {
  const refusal = { message: 'Ohne deinen Standort lässt sich der Beitritt nicht prüfen.' };
  rpc.mockResolvedValueOnce({ error: refusal }).mockResolvedValueOnce({ error: null });
  await joinCourseForPeriod('period', 'course');

  const course = { p_school_period_id: 'period', p_group_id: 'course' };
  expect(rpc.mock.calls.map(([, sent]) => sent)).toEqual([
    course,
    { ...course, p_lat: 48.1, p_lon: 11.6 },
  ]);
});
