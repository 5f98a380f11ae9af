/*
 * Checks that the print button waits for pictures. The fetches are faked so that the first book's
 * pictures come at once and those of later books are held back until the test lets them go.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { PrintMiniBooks } from './PrintMiniBooks.tsx';

const SVG = '<svg xmlns="http://www.w3.org/2000/svg" width="4" height="3"/>';
const DRAWING = { color: SVG, line: SVG };
const PAGE = { ...DRAWING, bg: 'yard' };
/**
 * Page 2 has no drawing, as the sheet shows only words there. That leaves six pictures a book.
 */
const PAGES = Object.fromEntries(['p1', 'p3', 'p4', 'p5', 'p6', 'p7'].map(id => [id, PAGE]));

test('books print only once their pictures are on the sheets', async () => {
  let arrive = () => {};
  const arrived = new Promise<void>(resolve => {
    arrive = resolve;
  });
  let isFirstBook = true;
  vi.spyOn(window, 'fetch').mockImplementation(async address => {
    if (String(address).includes('backgrounds')) return Response.json({ yard: DRAWING });
    if (!isFirstBook) await arrived;
    isFirstBook = false;
    return Response.json(PAGES);
  });
  const print = page.getByTestId('print');
  // Counts the places for pictures that have no image in them yet.
  const empty = () => document.querySelectorAll('[data-picture]:not(:has(img))').length;

  mount(<PrintMiniBooks />);
  await expect.element(print).toBeEnabled();
  expect(empty()).toBe(0);

  await page.getByTestId('mini-choose-all').click();
  await expect.element(print).toBeDisabled();
  // The first book is already complete, so the 11 others with 6 pictures each leave 66 places
  // empty.
  expect(empty()).toBe(11 * 6);
  arrive();
  await expect.element(print).toBeEnabled();
  expect(empty()).toBe(0);
});
