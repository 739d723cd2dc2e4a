import { now } from '#/data/base/clock.ts';
import { countOf } from '#/data/base/german.ts';
import { findSubjectInText } from '#/data/subjects/findSubject.ts';
import type { AiCardsMode } from '#/learning/generate/aiCardsService.ts';
import { hasTitle, homeworkTask } from '../../homework/drafts/homeworkDraft.ts';
import { type HomeworkReviewRow, photoRows } from '../../homework/photo/photoRows.ts';
import { recognizeHomeworkWithAi } from '../../homework/recognition/aiHomeworkService.ts';
import type { ChatRequest } from '../conversation/answerService.ts';
import {
  type ActionResult,
  type ActionTools,
  generateDeck,
  newDeckResult,
  type OnProgress,
  requireAiAccess,
} from '../proposals/actionTools.ts';

const NO_CONSENT = 'Ohne deine Zustimmung zur KI kann ich die Dateien nicht lesen.';

/** What the buttons of an attachment card do. */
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
      const { deck: file, isComplete } = await generateDeck(
        { mode, text: note, files },
        tools,
        onProgress,
        (status) =>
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
      return newDeckResult(deck.id, tools, `${cards} in „${deck.name}“`, isComplete);
    },

    async readTasks(files: File[]): Promise<HomeworkReviewRow[]> {
      await requireAiAccess(tools, NO_CONSENT);
      const subjects = readData().subjects.map(({ name }) => name);
      const drafts = await recognizeHomeworkWithAi({ subjects, files });
      if (drafts.length === 0) {
        throw new Error(
          'Ich habe darauf keine Aufgaben erkannt. Ist das Foto scharf und vollständig?',
        );
      }
      return photoRows(drafts, { ...readData(), now: new Date(now()) });
    },

    async follow(files: File[], note: string): Promise<ActionResult> {
      await requireAiAccess(tools, NO_CONSENT);
      if (!(await askAssistant({ text: note, files }))) {
        throw new Error('Ich konnte die Datei gerade nicht lesen. Versuch es gleich noch einmal.');
      }
      return { note: 'Gelesen – das Ergebnis steht darunter' };
    },

    /**
     * The tasks get the ids of their rows, so that a second try skips the tasks that are stored.
     */
    async saveTasks(rows: HomeworkReviewRow[]): Promise<ActionResult> {
      const titled = rows.filter(hasTitle);
      for (const row of titled) {
        const { tasks, subjects, addTask } = readData();
        if (tasks.some(({ id }) => id === row.id)) continue;
        await addTask({ ...homeworkTask(row, subjects), id: row.id });
      }
      return {
        note: `${countOf(titled.length, 'Aufgabe', 'Aufgaben')} eingetragen`,
        async undo() {
          for (const { id } of titled) await readData().deleteTask(id);
        },
      };
    },
  };
}
