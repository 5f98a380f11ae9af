/*
 * Drives the timed letters in a browser by taps, keys and shifted time, with the real rules behind
 * them. `openLetters` replays a gate and any given events, then feeds what the view sends back
 * into the same signal, so a test can check both the screen and the state. Positions on the screen
 * count from 1, while marks in the state count from 0.
 */
import { signal } from '@preact/signals';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { applyWaveEvent, type WaveEvent } from '../../../rules/assessment/big/wave-run.ts';
import {
  anOpenBigAssessment,
  bigRunContent,
  gateEvents,
  runBig,
} from '../../../testing/assessment/big-assessments.ts';
import { letPass, lookElsewhere } from '../../../testing/assessment/reading-time.ts';
import { mount } from '../../../testing/mount.tsx';
import { tapQuickly } from '../../../testing/second-click.ts';
import { pauseBarSetting } from './PauseBar.tsx';
import { TimedPartView } from './TimedPartView.tsx';

const CONTENT = bigRunContent();

/** The timed letters of a big assessment, as they are after the events. */
function openLetters(...events: WaveEvent[]) {
  const { wave_machine_state } = anOpenBigAssessment();
  // The gate has to be played through first, because the run reaches its letters only after it.
  const gate = gateEvents('L2', CONTENT.form);
  const machine = signal(runBig(CONTENT, wave_machine_state!, [...gate, ...events]));
  const dispatch = (...sent: WaveEvent[]) => {
    // Each event is applied to the result of the one before, and the signal is set once, so the
    // view never draws a state in between.
    machine.value = sent.reduce((run, event) => applyWaveEvent(CONTENT, run, event), machine.value);
  };
  mount(<TimedPartView content={CONTENT} machine={machine} part="LETTER" dispatch={dispatch} />);
  return machine;
}

/**
 * A start in the past stands for time already used: 20 seconds ago leaves 0:40 of the minute.
 */
const secondsAgo = (seconds: number) => new Date(Date.now() - seconds * 1000).toISOString();
const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Counts from 1, so `item(3)` is index 2 in the state.
 */
const item = (position: number) =>
  page
    .getByTestId('timed-grid')
    .getByRole('button')
    .nth(position - 1);
const press = (keys: string) => userEvent.keyboard(keys);

test('letters are marked and the last one is named by keyboard alone', async () => {
  const machine = openLetters();
  await expect.element(page.getByTestId('timed-grid')).toHaveFocus();
  // The grid has the focus before the start, but a key must not mark anything yet.
  await press('{ArrowDown}');
  expect(machine.value.timed.incorrect).toEqual([]);

  await button('Start timer').click();
  await expect.element(item(1)).toHaveFocus();
  // Enter marks nothing while the timer runs, and the right arrow moves to letter 2. Two downs
  // mark letters 2 and 3 wrong and lead to 4. Left goes back to 3, and up makes it right again and
  // moves on to 4. Only index 1 stays wrong.
  await press('{Enter}{ArrowRight}{ArrowDown}{ArrowDown}{ArrowLeft}{ArrowUp}');
  expect(machine.value.timed.incorrect).toEqual([1]);
  await expect.element(page.getByTestId('grid-announce')).toHaveTextContent('t: right');
  await expect.element(item(4)).toHaveFocus();

  letPass(20);
  await button('Finished – stop timer').click();
  // The letter marked last was the last one read.
  await press('{Enter}');
  await expect.element(item(3)).toHaveAccessibleName('t, last read');
  await press('{ArrowRight}{ArrowRight}{Enter}');
  await expect.element(item(5)).toHaveAccessibleName('m, last read');
  await expect.element(page.getByTestId('wave-last')).toHaveTextContent('5');
});

test('the timer starts again only while nothing is marked wrong', async () => {
  openLetters({ type: 'TIMER_START', at: secondsAgo(20) });
  await expect.element(page.getByTestId('wave-timer')).toHaveTextContent('0:40');
  await button('Restart').click();
  await expect.element(page.getByTestId('wave-timer')).toHaveTextContent('1:00');
  // One mark is enough to take the button away, as a fresh start would put marks at risk.
  await item(3).click();
  await expect.element(button('Restart')).not.toBeInTheDocument();
});

test('quick taps mark neighbours, and a double tap marks its letter', () => {
  const machine = openLetters({ type: 'TIMER_START', at: secondsAgo(20) });
  // The second quick tap on letter 5 must not undo the first, while quick taps on different
  // letters all count.
  tapQuickly(item(3), item(4), item(5), item(5));
  expect(machine.value.timed.incorrect).toEqual([2, 3, 4]);
});

test('a minute runs on while the phone is locked, and keeps its marks', async () => {
  const machine = openLetters();
  letPass(0);
  await button('Start timer').click();
  await item(3).click();
  lookElsewhere(25);
  await expect.element(page.getByTestId('wave-timer')).toHaveTextContent('0:35');
  // Far more than the minute has passed by now, yet 60 seconds are recorded. The last letter stays
  // open, since nobody has named it.
  lookElsewhere(300);
  await expect.element(page.getByTestId('time-up')).toBeVisible();
  expect(machine.value.timed).toMatchObject({ incorrect: [2], elapsed_sec: 60, last_index: null });
});

