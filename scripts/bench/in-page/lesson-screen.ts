/*
 * Opens a lesson on the screen and offers a key press that ends after its frame, for a caller that
 * does the timing. The lesson has to be open before the first key.
 */
import '../../../src/main.tsx';
import { getStore } from '../../../src/store/store.ts';
import { sessionOfWeek } from '../../../src/testing/club/club-weeks.ts';
import { signInAs } from '../../../src/testing/sign-in.ts';

const frame = () => new Promise(resolve => requestAnimationFrame(resolve));

export async function openLesson(): Promise<void> {
  await signInAs('LEAD_TEACHER');
  await getStore().classSessions.put(sessionOfWeek(10));
  location.hash = '#/screen/lesson?session=w10';
}

/** Ends when the frame after the key is painted. */
export async function pressKey(key: string): Promise<void> {
  // The event starts at the body and bubbles, so listeners on the document and the window hear it
  // too.
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  await frame();
  // Frame callbacks run before the painting, so a timer set after one lets the painting go first.
  await new Promise(resolve => setTimeout(resolve));
}
