/*
 * Plays whole study sessions through the rendered page, by taps, keys and typed answers, and
 * checks what the pupil sees and which changes reach the Leitner boxes. Chance, the AI and the
 * consent are replaced, so that the order of cards and options is fixed. Most of the tests mount
 * the session by one helper, which records reviews and restored boxes in a single list. Time
 * stands still until a test advances it; tests that wait for a confirmation switch to real timers
 * first.
 */
import { act, fireEvent, render, screen, within } from '@testing-library/react';
import type { FC, PropsWithChildren } from 'react';
import { MemoryRouter, useLocation, useNavigate } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Flashcard } from '#/data/model/records.ts';
import { requestAi } from '#/data/services/aiRequestService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { runBackHandlers } from '#/shell/layers/backHandler.ts';
import { buildFlashcard } from '#/testing/buildRecords.ts';
import { answerQuestion } from '#/testing/questions.ts';
import { DEFAULT_STUDY_OPTIONS, type StudyModeId } from '../options/studyOptions.ts';
import { StudySession } from './StudySession.tsx';
import { StudySessionHost } from './StudySessionHost.tsx';
import { endStudy, startStudy } from './useStudy.ts';

vi.mock('../card/chance.ts', async (original) => ({
  ...(await original()),
  // Without shuffling, cards come in the order given and the right option comes first, so in the
  // choice questions "a" is right and "b" is wrong.
  shuffleList: (items: unknown[]) => [...items],
  // A limit of 0 means no limit: it becomes undefined, and slice then returns the whole list.
  drawSample: (items: unknown[], limit: number) => items.slice(0, limit || undefined),
}));
// The two checks pass without doing anything. A test that needs the AI must queue its replies on
// requestAi before the tap that sends the request.
vi.mock('#/data/services/aiRequestService.ts', () => ({
  requireAiBackend() {},
  requireAiFeature() {},
  requestAi: vi.fn(),
}));
vi.mock('#/data/hooks/useFeatureFlags.ts', () => ({
  useAiFeatures: () => ({ test: true, grade: true }),
}));
vi.mock('#/shell/consent/useAiConsent.tsx', () => ({
  useAiConsent: () => ({
    // Consent is given at once, and the action has finished before the promise resolves.
    async checkConsent(action?: () => unknown) {
      await action?.();
      return true;
    },
  }),
}));

/**
 * The box and the wrong count differ from 1 and 0, so that a restored card can be told from a
 * fresh one.
 */
const house = buildFlashcard({
  id: 'house',
  front: 'house [haʊs]',
  back: 'Haus',
  box: 3,
  wrongCount: 2,
});
const tree = buildFlashcard({ id: 'tree', front: 'tree', back: 'Baum' });
const dog = buildFlashcard({ id: 'dog', front: 'dog', back: 'der Hund' });

beforeEach(() => {
  vi.useFakeTimers();
  Element.prototype.animate = vi.fn();
  Element.prototype.scrollTo = vi.fn();
  // The picker remembers the mode and the meteor game its record, so leftovers would change the
  // next test.
  localStorage.clear();
});
afterEach(() => vi.useRealTimers());

/** Without `mode`, the mode picker opens. `stored` lists what changes the Leitner boxes. */
function study(cards: Flashcard[], mode?: StudyModeId, wrapper: FC = MemoryRouter) {
  // Reviews and restored boxes share one list, so a test also checks their order, such as "house
  // wrong" before "house box 4, 2 wrong".
  const stored: string[] = [];
  const closed = vi.fn();
  const { unmount } = render(
    <StudySession
      deckName="Unit 5"
      cards={cards}
      start={mode && { mode, options: DEFAULT_STUDY_OPTIONS }}
      onReview={(id, outcome) => stored.push(`${id} ${outcome}`)}
      restoreCard={(id, { box, wrongCount }) =>
        stored.push(`${id} box ${box}, ${wrongCount} wrong`)
      }
      onClose={closed}
    />,
    { wrapper },
  );
  return { stored, closed, unmount };
}

/** Shows the path of the page; a tap goes back. */
function PageBelow() {
  const navigate = useNavigate();
  return (
    <button type="button" onClick={() => navigate(-1)}>
      {useLocation().pathname}
    </button>
  );
}

