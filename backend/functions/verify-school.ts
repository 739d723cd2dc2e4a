import * as v from 'valibot';
import { errorAnswer, type FunctionContext } from './context.ts';

const Question = v.object({ schoolId: v.pipe(v.string(), v.uuid()) });

/** Approves the caller's proposed school if `findSchool` finds it; else, an operator decides. */
export async function handle(
  request: Request,
  { userId, admin, findSchool }: FunctionContext,
): Promise<Response> {
  if (!userId) return errorAnswer(401, 'Nicht angemeldet.');
  const body = v.safeParse(Question, await request.json().catch(() => null));
  if (!body.success) return errorAnswer(400, 'Die Anfrage war unvollständig.');

  const { schoolId } = body.output;
  const { data: school } = await admin
    .from('schools')
    .select('name,city,postal_code,approved')
    .eq('id', schoolId)
    .eq('proposed_by', userId)
    .maybeSingle()
    .throwOnError();
  if (!school) return errorAnswer(403, 'Diese Schule hast du nicht vorgeschlagen.');
  if (school.approved) return Response.json({ approved: true });
  const place = await findSchool(school);
  if (!place) return Response.json({ approved: false });

  const { latitude, longitude } = place;
  const approval = { approved: true, latitude, longitude };
  await admin.from('schools').update(approval).eq('id', schoolId).throwOnError();
  return Response.json({ approved: true });
}
