import { now } from '../data/base/clock.ts';

/**
 * Tests start at the moment in `TEST_TIME` ("2027-08-15T23:30"), from which the clock runs on as
 * usual. The backend of a test and its database run in the same process, and so at the same time.
 */
export const clockShiftMs = Date.parse(process.env.TEST_TIME ?? '') - now() || 0;

/** Also runs in the page, where it can use nothing from outside. */
export function shiftClock(ms: number): void {
  const realTime = Date.now;
  Date.now = () => realTime() + ms;
  globalThis.Date = new Proxy(Date, {
    construct: (RealDate, values, target) =>
      Reflect.construct(RealDate, values.length > 0 ? values : [RealDate.now()], target),
  });
}

if (clockShiftMs !== 0) shiftClock(clockShiftMs);