/**
 * A string must match the whole name of a button, a pattern just a part. Each name is looked up
 * after the tap before it, so one call can walk through several screens. If several buttons match,
 * the first is tapped; if none does, the test fails.
 */
function tap(...names: (string | RegExp)[]) {
  for (const name of names) fireEvent.click(screen.getAllByRole('button', { name })[0]);
}

/**
 * The key goes to the body rather than to the focused element, so it reaches listeners on the
 * document or window, not those on a button.
 */
function press(...keys: string[]) {
  for (const key of keys) fireEvent.keyDown(document.body, { key });
}

/**
 * Works while exactly one text field is shown; with none or several, the query throws.
 */
function answer(text: string) {
  const field = screen.getByRole('textbox');
  fireEvent.change(field, { target: { value: text } });
  fireEvent.submit(field);
}

/**
 * Also lets pending promises settle, so wait(0) is enough for a mocked reply. It needs the fake
 * timers.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const focused = () => document.activeElement?.textContent;
/**
 * Throws once the dialog is gone. The texts of neighbouring elements join without a space, hence
 * expectations such as "1 gewusst0 fast".
 */
const shown = () => screen.getByRole('dialog', { name: 'Unit 5' }).textContent;

test('flip: a card comes back after "Nochmal", and only its first rating is stored', () => {
  const { stored } = study([house, tree], 'flip');
  press('3');
  expect(stored, 'before the card is turned').toEqual([]);

  // The house is rated wrong and the tree partly known, then the house returns as the third of
  // three. Its later "Gewusst" adds nothing to the stored list.
  press(' ', '1', ' ', '2');
  expect(shown()).toContain('3/3');
  tap('Drehen', 'Gewusst');
  expect(stored).toEqual(['house wrong', 'tree partial']);
  expect(shown()).toContain('Geschafft!');
});

test('flip: the focus is on the side in sight, so that screen readers read it', () => {
  study([house, tree], 'flip');
  // The list starts with the focus on opening, before any tap. The phonetic part of "house [haʊs]"
  // is not in the focused text.
  const heard = [focused()];
  for (const name of ['Drehen', 'Gewusst', 'Drehen']) {
    tap(name);
    heard.push(focused());
  }
  expect(heard).toEqual(['house', 'Haus', 'tree', 'Baum']);
});

test('flip: "Zurück" restores the box only if the rating that it takes back was stored', () => {
  const { stored } = study([house], 'flip');
  // The second "Nochmal" was never stored, as the house already had a rating. Taking it back
  // therefore leaves the list alone.
  tap('Drehen', 'Nochmal', 'Drehen', 'Nochmal', 'Zurück');
  expect(stored).toEqual(['house wrong']);
  // This takes back the first rating, the one that was stored, so the old box and wrong count
  // return.
  tap('Zurück');
  expect(shown()).toContain('1/1');

  // "Gewusst" is stored, as the rating before it was taken back. The rating in the second run is
  // not, so the last "Zurück" restores nothing.
  tap('Drehen', 'Gewusst', 'Nochmal lernen', 'Drehen', 'Nochmal', 'Zurück');
  expect(stored).toEqual(['house wrong', 'house box 3, 2 wrong', 'house correct']);
  tap('Drehen', 'Gewusst');
  expect(shown(), 'without the rating that was taken back').toContain(
    '1 gewusst0 fast0 noch nicht',
  );
});

test('choice: a second pick is ignored, and the next card follows by itself only after a right answer', async () => {
  const { stored } = study([house, tree], 'choice');
  expect(focused()).toBe('house');
  // "b" is the wrong option. The right one, "a", comes too late to count.
  press('b', 'a');
  await wait(10_000);
  expect(screen.getByRole('status').textContent).toBe('Nicht ganz. Richtig ist: Haus');
  expect(shown()).toMatch(/1\/2.*0 richtig · 1 falsch/);
  expect(focused()).toContain('Weiter');

  tap('Weiter');
  expect(focused()).toBe('tree');
  tap(/Baum/);
  // The next card follows after 1100 ms: at 1099 the verdict still stands, and one more
  // millisecond ends the run.
  await wait(1099);
  expect(screen.getByRole('status').textContent).toBe('Richtig!');
  await wait(1);
  expect(stored).toEqual(['house wrong', 'tree correct']);
  expect(shown()).toContain('Geschafft!');
});

