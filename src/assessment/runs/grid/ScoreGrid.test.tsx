/*
 * Runs the marking grid in a real browser with taps, long presses, right clicks and keys, and
 * compares the marks that come out. showGrid plays the part of a run: it holds the marks in a
 * signal and applies what the grid hands on, so the tests see the grid and the mark rules
 * together. Items without a mark are absent from the list, which is why an untouched grid gives an
 * empty one.
 */
import { signal } from '@preact/signals';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import {
  editMark,
  type ItemMark,
  type LineRange,
  skipLine,
  unskipLine,
} from '../../../rules/assessment/marks/marks.ts';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { mount } from '../../../testing/mount.tsx';
import { tapQuickly } from '../../../testing/second-click.ts';
import type { ScoreGridProps } from './grid-props.ts';
import { ScoreGrid } from './ScoreGrid.tsx';

/**
 * Six words on two lines: 0 to 2 and 3 to 5. The indexes in the tests below count through both
 * lines.
 */
const WORDS = ['cat', 'then', 'bus', 'stop', 'hand', 'fish'];
const THEN = { index: 1, tag_hint: 'A-vf', note: 'then (f for th)' } as const;

/** A grid whose marks are kept as a run keeps them. */
function showGrid(props: Partial<ScoreGridProps> = {}) {
  // The grid keeps no marks, so without this signal a second tap would find the word unmarked
  // again.
  const marks = signal<ItemMark[]>([]);
  const skip = (line: LineRange, isSkipped: boolean) => {
    marks.value = isSkipped
      ? skipLine(marks.value, 'PARAGRAPH', WORDS, line)
      : unskipLine(marks.value, line);
  };
  mount(
    <ScoreGrid
      label="Paragraph"
      tokens={WORDS}
      lines={[
        { start: 0, end: 2 },
        { start: 3, end: 5 },
      ]}
      marks={marks}
      dict={builtInPlacement().igbo_tag_dictionary}
      layout="text"
      watch={new Map([[1, THEN]])}
      onItem={(index, action) => {
        marks.value = editMark(marks.value, 'PARAGRAPH', index, WORDS[index]!, action);
      }}
      onSkipLine={skip}
      {...props}
    />,
  );
  // Returns a function and not a list, so each call reads the marks as they are at that moment.
  return () => marks.value.map(({ token, outcome }) => `${token} ${outcome}`);
}

/**
 * The name must match exactly. It finds the skip buttons too, as they are buttons with a label.
 */
const word = (name: string) => page.getByRole('button', { name, exact: true });
const tagMenu = (name: string) => page.getByRole('dialog', { name: `Tags for “${name}”` });

/** A finger on a word; whether the system sends a click afterwards differs between devices. */
async function hold(name: string, { ms = 450, movesBy = 0, click = false } = {}): Promise<void> {
  const item = word(name).element();
  const at = { bubbles: true, isPrimary: true, button: 0, clientX: 50, clientY: 50 };
  item.dispatchEvent(new PointerEvent('pointerdown', at));
  item.dispatchEvent(new PointerEvent('pointermove', { ...at, clientX: 50 + movesBy }));
  await new Promise(resolve => setTimeout(resolve, ms));
  item.dispatchEvent(new PointerEvent('pointerup', at));
  // The click is sent by hand because made-up pointer events do not bring one about.
  if (click) item.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
}

test('taps take a word from right to wrong, self-corrected and right again', async () => {
  const marks = showGrid();
  await word('bus').click();
  expect(marks()).toEqual(['bus ERROR']);
  await word('bus').click();
  expect(marks()).toEqual(['bus SELF_CORRECTED']);
  await word('bus').click();
  expect(marks()).toEqual([]);
});

test('quick taps all count, on neighbours and on one word; a skipped line stays skipped', async () => {
  const marks = showGrid();
  // The two taps on “bus” make it wrong and then self-corrected, so neither may be dropped as a
  // double press.
  tapQuickly(word('cat'), word('then'), word('bus'), word('bus'));
  expect(marks()).toEqual(['cat ERROR', 'then ERROR', 'bus SELF_CORRECTED']);
  tapQuickly(word('Skip line 2'), word('Skip line 2'));
  expect(marks().slice(3)).toEqual(['stop', 'hand', 'fish'].map(name => `${name} SKIPPED_LINE`));
});

