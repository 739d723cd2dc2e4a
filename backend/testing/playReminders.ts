import { createClient } from '@supabase/supabase-js';
import { setClock } from '../../src/data/base/clock.ts';
import { MINUTE_MS } from '../../src/data/base/dates.ts';
import type { FunctionContext, PushMessage } from '../functions/context.ts';
import { handle } from '../functions/send-reminders.ts';
import { SERVICE_KEY } from '../local/tokens.ts';

const CLOCK = new Intl.DateTimeFormat('sv-SE', {
  timeZone: 'Europe/Berlin',
  dateStyle: 'short',
  timeStyle: 'short',
});

/** Runs `send-reminders` as the scheduler would between two times, and returns the messages. */
export async function playReminders(
  url: string,
  from: number,
  to: number,
  send: (message: PushMessage) => Promise<void> = async () => {},
): Promise<string[]> {
  const messages: string[] = [];
  const admin = createClient(url, SERVICE_KEY);
  const context = {
    isService: true,
    admin,
    holidayServiceUrl: 'http://127.0.0.1:1',
    async send(message: PushMessage) {
      const { title, body } = message.payload;
      await send(message);
      messages.push(`${CLOCK.format(time).slice(5)} ${title}: ${body}`);
    },
  } as FunctionContext;

  let time = from;
  while (time <= to) {
    setClock(time);
    await handle(new Request('http://server'), context);
    const { data: next } = await admin
      .from('reminder_plans')
      .select('next_at')
      .neq('next_at', 'infinity')
      .order('next_at')
      .limit(1)
      .maybeSingle()
      .throwOnError();
    // The scheduler checks every minute, and calls the function only when a reminder is due.
    const minute = Math.ceil(Date.parse(next?.next_at ?? '9999-01-01') / MINUTE_MS) * MINUTE_MS;
    time = Math.max(minute, time + MINUTE_MS);
  }
  setClock(null);
  return messages;
}
