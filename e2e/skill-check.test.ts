/*
 * Takes one child through a skill check on a phone and interrupts it again and again: by the lock,
 * a long sleep, a reload and a loss of power. After the interruptions the figures on the page are
 * compared with the marks made before, up to the final result.
 */
import { expect, test } from 'vitest';
import { typePin } from './support/adult.ts';
import {
  cutThePower,
  item,
  openPage,
  page,
  setUpClubWith,
  sleepForLong,
  swipe,
  tap,
  untilStored,
} from './support/phone.ts';

const figure = (name: string) => page.getByTestId(`skill-${name}`).innerText();

test('a skill check keeps every mark through a lock, a long sleep, a reload and a flat battery', async () => {
  await setUpClubWith('Ada');
  await openPage('/students');
  await tap('More for Ada');
  await page.getByRole('menuitem', { name: 'Placement' }).tap();
  await page.waitForURL(/student=/);
  // The menu leads to an address that holds the child's id, which is reused here to open one part
  // directly.
  await openPage(`/student/assess?id=${page.url().split('student=')[1]}&prefill=subtest1`);

  await tap('Show to child');
  await tap('Start timer');
  await swipe('down');
  await swipe('right');
  await tap('Teacher view');
  await item(2).tap();
  await tap('Lock');
  await typePin(page);
  expect(await figure('wrong')).toBe('1');

  await item(5).tap();
  await sleepForLong();
  await page.getByText('Time!').waitFor();
  // The mark made just before the sleep counts too: 1 + 1 = 2 wrong.
  expect(await figure('wrong')).toBe('2');
  await untilStored();
  await page.reload();
  await typePin(page);
  expect(await figure('wrong')).toBe('2');
  expect(await page.getByRole('button', { name: 'Done with this part' }).isDisabled()).toBe(true);

  await item(19).tap();
  await cutThePower();
  // Now the marks add up to 20 items: 18 right and 2 wrong, the same figures as in the result at
  // the end.
  expect(await figure('right')).toBe('18');
  await tap('Done with this part');
  await cutThePower();
  await tap('Finish skill check');
  await tap('Show the result');
  await page.getByTestId('plan-status').waitFor();
  expect(await page.getByTestId('part-result').innerText()).toContain('18 right, 2 wrong');
});
