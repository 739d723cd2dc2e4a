import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { runSql } from '#/testing/signedInPupil.ts';
import { twoFriends } from '#/testing/twoFriends.ts';
import { plannerOf } from '#/testing/wayIn.ts';

/**
 * For one start of the app by a pupil with friends. With 5,000 pupils, one more request per start
 * is thousands a day.
 */
const MOST_REQUESTS = 10;

test('starting an unchanged planner sends few requests and opens one live channel', async () => {
  const { mia } = await twoFriends();
  const { page, userId } = mia;
  // Waits for the timetable and the look, which only the first start publishes.
  await expect
    .poll(() => runSql(page, `select from shared_schedules where user_id = '${userId}'`))
    .toHaveLength(1);
  await expect
    .poll(() =>
      runSql(page, `select from profiles where user_id = '${userId}' and look is not null`),
    )
    .toHaveLength(1);

  // The first start with friends publishes the study time.
  await page.reload();
  await page.waitForResponse('**/learning_presence*');
  await page.waitForLoadState('networkidle');
  await page.waitForFunction(() => localStorage.getItem('pultino:published_study') !== null);

  const requests: string[] = [];
  page.on('request', (request) => {
    const { pathname } = new URL(request.url());
    if (/^\/(rest|auth|functions|storage)\//.test(pathname)) requests.push(pathname);
  });
  const channels = joinedChannels(page);
  await page.reload();
  await plannerOf(page).waitFor();
  await page.waitForResponse('**/learning_presence*');
  await page.waitForLoadState('networkidle');
  expect(requests.length, requests.join('\n')).toBeLessThanOrEqual(MOST_REQUESTS);
  expect(channels).toHaveLength(1);
});

function joinedChannels(page: Page): string[] {
  const topics: string[] = [];
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => {
      const [, , topic, event] = JSON.parse(String(payload));
      if (event === 'phx_join') topics.push(topic);
    }),
  );
  return topics;
}
