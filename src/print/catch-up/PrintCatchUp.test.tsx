/*
 * Checks the printed catch-up card against a real store: a signed-in teacher, one child in group
 * UGO_A1 and, in the first test, one recorded session. Each test sets the router's query before it
 * mounts the page, because sounds, children and week all come from there. Between them they cover
 * which lesson supplies the words, what stands in for missing words, and which alert shows when
 * sounds or children are lacking.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { catchUpWordsFor } from '../../rules/assessment/sounds/catch-up-words.ts';
import { router } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aSession, marks } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { PrintCatchUp } from './PrintCatchUp.tsx';

async function startClub() {
  await signInAs('TEACHER');
  await getStore().students.put(aChild({ current_group: 'UGO_A1' }));
}

test('the lesson that the session really gives chooses the words, not the calendar', async () => {
  await startClub();
  // Pins block B1 of the week 2 session to lesson L07, so a card that ignored the session's own
  // plan would show other words.
  const lessons = { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L07' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { schema_version: '1.6.0', lessons });
  const attendance_records = marks({ 'child-1': 'P' });
  await getStore().classSessions.put(aSession({ week_number: 2, club_plan, attendance_records }));
  router.query = new URLSearchParams('sounds=b,g&kids=child-1&week=2');
  mount(<PrintCatchUp />);
  // The card is not complete before the records are read.
  expect(page.getByTestId('cu-print').element()).toHaveProperty('disabled', true);
  const words = catchUpWordsFor(['b', 'g'], ['B1'], 'L07');
  // Guards the test itself: if L07 and L02 gave the same words for b and g, the next check would
  // pass whichever lesson the card had used.
  expect(words).not.toEqual(catchUpWordsFor(['b', 'g'], ['B1'], 'L02'));
  await expect.element(page.getByTestId('cu-words').last()).toHaveTextContent(words.join(''));
  await expect.element(page.getByTestId('cu-kid').first()).toHaveTextContent('Ada');
  await expect.element(page.getByTestId('cu-no-words')).not.toBeInTheDocument();
  await expect.element(page.getByTestId('cu-print')).toBeEnabled();
});

test('a card for sounds that the group has not met says why it has no words', async () => {
  await startClub();
  router.query = new URLSearchParams('sounds=sh,ch&kids=child-1&week=2');
  mount(<PrintCatchUp />);
  await expect.element(page.getByTestId('cu-no-words').last()).toHaveTextContent('with sh or ch');
});

test('a card without sounds says so, unless the children can’t be read; it prints either way', async () => {
  await startClub();
  router.query = new URLSearchParams('kids=child-1');
  mount(<PrintCatchUp />);
  await expect.element(page.getByRole('alert')).toHaveTextContent('This card has no sounds.');
  await damageRow(getStore(), 'students');
  // The row is damaged after the first read, so the page has to read again to notice it. The
  // failure then takes the place of the alert about sounds.
  dispatchEvent(new Event('focus'));
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not read the children: ');
  await expect.element(page.getByTestId('cu-print')).toBeEnabled();
});
