/*
 * Times the classes page over a club that has been taught. Each round goes from all classes to one
 * class, then to one of its sessions, takes in a change as if from another window, and goes back.
 * The order matters, since each press needs a button that the view before it shows. The bare
 * reading of the records is timed as well, to set it apart from the drawing.
 */
import { loadClassesData } from '../../../src/data/club/classes-data.ts';
import { updateSession } from '../../../src/data/club/update-session.ts';
import { postScreenMessage } from '../../../src/shell/windows/screen-channel.ts';
import { getStore } from '../../../src/store/store.ts';
import { teachClub } from '../../../src/testing/club/taught-club.ts';
import { drawn, find, open, pause, press, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

export async function measure() {
  await setUpClub();
  await teachClub(getStore());
  const watch = new Stopwatch();
  const view = (what: string, button: string, shown: string) =>
    watch.time(what, () => press(button, shows(shown)), 'screen');

  for (let round = 0; round < ROUNDS; round += 1) {
    await open(watch, '/classes?class=ALL', shows('class-sounds'));
    watch.lap('all classes, with their sounds', 'screen');
    await watch.time('reading the records alone', () => loadClassesData({ cohort_id: 'club-1' }));
    await view('one class', 'class-tab', 'class-overview');
    await view("a class's done session", 'attendance-col', 'class-session');

    // The key comes from the card on the page, so the change goes to the very session that is in
    // view.
    const sessionId = find('class-session')!.getAttribute('data-key')!;
    // A new name in each round makes the change visible: after "Round 0" the label has to become
    // "Round 1" before the wait ends.
    const session_name = `Round ${round}`;
    // The change is stored before the watch starts, so the time runs from the message to the new
    // label and leaves out the writing.
    await updateSession(sessionId, session => ({ ...session, session_name }));
    // The card listens to other windows only after its first picture.
    await pause(100);
    await watch.time('a change from another window', () => {
      postScreenMessage({ kind: 'timeline', class_session_id: sessionId });
      return drawn(() => find('class-session-label')!.textContent.endsWith(session_name));
    });
    await view('back to all classes', 'class-tab-all', 'class-sounds');
  }
  return watch.figures();
}
