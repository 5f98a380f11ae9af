// Draws a file or folder of art/ as sheets to look at; see art/README.md.
import { randomInt } from 'node:crypto';
import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { findChromium } from './chromium.mjs';
import { root } from './lib/install.mjs';
import { withArt } from './lib/load-art.mjs';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { per: { type: 'string', default: '6' } },
});
const [source, folder, ...wanted] = positionals;
const perSheet = Number(values.per);
// A missing folder also covers a missing source, as the folder comes second. `--per abc` becomes
// NaN and `--per 2.5` is no whole number, so both end in the usage text.
if (!folder || !Number.isInteger(perSheet) || perSheet < 1) {
  console.error(
    'Usage: node scripts/check-pictures.mjs <file or folder in art/> <out folder> [--per 6] [part of a name ...]',
  );
  process.exit(2);
}

const { sheets, order } = await withArt(async load => {
  const { checkSheets, specimensOf } = await load('art/check-sheets.ts');
  const files = statSync(source).isDirectory()
    ? readdirSync(source).map(name => join(source, name))
    : [source];
  const drawn = [];
  // `load` takes paths from the root, as in the call above, while the source is given from the
  // working folder.
  for (const file of files) drawn.push(...specimensOf(await load(relative(root, file))));
  const specimens = drawn.filter(
    ({ name }) => wanted.length === 0 || wanted.some(part => name.includes(part)),
  );
  const order = [];
  // Each picture goes into a random one of the gaps so far: with three in place the index is 0 to
  // 3, where 3 is the end. That makes all orders equally likely.
  for (const specimen of specimens) order.splice(randomInt(order.length + 1), 0, specimen);
  return { sheets: checkSheets(specimens, order, perSheet), order };
});
// Stops before the output folder is touched, so a mistyped name leaves the last sheets in place.
if (order.length === 0) {
  console.error(`${source} has no such picture.`);
  process.exit(1);
}

mkdirSync(folder, { recursive: true });
// A smaller run would otherwise leave old sheets beside a key that no longer fits them. Other
// files in the folder stay.
for (const name of readdirSync(folder))
  if (/^(colour|line|shuffled)-\d+\.png$/.test(name)) rmSync(join(folder, name));
// The numbers count from 1 in the shuffled order, not in the order of the source files.
writeFileSync(join(folder, 'key.txt'), order.map(({ name }, i) => `${i + 1} ${name}\n`).join(''));

const browser = await chromium.launch({ executablePath: findChromium() });
try {
  const page = await browser.newPage({ viewport: { width: 1566, height: 400 } });
  for (const [name, html] of Object.entries(sheets)) {
    await page.setContent(html);
    await page.screenshot({ path: join(folder, `${name}.png`), fullPage: true });
    console.log(join(folder, `${name}.png`));
  }
} finally {
  await browser.close();
}