test('choice: "Ich hatte doch recht" moves the card up from its old box, and the next card follows', async () => {
  const { stored } = study([house, tree], 'choice');
  press('b');
  tap(/Ich hatte doch recht/);
  expect(shown()).toContain('1 richtig · 0 falsch');
  await wait(1100);
  expect(focused()).toBe('tree');
  // The box goes from 3 to 4, counted from before the mistake, and the wrong count stays at 2.
  expect(stored).toEqual(['house wrong', 'house box 4, 2 wrong']);
});

test('write: "Ich hatte doch recht" moves the card up from its old box; an answer without its article is partly right', async () => {
  const { stored } = study([house, dog], 'write');
  answer('Gebäude');
  tap(/Ich hatte doch recht/);
  // The focus moves with a short delay, so it cannot be checked at once.
  await wait(50);
  expect(document.activeElement?.textContent).toContain('Weiter');

  tap('Weiter');
  answer('Hund');
  expect(shown()).toMatch(/Artikel fehlt: „der“.*1 gewusst · 1 fast · 0 daneben/);
  expect(stored).toEqual(['house wrong', 'house box 4, 2 wrong', 'dog partial']);
});

test('write: a pupil for whom a part of the answer is enough can count it as known, but not a typo', () => {
  const colours = buildFlashcard({ id: 'colours', front: 'Ampelfarben', back: 'Rot, Grün' });
  const { stored } = study([colours, tree], 'write');
  answer('Rot');
  expect(shown()).toContain('Das ist ein Teil der Antwort');
  tap(/Ich hatte doch recht/, 'Weiter');
  answer('Baun');
  expect(screen.queryByText(/Ich hatte doch recht/)).toBeNull();
  // The first card rises from box 1 to 2 once the pupil insists. The typo "Baun" stays partly
  // right, with no button to change that.
  expect(stored).toEqual(['colours partial', 'colours box 2, 0 wrong', 'tree partial']);
});

test('"Ich hatte doch recht" leaves the box that an earlier answer of the session has stored', async () => {
  const { stored, unmount } = study([house], 'write');
  answer('Gebäude');
  tap('Weiter', 'Nochmal lernen');
  answer('Gebäude');
  // The first run of this session has already stored an answer for the house, so the correction
  // changes the count on the end screen but not the box.
  tap(/Ich hatte doch recht/, 'Weiter');
  expect(shown()).toContain('1 gewusst0 fast0 noch nicht');
  expect(stored).toEqual(['house wrong']);
  // Two open dialogs of the same name would make the lookup in shown() fail.
  unmount();

  const learning = study([house, tree], 'learn');
  press('b');
  tap('Weiter');
  // The tree and then the house are answered rightly by choice, after which both are asked again
  // in writing.
  for (const key of ['a', 'a']) {
    press(key);
    await wait(1050);
  }
  answer('Baum');
  tap('Weiter');
  answer('Gebäude');
  tap(/Ich hatte doch recht/);
  expect(learning.stored).toEqual(['house wrong', 'tree correct']);
});

test('write: a double tap on "Weiter" does not press the buttons of the next card, which appear in its place', async () => {
  const { stored } = study([house, tree], 'write');
  answer('Haus');
  // The last two names stand for the second tap of a double tap, which lands on whatever button
  // has taken the place of "Weiter".
  tap('Weiter', 'Weiß ich nicht', 'Prüfen');
  expect(stored).toEqual(['house correct']);

  await wait(1000);
  tap('Weiß ich nicht');
  expect(stored).toEqual(['house correct', 'tree wrong']);
});

