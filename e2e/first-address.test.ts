/*
 * Starts a club under one name of the local host and looks for it from the other; browsers keep
 * storage apart by origin, so the second page can't read the club directly and must end up at the
 * first address.
 */
import { expect, test } from 'vitest';
import { pressLink, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { host } from './support/own-host.ts';

test.each([
  ['localhost', '127.0.0.1'],
  ['127.0.0.1', 'localhost'],
])('a club that began at %s is found from %s', async (first, other) => {
  const addressAt = (name: string) => host.address.replace('127.0.0.1', name);
  const laptop = await newDevice();
  await startClub(laptop, addressAt(first));
  const nextDay = await laptop.newPage();
  await nextDay.goto(addressAt(other));
  await pressLink(nextDay, 'Had a club here before? Look for it');
  await typePin(nextDay);
  await nextDay.getByRole('heading', { name: 'Dashboard' }).waitFor();
  expect(nextDay.url()).toContain(addressAt(first));
});
