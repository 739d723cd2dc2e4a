import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { buildFlashcard } from '#/testing/buildRecords.ts';
import {
  startTestBackend,
  type TestBackend,
} from '../../../../backend/testing/startTestBackend.ts';
import { fetchSpokenAudio } from '../speech/spokenAudioService.ts';
import { gradeAnswersWithAi } from './aiGradeService.ts';
import { generateAiTest } from './aiTestService.ts';
import { aiGradeItems, aiTest, drawTest } from './testItems.ts';

const account = vi.hoisted(() => ({ url: '', client: null as unknown }));

vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original()),
  get BACKEND_URL() {
    return account.url;
  },
  isBackendConfigured: true,
  mayHaveSession: () => true,
  openBackend: async () => account.client,
}));
vi.mock('#/data/services/featureFlagService.ts', () => ({
  fetchFeatureFlags: async () => ({ ai: { test: true, grade: true } }),
}));

const cards = Array.from({ length: 45 }, (_, index) => buildFlashcard({ back: `Wort ${index}` }));

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  account.url = backend.url;
  account.client = (await backend.signUp('ada@example.de', '2000-01-01')).client;
});
afterAll(() => backend.close());

test('the backend writes a test about the first 30 of 45 cards', async () => {
  const questions = await generateAiTest({ cards, direction: 'mixed', frontLabel: ' ' });
  expect(aiTest(questions, cards).cards).toEqual(cards.slice(0, 30));
});

test('the backend comments on the first 40 of 45 unanswered questions', async () => {
  const practice = drawTest(cards, cards, 0, { direction: 'front-back', salt: '' });
  const outcomes = cards.map(() => 'wrong' as const);
  const { perQuestion } = await gradeAnswersWithAi(aiGradeItems(practice, new Map(), outcomes));
  expect([...perQuestion.values()].map(({ verdict }) => verdict)).toEqual(outcomes.slice(0, 40));
});

test('the backend returns the sound of a spoken word', async () => {
  expect((await fetchSpokenAudio('house', 'en-GB'))?.type).toBe('audio/mpeg');
});