test('learn: five cards at a time take turns until they are mastered, and a wrong answer starts a card again', async () => {
  const cards = [...'abcdef'].map((id) => buildFlashcard({ id, front: id, back: id }));
  const { stored } = study(cards, 'learn');
  const asked: string[] = [];
  // The limit of 20 questions ends the loop if the session never reaches its end screen.
  while (!shown().includes('Geschafft!') && asked.length < 20) {
    const prompt = document.querySelector('.card-face-text')?.textContent ?? '';
    const isTyping = screen.queryByRole('textbox') !== null;
    // Capitals mark the questions that were answered by typing.
    asked.push(isTyping ? prompt.toUpperCase() : prompt);
    if (isTyping) {
      // The seventh question is the typed one for card b, which is answered wrongly on purpose.
      answer(asked.length === 7 ? 'daneben' : prompt);
      tap('Weiter');
    } else {
      press('a');
      await wait(1050);
    }
  }
  // Five cards go through choice and then typing. After its mistake b starts again with choice,
  // and f gets its turn after that.
  expect(asked.join('')).toBe('abcdeABCDEbBfF');
  // The first answer to b, by choice, was right, so its later typing mistake does not reach the
  // boxes.
  expect(stored).toEqual(cards.map(({ id }) => `${id} correct`));
});

test('match: both cards of a wrong pair are stored as partly known, and taps are ignored while it flashes red', async () => {
  const { stored } = study([house, tree, dog], 'match');
  // Picking "house" replaces "dog", so the wrong pair is house and Baum. The tap on "Haus" falls
  // into the red flash and is ignored.
  tap('dog', 'house', 'Baum', 'Haus');
  expect(stored).toEqual([]);
  expect(screen.getByRole('status').textContent).toContain('„house“ und „Baum“ gehören nicht');
  await wait(550);
  tap('house', 'Haus');
  expect(focused()).toBe('tree');
  tap('Baum', 'tree');
  // Digits pick from one column and letters from the other. The dog stays fully right, since its
  // first pick never became part of a pair.
  press('3', 'c');
  await wait(450);
  expect(stored).toEqual(['house partial', 'tree partial', 'dog correct']);
  expect(shown()).toContain('Geschafft!');
});

test.each(['front', 'back'])('match: cards with the same %s can be paired either way', (side) => {
  const { stored } = study(
    [house, tree].map((card) => ({ ...card, [side]: 'gehen' })),
    'match',
  );
  // Crosswise on purpose: the first question with the second answer, then the reverse.
  press('1', 'b', '2', 'a');
  expect(stored.toSorted()).toEqual(['house correct', 'tree correct']);
});

test('match: an answer that shares a meaning with the right one is right, and stays in its place', () => {
  const get = buildFlashcard({ id: 'get', front: 'to get', back: 'bekommen' });
  const receive = buildFlashcard({
    id: 'receive',
    front: 'to receive',
    back: 'bekommen, erhalten',
  });
  const { stored } = study([get, receive, tree], 'match');
  // "to get" takes the answer of the other card, as both contain "bekommen". That button is then
  // used up, and the plain "bekommen" must still fit "to receive".
  tap('to get', 'bekommen, erhalten', 'to receive');
  expect(screen.getByText('bekommen, erhalten').closest('button')?.disabled).toBe(true);
  tap('bekommen');
  expect(stored).toEqual(['get correct', 'receive correct']);
});

test('gravity: higher levels give more points and faster cards, a miss pauses the game, and the third ends it', async () => {
  // A stored record that is not a number must not keep 70 points from being a new record.
  localStorage.setItem('merkheft-meteor-highscore', 'viel');
  const { stored } = study([house], 'gravity');
  for (let hit = 0; hit < 6; hit++) answer('Haus');
  // An empty answer is no miss; otherwise a second Enter after a hit would cost a life.
  answer(' ');
  expect(shown(), 'after a second Enter').toContain('70 PktLevel 2');

  // At level 2 the card lands after 7400 ms. The answer typed after that scores nothing, so the
  // points stay at 70.
  await wait(7399);
  expect(shown()).not.toContain('Richtige Antwort');
  await wait(1);
  answer('Haus');
  expect(shown()).toMatch(/70 Pkt.*Richtige AntwortHaus/);

  for (const text of ['Baum', 'Hund']) {
    // Longer than a card needs to fall: nothing more may be lost while the game is paused.
    await wait(10_000);
    tap('Weiter');
    answer(text);
  }
  await wait(1200);
  tap('Weiter');
  expect(shown()).toMatch(/Game Over.*Rekord: 70Neuer Rekord!/);
  expect(localStorage.getItem('merkheft-meteor-highscore')).toBe('70');
  expect(stored).toEqual(['house correct']);
});

