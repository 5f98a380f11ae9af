/*
 * Keeps a teacher's window and a projector window in step through a story, a lesson and the timer.
 * Both belong to one browser context, and an action in one is checked by what the other shows. The
 * projector goes from story to lesson by its own menu, and the teacher's window then joins it at
 * the address found there.
 */
import { test } from 'vitest';
import { openPage, press, pressLink, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { createSession } from './support/club-day.ts';
import { host } from './support/own-host.ts';

test('the projector mirrors a story, takes a lesson from the teacher’s window, and shows the timer', async () => {
  const laptop = await newDevice({ viewport: { width: 1280, height: 720 } });
  // The date is fixed before any page opens, so both windows share it; timers go on running.
  await laptop.clock.setFixedTime(new Date('2026-12-19T10:00:00'));
  const teacher = await startClub(laptop, host.address);
  await createSession(teacher);
  await openPage(teacher, '/story/review?id=gdl-2002-my-red-ball');
  await press(teacher, 'Approve for class');
  await teacher.getByRole('link', { name: 'Read it with the class →' }).press('Enter');
  await teacher.getByRole('button', { name: 'Next: Read →' }).press('Enter');

  const [projector] = await Promise.all([
    laptop.waitForEvent('page'),
    press(teacher, 'Open on big screen'),
  ]);
  await projector.getByText('Page 1 of 16').waitFor();
  await teacher.keyboard.press('ArrowRight');
  await projector.getByText('This is a big kick!').waitFor();
  // Paging works both ways: the teacher turned to page 2, and the projector's key takes both to
  // page 3.
  await projector.keyboard.press('ArrowRight');
  await teacher.getByText('Page 3 of 16').waitFor();

  await press(projector, 'Menu');
  await pressLink(projector, 'Lesson');
  await projector.getByText("Dez's mouth theatre").waitFor();
  await projector.keyboard.press('p');
  await projector.getByTestId('shell-remaining').waitFor();

  await press(projector, 'Menu');
  const run = await projector.getByTestId('shell-exit').getAttribute('href');
  // The link is a hash address, while `openPage` takes the path behind the hash: `#/x` becomes
  // `/x`.
  await openPage(teacher, run!.slice(1));
  await teacher.getByText('On the big screen: Warm-up').waitFor();
  await press(teacher, '7 · Closing');
  await teacher.getByTestId('lesson-controls-next').click();
  await projector.getByRole('heading', { name: 'Our tree today' }).waitFor();

  await pressLink(projector, 'Timer');
  await projector.getByRole('heading', { name: /^Part 1 of/ }).waitFor();
});
