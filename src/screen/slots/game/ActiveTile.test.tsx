/*
 * Measures in a real browser how `ActiveTile` lays out a short and a long class name side by side.
 * Real layout is needed because the checks compare font sizes and heights in pixels.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { classesByBand } from '../../../rules/club/classes/band-rows.ts';
import { newClubGame } from '../../../rules/course/games/club-game/club-game-board.ts';
import { aClass } from '../../../testing/club/club.ts';
import { mount } from '../../../testing/mount.tsx';
import { ActiveTile } from './ActiveTile.tsx';

test('a long class name takes two lines, and leaves its shape as large as beside a short one', async () => {
  await page.viewport(1280, 720);
  const bands = classesByBand([
    aClass({ team_id: 'a', name: 'Kites', level: 'B1' }),
    aClass({ team_id: 'b', name: 'Ọnyedịkachukwu Club!', level: 'B2' }),
  ]);
  const game = newClubGame('BINGO_3X3', 1);
  // With no tile up the rows are still drawn with their classes, so the names can be measured
  // without dealing any words.
  const host = mount(
    <ActiveTile game={game} tile={null} words={undefined} prompt="SPIN" bands={bands} />,
  );
  // As much as the board has beside it at this size of letters.
  host.style.cssText = 'display: grid; width: 26rem; height: 23.5rem';
  // Elements come in page order, so the short name is first only as long as B1 is listed before
  // B2.
  const [short, long] = page.getByTestId('band-class-name').elements();
  const heightOf = (element: Element) => element.getBoundingClientRect().height;
  const sizeOf = (element: Element) => Number.parseFloat(getComputedStyle(element).fontSize);
  // The text is fitted anew to the room that it has just been given.
  await expect.poll(() => sizeOf(short!)).toBeGreaterThan(14);
  // If the short name is set at 20 pixels, the long one must stay above 15.
  expect(sizeOf(long!)).toBeGreaterThan(0.75 * sizeOf(short!));
  // At a letter size of 20 pixels the height must pass 32, more than a single line is expected to
  // take.
  expect(heightOf(long!)).toBeGreaterThan(1.6 * sizeOf(long!));
  const [circle, square] = page.getByTestId('tier-band-mark').elements();
  expect(heightOf(square!)).toBe(heightOf(circle!));
});
