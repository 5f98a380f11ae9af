/*
 * Times the club screen on a projector: its opening, the change to each block, and the keys
 * pressed in it. The blocks are taken from the last to the first through the menu, and the
 * screen's own data attributes tell when a block has arrived. Times of keys are kept under the
 * text of the current block, so blocks with the same text share one figure.
 */
import { drawn, find, pause, projectorToday, setUpClub } from '../harness/application.ts';
import { Stopwatch } from '../harness/stopwatch.ts';

const KEYS_IN_A_BLOCK = 12;

const stateOf = (name: string) => find('club-class-state')?.getAttribute(`data-${name}`);

/** Milliseconds from each key, and each pick in the menu, until its frame has been painted. */
export async function measure() {
  await setUpClub();
  const watch = new Stopwatch();
  // The action is not awaited; the wait is for what it shows. The last pause of 0 ms lets the
  // frame go to the screen before the time is noted.
  async function time(what: string, act: () => unknown, isShown: () => boolean, goal?: string) {
    await pause(100);
    watch.start();
    act();
    await drawn(isShown);
    await pause(0);
    watch.lap(what, goal);
  }

  const address = await projectorToday();
  await time(
    'opening',
    () => location.assign(address),
    () => stateOf('run') === 'on',
  );

  // With 3 blocks this goes 3, 2, 1, so each change leads to a block other than the one just
  // measured.
  for (let no = Number(stateOf('blocks')); no > 0; no -= 1) {
    find('live-block')!.click();
    await drawn(() => find('block-picker') !== null);
    // The row is looked up at each call, because a click on a class can change which rows the menu
    // holds.
    const row = () =>
      document.querySelector<HTMLElement>(`[data-testid=block-picker-block][data-block="${no}"]`);
    // The classes are opened one after another until the wanted row appears. This stays outside
    // the measured time.
    for (const card of document.querySelectorAll<HTMLElement>('[data-testid=block-picker-class]')) {
      if (row()) break;
      card.click();
      await pause(0);
    }
    await time(
      'another block',
      () => row()!.click(),
      () => stateOf('block') === String(no),
    );
    const name = `a key in "${find('live-block')!.textContent}"`;
    const slot = find('club-slot')?.getAttribute('data-slot');
    const key = slot === 'game' || slot === 'buddy' ? ' ' : 'ArrowRight';
    const count = slot === 'split-left' || slot === 'game' ? KEYS_IN_A_BLOCK : 4;
    for (let press = 0; press < count; press += 1) {
      const hit = () => dispatchEvent(new KeyboardEvent('keydown', { key }));
      // No particular change is awaited, so a key that alters nothing visible is measured too, up
      // to the next frame.
      await time(name, hit, () => true, 'key');
    }
  }
  return watch.figures();
}
