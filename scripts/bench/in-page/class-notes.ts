/*
 * Times the page for class notes, from opening it to a saved note. Each round opens the page
 * afresh and then goes through the taps in their order, as a later button may depend on the tap
 * before it.
 */
import { open, pause, press, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

const TAPS = [
  ['a child is picked', 'child-chip', 'picked-count'],
  ['the tags are offered', 'signal', 'tag'],
  ['the note is saved', 'save-note', 'saved-toast'],
] as const;

export async function measure() {
  await setUpClub();
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    await open(watch, '/teacher/live-log', shows('child-chip'));
    watch.lap('class notes', 'screen');
    for (const [what, button, shown] of TAPS) {
      // The page comes to rest before the watch starts, so a tap does not pay for the work of the
      // one before.
      await pause(300);
      await watch.time(what, () => press(button, shows(shown)));
    }
  }
  return watch.figures();
}