test('a long press opens the tags and marks nothing; the next tap counts, click or no click', async () => {
  const marks = showGrid();
  // With a click, that click must be swallowed. Without one, nothing may be left waiting to
  // swallow the tap on “cat” that follows.
  for (const click of [true, false]) {
    await hold('then', { click });
    await expect.element(tagMenu('then')).toBeVisible();
    expect(marks()).toEqual([]);
    await userEvent.keyboard('{Escape}');
    await expect.element(tagMenu('then')).not.toBeInTheDocument();
    await word('cat').click();
    expect(marks()).toEqual(['cat ERROR']);
    // Takes the mark from “cat” again, so the second round also starts with none.
    await userEvent.keyboard('{Backspace}');
  }
  // A finger that slides 11 pixels, or lifts after 200 ms, is no long press.
  await hold('then', { movesBy: 11 });
  await hold('then', { ms: 200 });
  await expect.element(tagMenu('then')).not.toBeInTheDocument();
});

test('the click that ends a long press chooses nothing in the menu that opened under it', async () => {
  const marks = showGrid();
  await hold('bus');
  const tag = page.getByRole('button', { name: /E-cd/ });
  // The click may land on a tag, on the close button or on the dialog itself. If one of them took
  // it, the marks would change or the menu would be gone before the real click below.
  for (const place of [tag, page.getByRole('button', { name: 'Close' }), tagMenu('bus')]) {
    place.element().dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
  }
  expect(marks()).toEqual([]);
  await tag.click();
  expect(marks()).toEqual(['bus ERROR']);
});

test('a menu that the phone itself has closed opens again for the next word', async () => {
  showGrid();
  await hold('then');
  // Closes the element directly, past the menu's own buttons. The grid has to notice it and let go
  // of the open item.
  (tagMenu('then').element() as HTMLDialogElement).close();
  await expect.element(tagMenu('then')).not.toBeInTheDocument();
  await hold('bus');
  await expect.element(tagMenu('bus')).toBeVisible();
});

test('the tags of a watched word say what to listen for, the likely one first', async () => {
  const marks = showGrid();
  // A right click opens the tags at once, with no holding.
  await word('then').click({ button: 'right' });
  await expect.element(tagMenu('then')).toHaveTextContent('Listen for: then (f for th)');
  // The focus lies on the likely tag, so Enter alone chooses it. This tag leaves the word correct,
  // whereas the E-cd tag above makes its word wrong.
  expect(document.activeElement?.textContent).toContain('A-vf');
  await expect.element(page.getByRole('button', { name: 'Clear' })).toBeDisabled();
  await userEvent.keyboard('{Enter}');
  await expect.element(tagMenu('then')).not.toBeInTheDocument();
  expect(marks()).toEqual(['then CORRECT']);
  await expect.element(word('then')).toHaveTextContent('[A] A-vf');
});

test('a skipped line counts as wrong until the skip is undone, and its words take no tags', async () => {
  const marks = showGrid();
  await word('bus').click();
  await page.getByRole('button', { name: 'Skip line 1' }).click();
  expect(marks()).toEqual(['cat SKIPPED_LINE', 'then SKIPPED_LINE', 'bus SKIPPED_LINE']);
  // The menu still opens on a skipped word, but only to tell why its tags are disabled.
  await hold('then');
  await expect.element(tagMenu('then')).toHaveTextContent('Undo the skip first.');
  await expect.element(page.getByRole('button', { name: /A-th/ })).toBeDisabled();
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Skip line 1' }).click();
  // The error that “bus” had before the skip is back, and the other two words are unmarked again.
  expect(marks()).toEqual(['bus ERROR']);
});

test('an adult marks with the keyboard alone, and each mark is read out', async () => {
  const marks = showGrid();
  expect(document.activeElement).toBe(word('cat').element());
  // Down marks “cat” and moves on, s marks “then”, Up passes “bus” as right, Right steps over
  // “stop”, and Down marks “hand”. That leaves the cursor on “fish”.
  await userEvent.keyboard('{ArrowDown}s{ArrowUp}{ArrowRight}{ArrowDown}');
  expect(marks()).toEqual(['cat ERROR', 'then SELF_CORRECTED', 'hand ERROR']);
  expect(document.activeElement).toBe(word('fish').element());
  await expect.element(page.getByTestId('grid-announce')).toHaveTextContent('hand: wrong');

  // One press: first the self-correction is taken back, then the word is marked wrong.
  await userEvent.keyboard('{ArrowLeft}{ArrowLeft}{ArrowLeft}{ArrowLeft}{ArrowDown}');
  expect(marks()[1]).toBe('then ERROR');
  // With the menu open the key does not reach the grid, so there are still three marks.
  await hold('bus');
  await userEvent.keyboard('{ArrowDown}');
  expect(marks()).toHaveLength(3);
});

