import type { Page } from 'playwright-core';
import { startClub, typePin } from './adult.ts';
import { newDevice } from './browser.ts';
import { host } from './own-host.ts';

/*
 * A club from one Saturday to the next. The laptop's clock is the test's own.
 */

const A_DAY = 24 * 60 * 60 * 1000;

/**
 * Starts a club on a laptop with this clock. Mostly it is a Saturday: on a Sunday the week that the setup
 * offers would end before the next session.
 */
export async function startClubAt(time = '2027-01-09T09:00'): Promise<Page> {
  const laptop = await newDevice();
  await laptop.clock.install({ time: new Date(time) });
  return startClub(laptop, host.address);
}

/** Somebody shuts the laptop, and opens it so many days later. */
export async function daysLater(page: Page, days: number): Promise<void> {
  await page.clock.fastForward(days * A_DAY);
  await typePin(page);
}

export const weeksLater = (page: Page, weeks: number) => daysLater(page, 7 * weeks);
