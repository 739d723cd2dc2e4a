import { beforeEach, expect, test } from 'vitest';
import { db } from '#/data/clients/database.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildSubject, buildTask } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { runAssistantAction } from './runAssistantAction.ts';

const readData = useAppStore.getState;
const maths = buildSubject({ schoolYearId: 'year' });

beforeEach(async () => {
  await startWithYear();
  await db.subjects.add(maths);
  await restart();
  useAppStore.setState({ authUser: { id: 'mia' }, publishTask: async () => {} });
});

test.each([true, false])(
  'changed homework stays as its card says, shared or not: %s',
  async (shared) => {
    const task = await readData().addTask(buildTask({ subjectId: maths.id, shared: true }));
    // On the card, after the proposal was made
    await readData().updateTask(task.id, { shared });
    const patch = { title: 'Nr. 3, aber ohne c' };
    const tools = { readData, navigate: () => {} } as never;
    const options = { fill: false, onProgress: () => {} };
    await runAssistantAction({ type: 'edit_task', task, patch }, tools, options);
    expect(readData().tasks).toMatchObject([{ ...patch, shared }]);
  },
);