test('after a line was skipped and taken back with the mouse the keys mark on', async () => {
  const marks = showGrid();
  await word('Skip line 1').click();
  // The skip button still has the focus. Enter presses it again and undoes the skip, then each
  // Down marks a word from the cursor, which has stayed on “cat”.
  await userEvent.keyboard('{Enter}{ArrowDown}{ArrowDown}');
  expect(marks()).toEqual(['cat ERROR', 'then ERROR']);
});

test('a button pressed beside the grid with the mouse leaves the keys with it', async () => {
  const marks = showGrid();
  const beside = document.createElement('button');
  beside.textContent = 'Beside';
  document.body.append(beside);
  // This button was added outside the mounted grid, so the test has to remove it itself.
  onTestFinished(() => beside.remove());
  await word('Beside').click();
  // The key is not aimed at the grid: it works only if the focus has come back from the other
  // button.
  await userEvent.keyboard('{ArrowDown}');
  expect(marks()).toEqual(['cat ERROR']);
});

test('the grid lights up when the child has thought long enough, and again after each mark', async () => {
  showGrid({ beatSeconds: 0.3 });
  const lights = vi.fn();
  // The pace bar lies beside the grid, not in it, so its animation events are caught on the frame
  // around both.
  const frame = page.getByTestId('score-grid').element().parentElement!;
  frame.addEventListener('animationstart', event => {
    if ((event as AnimationEvent).animationName.includes('light-up')) lights();
  });
  await expect.poll(() => lights).toHaveBeenCalled();
  // Forgets the first light, so the check below needs a new one after the tap.
  lights.mockClear();
  await word('bus').click();
  await expect.poll(() => lights).toHaveBeenCalled();
});

test('Enter marks nothing', async () => {
  const marks = showGrid();
  // Also tried held down, which sends the key several times.
  await userEvent.keyboard('{Enter}{ArrowRight}{Enter>3/}');
  expect(marks()).toEqual([]);
});

test('a key that is held down marks one word, or a line once, but moves over many', async () => {
  const marks = showGrid();
  // Down marks “cat” once, though it repeats, and leaves the cursor on “then”. Right moves twice,
  // over “bus” to “stop”, which s then marks.
  await userEvent.keyboard('{ArrowDown>4/}{ArrowRight>2/}s');
  expect(marks()).toEqual(['cat ERROR', 'stop SELF_CORRECTED']);
  (word('Skip line 1').element() as HTMLElement).focus();
  // If the repeat counted, the second Enter would undo the skip.
  await userEvent.keyboard('{Enter>2/}');
  await expect.element(word('Skip line 1')).toHaveAttribute('aria-pressed', 'true');
});

test('before its timer starts a grid takes no marks, though the cursor moves', async () => {
  const marks = showGrid({ disabled: true });
  await userEvent.keyboard('{ArrowRight}{ArrowDown}{ArrowUp}s{Backspace}');
  expect(marks()).toEqual([]);
  // Only the first key has moved the cursor; the marking keys neither mark nor move on.
  await expect.element(word('then')).toHaveAttribute('aria-current', 'true');
});

test('once the timer has stopped a tap or Enter names the last word read', async () => {
  const read = vi.fn();
  const marks = showGrid({ onPick: read, onLastItem: read, bracket: 3 });
  await word('hand').click();
  await userEvent.keyboard('{ArrowLeft}{Enter}');
  // One spy stands for both callbacks: the tap gives 4 through onPick, then Left and Enter give 3
  // through onLastItem.
  expect(read.mock.calls).toEqual([[4], [3]]);
  expect(marks()).toEqual([]);
  await expect.element(page.getByRole('img', { name: 'last word read' })).toBeVisible();
});

test('where only right and wrong count, a second tap takes the error back', async () => {
  const marks = showGrid({ rightWrongOnly: true });
  await word('bus').click();
  expect(marks()).toEqual(['bus ERROR']);
  // However slow the tap is: there are no tags to open.
  await hold('bus', { click: true });
  expect(marks()).toEqual([]);
  // The key for a self-correction does nothing here, as this mode has no such mark.
  await userEvent.keyboard('s');
  expect(marks()).toEqual([]);
});
