/*
 * Drives the whole stage with real key presses and clicks, and compares two things: what reached
 * the board, in order, and which covers are left on. The helper mounts a stage whose callbacks
 * write to one list, so a key that the stage keeps for itself shows up as a gap.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { LiveStage } from './LiveStage.tsx';
import { StageControl } from './stage-control.ts';

function aStage({ keysOff = false } = {}) {
  const stage = new StageControl();
  // Steps arrive as numbers, keys as their names and a close as 'close'.
  const got: unknown[] = [];
  const schedule = ['One', 'Two', 'Three'].map(name => (
    <button key={name} type="button" aria-current={name === 'Two' ? 'step' : undefined}>
      {name}
    </button>
  ));
  // `push` returns the new length, which is at least 1, so `onkey` and `onclose` always answer
  // that the board has taken the key.
  mount(
    <LiveStage
      stage={stage}
      block="Warm-up"
      schedule={schedule}
      exitTo="#/sessions"
      keysOff={keysOff}
      onstep={delta => got.push(delta)}
      onkey={({ key }) => got.push(key) > 0}
      onclose={() => got.push('close') > 0}
    >
      <button type="button">On the board</button>
      <input aria-label="Note" />
    </LiveStage>,
  );
  const covers = () => (['quiet', 'black', 'isAsking'] as const).filter(name => stage[name].value);
  return { got, covers };
}

const DARK = '{Shift>}B{/Shift}';
const EXIT = '{Shift>}{Escape}{/Shift}';

// Each row gives the keys, what the board got and the covers left on. In the first, "t" never
// reaches the board. A key that lifts a cover is used up: the arrow after the dark screen gives no
// step. A held "b" counts once, or its repeat would switch quiet off again.
test.each([
  ['{PageDown}{ArrowUp}x{Escape}t=', [1, -1, 'x', 'close', '='], []],
  ['{Control>}x{/Control}', [], []],
  [`${DARK}{Shift}`, [], ['black']],
  [`${DARK}{ArrowRight}`, [], []],
  [`${DARK}b`, [], []],
  ['b{ArrowRight}x', [], ['quiet']],
  ['b{Escape}', [], []],
  ['{b>2/}', [], ['quiet']],
  [`b${DARK}`, [], ['black']],
  [`b${EXIT}{ArrowRight}b`, [], ['isAsking']],
  [`${EXIT}{Escape}`, [], []],
  [`${EXIT}{Enter}x`, ['x'], []],
])('the keys %s give the board %o and leave %o', async (keys, given, left) => {
  const { got, covers } = aStage();
  await userEvent.keyboard(keys);
  expect([got, covers()]).toEqual([given, left]);
});

test('no key counts while they are off', async () => {
  const { got, covers } = aStage({ keysOff: true });
  await userEvent.keyboard('b{ArrowRight}');
  expect([got, covers()]).toEqual([[], []]);
});

test('typing does not steer, and a clicked button leaves the space bar to the board', async () => {
  const { got, covers } = aStage();
  await userEvent.type(page.getByLabelText('Note'), 'b{ArrowLeft}');
  await page.getByText('On the board').click();
  expect([got, covers(), document.activeElement]).toEqual([[], [], document.body]);
});

test('the menu is worked by keyboard; a key that is not its own closes it and counts', async () => {
  const { got } = aStage();
  const button = page.getByTestId('live-block');
  button.element().focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('Two')).toHaveFocus();
  // From "Two", the second press finds no further item and stays on "Three" instead of going round
  // to "One".
  await userEvent.keyboard('{ArrowDown}{ArrowDown}');
  await expect.element(page.getByText('Three')).toHaveFocus();
  await userEvent.keyboard('{Escape}');
  await expect.element(button).toHaveFocus();

  await button.click();
  // The arrow closes the menu and still steps, so the space bar after it goes to the board. The
  // earlier Escape left no 'close' in the list.
  await userEvent.keyboard('{ArrowRight} ');
  await expect.element(page.getByTestId('live-jump')).not.toBeInTheDocument();
  expect(got).toEqual([1, ' ']);
});

test('without arrow keys, a phone steps with two buttons', async () => {
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  onTestFinished(() => void vi.restoreAllMocks());
  const { got } = aStage();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  expect(got).toEqual([1, -1]);
});
