import { now } from '#/data/base/clock.ts';
import { isoLocal } from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import { newId } from '#/data/base/newId.ts';
import type { Task } from '#/data/model/records.ts';
import { findSubjectByName, findSubjectInText } from '#/data/subjects/findSubject.ts';
import type { AiCardsMode } from '#/learning/generate/aiCardsService.ts';
import {
  type HomeworkDraft,
  homeworkTask,
  validDayKey,
} from '../../homework/drafts/homeworkDraft.ts';
import { recognizeHomeworkWithAi } from '../../homework/recognition/aiHomeworkService.ts';
import { nextLessonDate } from '../../questions/answers/lessons.ts';
import type { ChatData, ChatRequest } from '../conversation/answerService.ts';
import {
  type ActionResult,
  type ActionTools,
  generateDeck,
  newDeckResult,
  type OnProgress,
  requireAiAccess,
} from '../proposals/actionTools.ts';

const NO_CONSENT = 'Ohne deine Zustimmung zur KI kann ich die Dateien nicht lesen.';

/** It has its id before it is saved, so that a second try knows what is there already. */
export type ReadTask = Omit<Task, 'createdAt'>;

/** What the buttons of an attachment card do. Each fails with a German sentence. */
export function attachmentHandlers(
  tools: ActionTools,
  askAssistant: (request: ChatRequest) => Promise<boolean>,
) {
  const { readData } = tools;
  return {
    async makeCards(
      files: File[],
      mode: AiCardsMode,
      note: string,
      onProgress: OnProgress,
    ): Promise<ActionResult> {
      await requireAiAccess(tools, NO_CONSENT);
      const file = await generateDeck({ mode, text: note, files }, tools, onProgress, (status) =>
        onProgress(status === 'reading' ? 'Lese die Seiten …' : 'Schreibe die Karten …'),
      );
      if (file.cards.length === 0) {
        throw new Error(
          'Darauf habe ich nichts gefunden, woraus Karten werden. Ist das Foto scharf?',
        );
      }
      const { importDeck, subjects } = readData();
      const deck = await importDeck(file, { subjectId: findSubjectInText(note, subjects)?.id });
      const cards = countOf(file.cards.length, 'Karte', 'Karten');
      return newDeckResult(deck.id, tools, `${cards} in „${deck.name}“`);
    },

    async readTasks(files: File[]): Promise<ReadTask[]> {
      await requireAiAccess(tools, NO_CONSENT);
      const subjects = readData().subjects.map(({ name }) => name);
      const drafts = await recognizeHomeworkWithAi({ subjects, files });
      if (drafts.length === 0) {
        throw new Error(
          'Ich habe darauf keine Aufgaben erkannt. Ist das Foto scharf und vollständig?',
        );
      }
      return drafts.map((draft) => taskOfDraft(draft, readData()));
    },

    async follow(files: File[], note: string): Promise<ActionResult> {
      await requireAiAccess(tools, NO_CONSENT);
      if (!(await askAssistant({ text: note, files }))) {
        throw new Error('Ich konnte die Datei gerade nicht lesen. Versuch es gleich noch einmal.');
      }
      return { note: 'Gelesen – das Ergebnis steht darunter' };
    },

    async saveTasks(tasks: ReadTask[]): Promise<ActionResult> {
      for (const task of tasks) {
        const { tasks: stored, addTask } = readData();
        if (!stored.some(({ id }) => id === task.id)) await addTask(task);
      }
      return {
        note: `${countOf(tasks.length, 'Aufgabe', 'Aufgaben')} eingetragen`,
        async undo() {
          for (const { id } of tasks) await readData().deleteTask(id);
        },
      };
    },
  };
}

function taskOfDraft(
  { title, subjectName, dueDate, dueKind }: HomeworkDraft,
  data: ChatData,
): ReadTask {
  const { subjects } = data;
  const subject = findSubjectByName(subjectName, subjects);
  const lessonDay =
    subject &&
    dueKind &&
    nextLessonDate(subject, data, new Date(now()), dueKind === 'nextLesson' ? 1 : 2);
  const day = validDayKey(dueDate) ?? (lessonDay ? isoLocal(new Date(lessonDay)) : '');
  const id = newId();
  return {
    ...homeworkTask({ id, title, subjectId: subject?.id ?? '', dueDate: day }, subjects),
    id,
    shared: subject !== null && !subject.isCustom,
  };
}
