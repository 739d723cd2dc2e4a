import * as fc from 'fast-check';
import { expect, test } from 'vitest';
import { buildContext, MY_SUBJECTS, maths, NOW } from '#/testing/askingPupil.ts';
import { buildTask } from '#/testing/buildRecords.ts';
import { composeAnswers } from '../composeAnswers.ts';
import { ASSISTANT_INTENTS, type AssistantQuery, EMPTY_QUERY } from '../query.ts';
import { normalizeQuery, normalizeSteps } from './normalizeQuery.ts';
import { settleSteps } from './refineSteps.ts';

test.each<[raw: unknown, fields: Partial<AssistantQuery>]>([
  [null, {}],
  [
    { intent: 'dance', status: 'x', page: '/admin', date: '2026-02-30', limit: '5', color: 'navy' },
    {},
  ],
  [
    { limit: 25.6, shift: -99 },
    { limit: 20, shift: -60 },
  ],
  [{ subjects: ['Mathe', 'Deutsch', 3] }, { subjects: ['Deutsch'] }],
  [{ targets: [' T3', 'T3', 'X1', 'P12', 'T100'] }, { targets: ['T3', 'P12'] }],
  [{ refs: [2, 2, 0, 1.5, 21, 1] }, { refs: [2, 1] }],
  [{ color: 'Grün' }, { color: 'gruen' }],
  [{ color: ' #3B82F6 ' }, { color: '#3b82f6' }],
  [
    { options: [{ label: ' A ', text: 'a' }, { label: 'B' }] },
    { options: [{ label: 'A', text: 'a' }] },
  ],
])('normalizeQuery: %j', (raw, fields) => {
  expect(normalizeQuery(raw, MY_SUBJECTS)).toEqual({ ...EMPTY_QUERY, ...fields });
});

test('the AI may read a message as one step or as a list of steps, of which the first eight are used', () => {
  expect(normalizeSteps({ intent: 'tests', steps: [] }, [])).toMatchObject([{ intent: 'tests' }]);
  expect(normalizeSteps({ steps: Array(10).fill({}) }, [])).toHaveLength(8);
});

test('whatever steps the model returns, the pupil gets an answer with a sentence', () => {
  const task = buildTask({ subjectId: maths.id });
  const context = buildContext({ tasks: [task], entries: new Map([['T1', { task }]]) });
  const value = fc.oneof(
    fc.jsonValue(),
    fc.constantFrom('2026-01-16', 'constructor', 'bunt', ['T1'], [1], ['Mathematik']),
  );
  const step = fc.record({
    ...Object.fromEntries(Object.keys(EMPTY_QUERY).map((field) => [field, value])),
    intent: fc.constantFrom(...ASSISTANT_INTENTS),
  });
  const refinement = {
    ...context,
    message: 'Mach das bis morgen',
    document: '',
    hasFiles: false,
    shownCount: 1,
    now: NOW,
    previous: null,
  };

  fc.assert(
    fc.property(fc.array(step, { maxLength: 3 }), (raw) => {
      const { steps } = settleSteps(normalizeSteps({ steps: raw }, MY_SUBJECTS), refinement);
      expect(composeAnswers(steps, context, NOW).lead).not.toBe('');
    }),
  );
});
