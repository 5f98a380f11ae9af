/*
 * Checks in a real browser that switching between the tabs of the lesson remote loses nothing. It
 * signs in a teacher, stores a child and a session, scores the child, and then goes back and
 * forth. The level, the Undo button and the scroll position must all survive, which depends on the
 * scores staying mounted while hidden.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { openRoute } from '../../../shell/routing/router.ts';
import { getStore } from '../../../store/store.ts';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { remotePhoneLink } from '../remote-phone-link.ts';
import { LessonRemote } from './LessonRemote.tsx';

const tab = (name: string) => page.getByRole('tab', { name });
/**
 * The match is exact because a plain name would also match any longer label that contains it, such
 * as "All" inside another word.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });

test('between two questions each tab keeps its place, and the scores their level and Undo', async () => {
  await signInAs('TEACHER');
  const ada = aChild({ student_id: 'ada', display_name: 'Ada', current_group: 'ODUM_B' });
  await getStore().students.put(ada);
  const attendance_records = marks({ ada: 'P' });
  await getStore().classSessions.put(aSession({ week_number: 6, attendance_records }));
  openRoute('/remote', { session: 'session-1' });
  remotePhoneLink.sessionId.value = 'session-1';
  // The link is one object shared by the whole module, so its session must be cleared again even
  // when the test fails.
  onTestFinished(() => {
    remotePhoneLink.sessionId.value = null;
  });
  mount(<LessonRemote onReconnect={() => {}} onDisconnect={() => {}} />);

  await tab('Scores').click();
  await button('All').click();
  await button('Ada').click();
  await page.getByRole('button', { name: 'With a hint' }).click();
  await expect.element(page.getByTestId('score-undo')).toBeVisible();

  await tab('Remote').click();
  // Hidden, not removed: the checks for "All" and Undo further down rely on the state kept inside.
  await expect.element(page.getByTestId('lesson-companion')).not.toBeVisible();
  window.scrollTo(0, 500);
  const scores = tab('Scores').element() as HTMLElement;
  // After scrolling by 500 the tabs must stick to the top edge, still within reach of a finger.
  expect(scores.getBoundingClientRect().top).toBe(0);
  // The driver's own click would scroll first, which a finger does not.
  scores.click();
  await expect.element(button('All')).toHaveAttribute('aria-pressed', 'true');
  await expect.element(page.getByTestId('score-undo')).toBeVisible();
  await tab('Remote').click();
  // The offset noted on leaving "Remote" is put back on return.
  expect(window.scrollY).toBe(500);
});