test('gravity: no card lands after the session has closed', async () => {
  const { stored, unmount } = study([house], 'gravity');
  unmount();
  await wait(10_000);
  expect(stored).toEqual([]);
});

test('test: handing in with open questions asks first, and their cards stay in their boxes', async () => {
  vi.useRealTimers();
  const { stored } = study([house, tree, dog], 'test');
  tap(/Haus/);
  answer('Baun');
  tap('Abgeben & auswerten');
  expect(await answerQuestion('Weiter bearbeiten')).toContain('1 Aufgabe ist noch offen');
  expect(stored).toEqual([]);

  tap('Abgeben & auswerten');
  await answerQuestion('Abgeben');
  // The dog was left open, so nothing is stored for it. The typo counts as a point, which makes 2
  // of 3, or 67%.
  expect(stored).toEqual(['house correct', 'tree partial']);
  expect(shown()).toContain('2 / 367% richtig · Note 3+');
  tap('Fertig');
  expect(shown()).toContain('Geschafft!');
});

test('test: answers that the AI or the pupil accepts count in the score and move their cards up', async () => {
  vi.useRealTimers();
  const cards = [...'abcdefgh'].map((id) => buildFlashcard({ id, front: id, back: id, box: 3 }));
  const { stored } = study(cards, 'test');
  // The three text fields belong to cards b, e and h; the other five questions are left open.
  const typed = screen.getAllByRole('textbox');
  for (const [index, text] of ['Synonym', 'halb', 'recht'].entries()) {
    fireEvent.change(typed[index], { target: { value: text } });
  }
  tap('Abgeben & auswerten');
  await answerQuestion('Abgeben');
  expect(shown()).toContain('0 / 8');

  const verdicts = [
    'correct',
    'correct',
    'correct',
    'correct',
    'partial',
    'correct',
    'wrong',
    'wrong',
  ];
  vi.mocked(requestAi).mockResolvedValueOnce({
    perQuestion: verdicts.map((verdict, index) => ({ index, verdict })),
  });
  tap('Mit KI auswerten lassen');
  // The AI also calls four open questions correct, but these earn nothing. Just b, correct, and e,
  // partly right, add to the score.
  await vi.waitFor(() => expect(shown()).toContain('2 / 8'));
  tap(/Ich hatte doch recht/);
  expect(shown()).toContain('3 / 8');
  // The first three entries come from handing in. Then b and h rise to box 4, h by the word of the
  // pupil, while the partly right e keeps box 3.
  expect(stored.slice(3)).toEqual(['b box 4, 0 wrong', 'e box 3, 0 wrong', 'h box 4, 0 wrong']);
});

test('the end screen counts the first answers of the run, and says when the cards are due again', () => {
  vi.setSystemTime(new Date(2026, 9, 5, 17, 14, 30));
  study([house, tree], 'flip');
  press(' ', '3', ' ', '1', ' ', '3');
  // The tree counts as wrong, although it was known when it came back in the same run.
  expect(shown()).toContain('1 gewusst0 fast1 noch nicht');
  // The clock stands at 17:14:30, so the time is rounded up to the full minute. The house rises
  // from box 3 to 4 and rests for 7 days.
  expect(shown()).toContain('Wieder dran: 1 Karte sofort · 1 in 7 Tagen ab 17:15 Uhr');

  tap('Nochmal lernen');
  press(' ', '3', ' ', '3');
  expect(shown()).toContain('2 gewusst0 fast0 noch nicht');
  // The second run counts anew, but the due times stay, because the boxes took their answers in
  // the first run.
  expect(shown()).toContain('Wieder dran: 1 Karte sofort · 1 in 7 Tagen ab 17:15 Uhr');
});

test('the end screen names the days on which cards return that were repeated early', () => {
  vi.setSystemTime(new Date(2026, 9, 5, 17, 14, 30));
  const cards = [1, 2, 2, 3, 4, 5, 6].map((day, index) => {
    // Box 4 rests for 7 days, so a card reviewed 7 - day days ago is due in that many days: for
    // day 1, reviewed six days ago, it is tomorrow.
    const reviewedAt = new Date(2026, 9, 5 - 7 + day, 17).getTime();
    return buildFlashcard({ id: `${index}`, front: `${index}`, box: 4, reviewedAt });
  });
  study(cards, 'flip');
  press(...cards.flatMap(() => [' ', '3']));
  // A right answer before the due time does not move it. Four days are named, and the cards of
  // days 5 and 6 merge into "2 später".
  expect(shown()).toContain(
    'Wieder dran: 1 Karte morgen ab 17:00 Uhr · 2 in 2 Tagen ab 17:00 Uhr · ' +
      '1 in 3 Tagen ab 17:00 Uhr · 1 in 4 Tagen ab 17:00 Uhr · 2 später',
  );
});

