// Run by hand after a change in art/scenes/storybooks/, and then `npm run stories`.
// Not part of the build: a story pack takes no SVG, and no two browsers write the same bytes.
import { readdirSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import { chromium } from 'playwright-core';
import { findChromium } from './chromium.mjs';
import { root } from './lib/install.mjs';
import { withArt } from './lib/load-art.mjs';

const ENCODING = { width: 800, height: 600, quality: 0.75 };

/**
 * Each argument is a part of a story id, and one match is enough; without arguments all stories
 * are drawn.
 */
const wanted = process.argv.slice(2);
const storyIds = readdirSync(`${root}art/scenes/storybooks`)
  .filter(name => name.endsWith('.ts'))
  .map(name => basename(name, '.ts'))
  .filter(id => wanted.length === 0 || wanted.some(part => id.includes(part)));
if (storyIds.length === 0) {
  console.error('No such story. Usage: node scripts/draw-storybooks.mjs [part of a story id ...]');
  process.exit(2);
}

/**
 * All scenes become SVG texts before the browser starts, so a scene that fails to load stops the
 * run before any picture is overwritten.
 */
const stories = await withArt(async load => {
  const { layersOf } = await load('art/kit/scene.ts');
  const { svgPage } = await load('art/kit/svg.ts');
  const drawStory = async id => {
    const { SCENES } = await load(`art/scenes/storybooks/${id}.ts`);
    const draw = ([name, scene]) => ({ name, svg: svgPage('color', layersOf(scene)) });
    return { id, pictures: Object.entries(SCENES).map(draw) };
  };
  return Promise.all(storyIds.map(drawStory));
});

/** Runs in the browser. */
async function webpBase64({ svg, width, height, quality }) {
  const image = new Image();
  image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
  // Drawn before it is decoded, the image would leave the canvas empty.
  await image.decode();
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  // The canvas is opaque: whatever a scene leaves transparent turns black.
  canvas.getContext('2d', { alpha: false }).drawImage(image, 0, 0, width, height);
  // A data URL reads `data:image/webp;base64,...`, and only the part after the comma is the
  // picture.
  return canvas.toDataURL('image/webp', quality).split(',')[1];
}

const browser = await chromium.launch({ executablePath: findChromium() });
try {
  const page = await browser.newPage();
  for (const { id, pictures } of stories) {
    let bytes = 0;
    for (const { name, svg } of pictures) {
      // Playwright sends the function to the page as text, so it can't see this module's
      // constants: the sizes go in as an argument, and the bytes come back as base64.
      const webp = Buffer.from(await page.evaluate(webpBase64, { svg, ...ENCODING }), 'base64');
      writeFileSync(`${root}src/content/stories/${id}/${name}.webp`, webp);
      bytes += webp.length;
    }
    console.log(`${id}: ${pictures.length} pictures, ${Math.round(bytes / 1000)} KB`);
  }
} finally {
  // Also after a failed picture, else the browser would keep running.
  await browser.close();
}
