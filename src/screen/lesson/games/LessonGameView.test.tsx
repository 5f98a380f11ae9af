/*
 * Browser tests that play class games through a lesson and check what the boards show. `play`
 * opens a game from lesson content, mounts the view inside the screen shell and returns `send` and
 * `round`. Commands from a test and clicks on a board go through the same `send`, so both change
 * one lesson, and the signal then draws the view again.
 */
import { signal } from '@preact/signals';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { ClassGameId } from '../../../rules/course/games/class-games/class-game-ids.ts';
import type { GameRound } from '../../../rules/course/games/class-games/class-game-rounds.ts';
import type { CorrectRound } from '../../../rules/course/games/class-games/correct-next.ts';
import type { ShellsRound } from '../../../rules/course/games/class-games/shell-flip.ts';
import type { LessonCommand } from '../../../rules/lessons/messages/lesson-command.ts';
import { aLessonScreen, lessonContent } from '../../../testing/course/lesson-screen.ts';
import { effectsDone, mount } from '../../../testing/mount.tsx';
import { ScreenShell } from '../../frame/ScreenShell.tsx';
import { LessonGameView } from './LessonGameView.tsx';

const shown = (testid: string) => page.getByTestId(testid);
const NEXT = { type: 'GAME_NEXT' } as const;

// Also covers a test that fails while the fake clock is in place, which would otherwise leave it
// to the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * `Round` is asserted, not checked, so the caller must name the type that belongs to the game it
 * opens.
 */
async function play<Round extends GameRound>(game: ClassGameId) {
  await page.viewport(1280, 720);
  const lesson = aLessonScreen(lessonContent('G3W1')).send({ type: 'GAME', game });
  const state = signal(lesson.state);
  const send = (...commands: LessonCommand[]) => {
    state.value = lesson.send(...commands).state;
  };
  const round = () => (lesson.step as { round: GameRound }).round as Round;
  // `round()` reads the lesson, which is no signal. Reading `state.value.game` is what subscribes
  // the view to changes.
  const Game = () => (
    <ScreenShell screen="lesson" exit="#/">
      <LessonGameView round={round()} game={state.value.game!} stars={0} marks send={send} />
    </ScreenShell>
  );
  mount(<Game />);
  return { send, round };
}

test('Dez hops a stone for each revealed round, and reaches the far bank after the last', async () => {
  const { send } = await play('TRAP_BUSTER');
  expect(page.getByText('Trap!').query()).toBeNull();
  // Two presses take the first round to its reveal. With three phases to a round, the 21 presses
  // further down make 23, which is the reveal of the eighth round.
  send(NEXT, NEXT);
  await expect.element(page.getByRole('img', { name: 'Dez is on stone 1' })).toBeVisible();
  await expect.element(page.getByText('Trap!')).toBeVisible();
  // This game has neither cells to pick nor notes to type, so both hints for Enter drop out.
  await expect.element(shown('key-line')).not.toHaveTextContent('Enter');
  send(...Array.from({ length: 21 }, () => NEXT));
  await expect.element(shown('trap-prompt')).toHaveTextContent('Dez crossed the river!');
});

test('Letter Jump keeps its word secret until the answer, and calls time after five seconds', async () => {
  const { send } = await play('LETTER_JUMP');
  // Lets the effects of the mount finish on the real clock before the fake one replaces it.
  await effectsDone();
  vi.useFakeTimers();
  send(NEXT);
  // 4900 ms falls just short of the 5000 ms limit. The next 300 ms bring the total to 5200 ms,
  // which leaves some slack for a timer that starts a little after the command.
  await vi.advanceTimersByTimeAsync(4900);
  expect(shown('jump-timer').element().textContent).toBe('5 seconds');
  await vi.advanceTimersByTimeAsync(300);
  expect(shown('jump-timer').element().textContent).toBe('Time!');
  expect([shown('jump-caps').query(), shown('game-tick').query()]).toEqual([null, null]);
  vi.useRealTimers();
  send(NEXT);
  await expect.element(page.getByRole('img', { name: "That's it" })).toBeVisible();
  // The timer is hidden by `visibility`, so it is still in the page and can be found here.
  await expect.element(shown('jump-timer')).not.toBeVisible();
});

test('shells that are no pair turn back at the next pick, and a pair stays open', async () => {
  const { cards } = (await play<ShellsRound>('FLIP')).round();
  // Finds both shells of a pair by the card's pair number, wherever they lie. Test ids count from
  // one, so index 4 is `shell-5`.
  const shells = (pair: number) =>
    cards.flatMap((card, index) => (card.pair === pair ? shown(`shell-${index + 1}`) : []));
  const [[a], [b], [c, partner]] = [shells(0), shells(1), shells(2)];
  await a!.click();
  await b!.click();
  await expect.element(shown('board-prompt')).toHaveTextContent('Not a pair. Try again!');
  await c!.click();
  // A name without a word after the number means that the shell is face down again.
  await expect.element(a!).toHaveAccessibleName(/^Shell \d+$/);
  await expect.element(c!).toBeDisabled();
  await partner!.click();
  await expect.element(shown('board-prompt')).toHaveTextContent('A pair!');
  await expect.element(c!).toHaveAttribute('data-state', 'matched');
});

test('a note that finds no room stays in the field, and the adult is told', async () => {
  const { send } = await play('MIND_MAP');
  send({ type: 'GAME_NOTE', text: 'Ada ran. Obi sat.' });
  await shown('note-text').fill('It rained. We hid.');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('no room');
  // Undo removes the first note but leaves the refused text in the field and puts the focus there,
  // so Enter alone sends it again.
  await shown('note-undo').click();
  await userEvent.keyboard('{Enter}');
  await expect.element(shown('map-note')).toHaveTextContent('It rained. We hid.');
  await expect.element(shown('note-text')).toHaveValue('');
  expect(page.getByRole('alert').query()).toBeNull();
});

test('the class mends a sentence, writes on, and saves its page', async () => {
  const { send, round } = await play<CorrectRound>('CORRECT_NEXT');
  const { wrong, right } = round();
  // Picks a word that is not the wrong one. `wrong` counts from zero and the test ids from one: 0
  // gives `word-2`, and 3 gives `word-1`.
  await shown(`word-${wrong === 0 ? 2 : 1}`).click();
  await expect.element(page.getByRole('img', { name: 'OK' })).toBeVisible();
  await shown(`word-${wrong + 1}`).click();
  await expect.element(shown('right-word')).toHaveTextContent(right);

  send({ type: 'GOTO', step: 4 }, { type: 'GAME_NOTE', text: 'Ada ran <home>.' }, NEXT);
  // The spy still calls through and records the file, while the mocked anchor click keeps the
  // browser from downloading it.
  const saved = vi.spyOn(URL, 'createObjectURL');
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  await shown('save-page').click();
  const file = saved.mock.lastCall![0] as File;
  expect(file.name).toMatch(/^our-class-page-\d{4}-\d\d-\d\d\.html$/);
  expect(await file.text()).toContain('<p>Ada ran &lt;home&gt;.</p>');
});