test('a minute that ended while the device was off waits for the last letter read', async () => {
  const machine = openLetters(
    { type: 'TIMER_START', at: secondsAgo(300) },
    { type: 'TOGGLE', index: 2 },
    { type: 'TOGGLE', index: 30 },
  );
  await expect.element(page.getByTestId('time-up')).toBeVisible();
  await expect.element(page.getByTestId('wave-t')).toHaveTextContent('T = 60 s');
  await expect.element(button('Next')).toBeDisabled();
  await button('Fix marks').click();
  await expect.element(page.getByText('Then choose Mark last item')).toBeVisible();
  await button('Mark last item').click();

  // With letter 21 as the last one read, the mark at index 30 lies beyond it and no longer counts.
  // One error is left: 20 right in 60 seconds give 20.0.
  await item(21).click();
  await expect.element(page.getByTestId('wave-errors')).toHaveTextContent('1');
  await expect.element(page.getByTestId('wave-rate')).toHaveTextContent('20.0');
  await button('Fix marks').click();
  // Undoing the mark at index 2 raises the count to 21. The result gives the last item as a
  // position from 1, so it says 21 for index 20.
  await item(3).click();
  await button('Next').click();
  expect(machine.value).toMatchObject({
    phase: 'NONWORD',
    letter: { last_item_index: 21, correct_count: 21 },
  });
});

test('when time runs out, Enter names the letter that was marked last', async () => {
  openLetters();
  await button('Start timer').click();
  // The down key marks letter 2 and moves on to letter 3. When time runs out, the focus has to
  // return to letter 2.
  await press('{ArrowUp}{ArrowDown}');
  letPass(61);
  await expect.element(item(2)).toHaveFocus();
  await press('{Enter}');
  await expect.element(page.getByTestId('wave-last')).toHaveTextContent('2');
});

test('a child who said nothing scores 0, not 1 for the letter that was tapped last', async () => {
  const machine = openLetters({ type: 'TIMER_START', at: secondsAgo(300) });
  await button('None').click();
  // Declining the question must leave the run where it was.
  await button('No').click();
  expect(machine.value.phase).toBe('LETTER');
  await button('None').click();
  // The timer began 300 seconds ago and was stopped at its limit, so the result says 60 seconds.
  await button('Yes').click();
  expect(machine.value).toMatchObject({
    phase: 'NONWORD',
    letter: { correct_count: 0, rate_per_min: 0, elapsed_sec: 60 },
  });
});

test('whoever stops the clock for a child who gave up is asked for the last letter', async () => {
  const machine = openLetters(
    { type: 'TIMER_START', at: secondsAgo(30) },
    { type: 'TOGGLE', index: 1 },
  );
  await button('Finished – stop timer').click();
  const question = page.getByTestId('taken-as-read');
  await expect.element(question).toHaveTextContent('If not, tap the last item read.');
  // Stopping took the whole card as read. Naming letter 8 corrects that: eight read and one wrong
  // leave 7 right.
  await item(8).click();
  await expect.element(question).not.toBeInTheDocument();
  await button('Next').click();
  expect(machine.value.letter).toMatchObject({ last_item_index: 8, correct_count: 7 });
});

test('a child who gets the whole first row wrong may be spared the rest', async () => {
  // Marks indices 0 to 9, the whole first row.
  const firstRow = Array.from({ length: 10 }, (_, index) => ({ type: 'TOGGLE' as const, index }));
  const machine = openLetters({ type: 'TIMER_START', at: secondsAgo(15) }, ...firstRow);
  const advice = page.getByTestId('early-stop');
  await expect
    .element(advice)
    .toHaveTextContent('The first 10 letters all wrong. Smile and end here: this part scores 0.');
  await button('Keep going').click();
  // Undoing the tenth mark ends the all-wrong row. Setting it again brings the offer back,
  // although it was declined before.
  await item(10).click();
  await expect.element(advice).not.toBeInTheDocument();
  await item(10).click();
  await button('End').click();
  expect(machine.value.letter).toMatchObject({ early_stop: true, rate_per_min: 0 });
});

test('a child is reminded once to say sounds, not letter names, and the keys mark on', async () => {
  const machine = openLetters({ type: 'TIMER_START', at: secondsAgo(5) });
  await press('{ArrowDown}');
  await button('Remind: say the sound').click();
  await expect.element(button('Reminder used')).toBeDisabled();
  // No click on the grid comes in between: the key works only if the reminder gave the focus back.
  // The same holds for the checkbox below.
  await press('{ArrowDown}');
  await page.getByText('3 s pause bar').click();
  await press('{ArrowDown}');
  expect(machine.value.timed.incorrect).toEqual([0, 1, 2]);
  // The setting lives outside the component and would carry over into later tests.
  pauseBarSetting.value = false;
});
