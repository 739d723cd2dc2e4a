import * as v from 'valibot';
import { isoLocal, todayPlusDays } from '#/data/base/dates.ts';
import { requestAi, requireAiBackend, requireAiFeature } from '#/data/services/aiRequestService.ts';
import { filesToAiUploads } from '#/data/services/aiUploadService.ts';
import { type HomeworkDraft, hasTitle } from '../drafts/homeworkDraft.ts';
import { RecognizedTask } from './recognizedTask.ts';

const Answer = v.object({ tasks: v.pipe(v.array(RecognizedTask), v.nonEmpty()) });

export interface HomeworkRequest {
  /** The names of the pupil's subjects. */
  subjects: string[];
  files: Blob[];
  mode?: 'photo' | 'handwriting';
}

/** The homework on photos, in PDFs or in handwriting. Empty when all titles were blank. */
export async function recognizeHomeworkWithAi(request: HomeworkRequest): Promise<HomeworkDraft[]> {
  const { subjects, files, mode = 'photo' } = request;
  requireAiBackend();
  if (files.length === 0) throw new Error('Bitte mindestens ein Foto oder PDF hinzufügen.');
  await requireAiFeature(
    'homework',
    'Hausaufgabenerfassung per KI ist gerade vorübergehend deaktiviert.',
  );

  const today = isoLocal(todayPlusDays(0));
  const body = { subjects, today, files: await filesToAiUploads(files), mode };
  const options = { failureText: 'KI-Erfassung fehlgeschlagen.', logSource: 'ai-homework' };
  const answer = v.safeParse(Answer, await requestAi('ai-homework', body, options));
  if (!answer.success) throw new Error('Die KI hat keine Hausaufgaben erkannt.');
  return answer.output.tasks
    .filter(hasTitle)
    .map(({ title, subjectName, dueDate }) => ({ title, subjectName, dueDate }));
}
