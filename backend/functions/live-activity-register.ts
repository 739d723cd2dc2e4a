import * as v from 'valibot';
import { errorAnswer, type FunctionContext } from './context.ts';

const MAX_DAYS = 14;
const MAX_LESSONS = 50;

const Text = v.pipe(v.string(), v.maxLength(1000));
const Time = v.pipe(v.string(), v.isoTimestamp());

const Lesson = v.object({
  lessonId: Text,
  subjectId: Text,
  subjectName: Text,
  subjectShort: Text,
  subjectColorHex: Text,
  room: Text,
  teacher: Text,
  lessonNumber: v.number(),
  startTime: Time,
  endTime: Time,
});

const Day = v.object({
  dayId: v.pipe(v.string(), v.isoDate()),
  activityStartTime: Time,
  activityEndTime: Time,
  lessons: v.pipe(v.array(Lesson), v.maxLength(MAX_LESSONS)),
});

const Registration = v.object({
  deviceId: v.pipe(Text, v.nonEmpty()),
  enabled: v.boolean(),
  environment: v.nullish(Text),
  osMajor: v.nullish(v.pipe(v.number(), v.integer())),
  pushToStartToken: v.nullish(Text),
  days: v.pipe(v.array(Day), v.maxLength(MAX_DAYS)),
  skipDayId: v.nullish(Text),
});

/** Stores an iPhone for the caller, even if it was another user's; `enabled: false` deletes it. */
export async function handle(
  request: Request,
  { userId, admin }: FunctionContext,
): Promise<Response> {
  if (!userId) return errorAnswer(401, 'Nicht angemeldet.');
  const body = v.safeParse(Registration, await request.json().catch(() => null));
  if (!body.success) return errorAnswer(400, 'Ungültige Anfrage.');

  const device = body.output;
  const devices = admin.from('live_activity_devices');
  const { error } = device.enabled
    ? await devices.upsert({
        device_id: device.deviceId,
        user_id: userId,
        environment: device.environment ?? null,
        os_major: device.osMajor ?? null,
        push_to_start_token: device.pushToStartToken ?? null,
        days: device.days,
        skip_day_id: device.skipDayId ?? null,
      })
    : await devices.delete().eq('device_id', device.deviceId);
  if (error) throw error;
  return Response.json({ ok: true });
}
