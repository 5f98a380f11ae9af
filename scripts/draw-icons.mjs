// Draws the logo pictures and the icons of the installed application: `node scripts/draw-icons.mjs`.
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { findChromium } from './chromium.mjs';

/**
 * Drawn in the units of the 96 by 96 ground: the covers reach from x = 27 to x = 69, so the spine
 * at x = 48 lies on the middle line.
 */
const BOOK =
  'M48 34.3C43 30.5 35 29 27 30.5V62c8-1.3 16-.3 21 3.7 5-4 13-5 21-3.7V30.5c-8-1.5-16 0-21 3.8ZM48 34.3v31.4';

// `book` enlarges the book, `corner` rounds the ground of 96 by 96 (0: the device cuts its own shape).
const PICTURES = [
  { file: 'src/ui/logo/logo-96.png', size: 96, book: 1, corner: 25 },
  { file: 'src/ui/logo/logo-320.png', size: 320, book: 1, corner: 25 },
  { file: 'public/icons/icon-192.png', size: 192, book: 1.3, corner: 21 },
  { file: 'public/icons/icon-512.png', size: 512, book: 1.3, corner: 21 },
  { file: 'public/icons/icon-maskable-512.png', size: 512, book: 1.15, corner: 0 },
  { file: 'public/icons/apple-touch-icon.png', size: 180, book: 1.3, corner: 0 },
  { file: 'public/icons/favicon-48.png', size: 48, book: 1.6, corner: 21 },
];

/**
 * The two translations make the book grow from the centre (48, 48) and not from the corner. With
 * `book` 1.6 its left edge moves from 27 to 48 - 21 * 1.6 = 14.4, and the stroke widens from 4 to
 * 6.4.
 */
const drawing = ({ size, book, corner }) => `
  <body style="margin:0">
    <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="${size}" height="${size}" style="display:block">
      <rect width="96" height="96" rx="${corner}" fill="#2b3a67"/>
      <path d="${BOOK}" transform="translate(48 48) scale(${book}) translate(-48 -48)"
        fill="none" stroke="#f2b134" stroke-width="4" stroke-linejoin="round" stroke-linecap="round"/>
    </svg>
  </body>`;

const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
for (const picture of PICTURES) {
  const path = fileURLToPath(new URL(`../${picture.file}`, import.meta.url));
  // The screenshot takes in the whole viewport, so this sets the size of the PNG.
  await page.setViewportSize({ width: picture.size, height: picture.size });
  await page.setContent(drawing(picture));
  // Without `omitBackground` the corners outside the rounded ground would come out white, not
  // transparent.
  await page.screenshot({ path, omitBackground: true });
}
await browser.close();