test('the end screen does not praise a run without a right answer', async () => {
  study([house, tree], 'choice');
  for (const _card of [house, tree]) {
    press('b');
    tap('Weiter');
  }
  expect(shown()).toContain('Dranbleiben lohnt sich');
});

test.each<[way: string, leave: () => void]>([
  ['"Beenden"', () => tap('Beenden')],
  ['the close button', () => tap('Schließen')],
  ['Escape', () => press('Escape')],
  ['Back', () => act(() => void runBackHandlers())],
])('test: %s asks before answers are lost', async (_way, leave) => {
  vi.useRealTimers();
  const { closed } = study([house, tree], 'test');
  answer('Baum');
  leave();
  expect(await answerQuestion('Weiter bearbeiten')).toContain('Deine Antworten gehen verloren.');
  expect(closed).not.toHaveBeenCalled();

  // With its only answer emptied, the test has nothing to lose. Closing then asks nothing and
  // happens within the same call, so no waiting is needed.
  answer('');
  leave();
  expect(closed).toHaveBeenCalled();
});

test('the answer of another card with the same question is right, too; wrong options come from the whole deck', async () => {
  // "to go" and "to walk" share the question "gehen"; "to sleep" has another one and can serve as
  // a wrong option.
  const [toGo, ...resting] = ['to go', 'to walk', 'to sleep'].map((back) =>
    buildFlashcard({ id: back, back, front: back === 'to sleep' ? 'schlafen' : 'gehen' }),
  );
  const otherDeck = buildFlashcard({ deckId: 'french', front: 'gehen', back: 'aller' });
  const reviewCards = vi.fn(async () => {});
  const names = { name: 'Unit 5', backLabel: 'Englisch' };
  const decks = [{ id: toGo.deckId, ...names, color: '', createdAt: 0 }];
  useAppStore.setState({ decks, flashcards: [toGo, ...resting, otherDeck], reviewCards });
  render(<StudySessionHost />, { wrapper: MemoryRouter });
  const open = async (mode: StudyModeId) => {
    const start = { mode, options: DEFAULT_STUDY_OPTIONS };
    // The session asks one card, so the other answers must come from the deck in the store.
    act(() => startStudy({ deckName: 'Unit 5', cards: [toGo], start }));
    await vi.waitFor(() => screen.getByRole('dialog', { name: 'Unit 5' }));
  };

  await open('write');
  answer('to walk');
  await wait(0);
  expect(reviewCards).toHaveBeenCalledWith(new Map([['to go', 'correct']]));

  // A session keeps the cards and the mode it started with, so the first must end before another
  // mode can open.
  act(endStudy);
  await open('choice');
  expect(screen.getByText('to sleep').lang).toBe('en-GB');
  // "to walk" would be right as well, so it may not be offered as wrong, and "aller" belongs to
  // another deck.
  expect(shown()).not.toMatch(/to walk|aller/);
});

test('a link to the settings closes the session, which would cover them', async () => {
  const { closed } = study([house]);
  tap('KI-Kontingent');
  const link = await vi.waitFor(() => screen.getByRole('link'));
  expect(closed).not.toHaveBeenCalled();
  fireEvent.click(link);
  expect(closed).toHaveBeenCalledOnce();
});

test('a pupil who stays in a test can follow the link to the settings later', async () => {
  vi.useRealTimers();
  const { closed } = study([house, tree], 'test');
  answer('Baum');
  // The first time the pupil stays and the session goes on; the second time it closes, and just
  // once.
  for (const choice of ['Weiter bearbeiten', 'Beenden']) {
    expect(closed).not.toHaveBeenCalled();
    tap('KI-Kontingent');
    fireEvent.click(await screen.findByRole('link'));
    await answerQuestion(choice);
  }
  expect(closed).toHaveBeenCalledOnce();
});

