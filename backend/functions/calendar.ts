import ical from 'ical-generator';
import { readExamEvents } from './calendar/examEvents.ts';
import { readLessonEvents } from './calendar/lessonEvents.ts';
import type { FunctionContext } from './context.ts';
import { SCHOOL_ZONE } from './schoolTime.ts';

const FEED_PATH = /\/([\w-]{32})\.ics$/;
const REFRESH_SECONDS = 3600;

const ZONE_RULES = `BEGIN:VTIMEZONE
TZID:${SCHOOL_ZONE}
BEGIN:DAYLIGHT
TZOFFSETFROM:+0100
TZOFFSETTO:+0200
TZNAME:CEST
DTSTART:19810329T020000
RRULE:FREQ=YEARLY;BYMONTH=3;BYDAY=-1SU
END:DAYLIGHT
BEGIN:STANDARD
TZOFFSETFROM:+0200
TZOFFSETTO:+0100
TZNAME:CET
DTSTART:19961027T030000
RRULE:FREQ=YEARLY;BYMONTH=10;BYDAY=-1SU
END:STANDARD
END:VTIMEZONE`;

/** `GET /calendar/<token>.ics?name=…`: the timetable or the tests of whoever owns the token. */
export async function handle(request: Request, context: FunctionContext): Promise<Response> {
  const url = new URL(request.url);
  const { data: feed } = await context.admin
    .from('calendar_tokens')
    .update({ last_accessed_at: new Date().toISOString() })
    .eq('token', FEED_PATH.exec(url.pathname)?.[1] ?? '')
    .select('user_id,kind')
    .maybeSingle()
    .throwOnError();
  if (!feed) return new Response('Diesen Kalender gibt es nicht.', { status: 404 });

  const readEvents = feed.kind === 'exams' ? readExamEvents : readLessonEvents;
  const calendar = ical({
    // The library does not escape the name.
    name: url.searchParams.get('name')?.replace(/[\p{Cc}\\;,]/gu, ' ') || 'pultino',
    prodId: { company: 'pultino', product: 'calendar', language: 'DE' },
    timezone: { name: null, generator: () => ZONE_RULES },
    ttl: REFRESH_SECONDS,
    x: { 'X-WR-TIMEZONE': SCHOOL_ZONE },
    events: await readEvents(context, feed.user_id),
  });
  return new Response(`${calendar}\r\n`, {
    headers: { 'content-type': 'text/calendar; charset=utf-8', 'cache-control': 'no-store' },
  });
}