test('a pupil who stays in a test returns to the page where it began, after a link and after Back', async () => {
  vi.useRealTimers();
  study([house, tree], 'test', ({ children }: PropsWithChildren) => (
    <MemoryRouter initialEntries={['/lernen', '/karteikarten', '/karteikarten/unit-5']}>
      <PageBelow />
      {children}
    </MemoryRouter>
  ));
  // The unsaved answer is what makes leaving ask first. The link adds a page, so staying goes one
  // step back; the tap on the page below goes back, so staying goes one step forward.
  answer('Baum');
  tap('KI-Kontingent');
  fireEvent.click(await screen.findByRole('link'));
  await answerQuestion('Weiter bearbeiten');
  fireEvent.click(await screen.findByText('/karteikarten/unit-5'));
  await answerQuestion('Weiter bearbeiten');
  await screen.findByText('/karteikarten/unit-5');
});

test('the tolerance chosen for writing also applies to a test, and the picker remembers the mode', async () => {
  vi.useRealTimers();
  const cards = [house, tree, ...[...'abcd'].map((back) => buildFlashcard({ back }))];
  const { stored, unmount } = study(cards);
  tap(/^Schreiben/, 'Genau', /^Prüfung/, '5', 'Prüfung starten 5 Karten');
  expect(document.activeElement, 'the focus, from which Tab goes on').not.toBe(document.body);
  // The first text field belongs to the tree. With "Genau", chosen under writing, the small
  // initial of "baum" makes the answer wrong.
  fireEvent.change(screen.getAllByRole('textbox')[0], { target: { value: 'baum' } });
  tap('Abgeben & auswerten');
  expect(await answerQuestion('Abgeben')).toContain('4 Aufgaben sind noch offen');
  expect(stored).toEqual(['tree wrong']);

  unmount();
  study(cards);
  // The picker opens with the test again, but with all 6 cards: the limit of 5 is not kept.
  expect(shown()).toContain('Prüfung starten 6 Karten');
});

test('a test that the AI could not write can be requested again; what the AI notes on the answers is shown under the questions', async () => {
  const question = { cardIndex: 1, kind: 'write', prompt: 'Was hat Blätter?', answer: 'Baum' };
  // Three replies are queued in order. The first names card 2, though two cards have just the
  // indexes 0 and 1, so it is refused; the second gives the questions, the third the verdicts.
  vi.mocked(requestAi)
    .mockResolvedValueOnce({ questions: [{ ...question, cardIndex: 2 }] })
    .mockResolvedValueOnce({
      questions: [question, { ...question, kind: 'tf', shown: 'Haus', truth: false }],
    })
    .mockResolvedValueOnce({
      perQuestion: [null, { index: 1, verdict: 'wrong', note: ' Schau genau. ' }],
    });
  const { stored } = study([house, tree]);
  tap(/^Prüfung/);
  // The first round ends with the error in the picker, from where the second asks again and gets
  // the test.
  for (const sentence of ['Die KI-Antwort war unbrauchbar.', 'Was hat Blätter?']) {
    tap('Fragen von der KI', /starten/);
    expect(shown()).toContain('Die KI erstellt deine Prüfung …');
    await wait(0);
    expect(shown()).toContain(sentence);
  }

  answer('Baum');
  tap('Stimmt', 'Abgeben & auswerten', 'Mit KI auswerten lassen');
  await wait(0);
  // Both questions are about the tree. The first is right and is stored; the wrong "Stimmt" on the
  // second does not change the box any more.
  expect(stored).toEqual(['tree correct']);
  // The empty first verdict is skipped, and index 1 belongs to the second question. The note
  // appears without its outer spaces.
  within(screen.getByRole('group', { name: 'Aufgabe 2' })).getByText('Schau genau.');
  expect(
    vi
      .mocked(requestAi)
      .mock.calls.slice(1)
      .map(([, body]) => body),
  ).toMatchObject([
    { cards: [{ front: 'house' }, { front: 'tree' }] },
    {
      items: [
        { given: 'Baum', mechanicalCorrect: true },
        { term: 'tree', given: 'Stimmt', mechanicalCorrect: false },
      ],
    },
  ]);
});
