// Lists the pages with the most script of their own: all that a page imports before it can be drawn,
// beyond the shell and the route table, which every page shares: node scripts/bench/pages.mjs
import { builtFiles, kilobytes } from '../lib/built-files.mjs';
import { report } from './harness/goals.mjs';

const GOAL = 100_000;
const LISTED = 12;
const LESSON_TEXTS = /\/src\/content\/(seasons|lessons|stories)\//;

const files = await builtFiles();
const chunks = [...files.values()].map(({ file }) => file).filter(file => file.type === 'chunk');
const routes = chunks.find(chunk => chunk.facadeModuleId?.endsWith('/src/routes.ts'));
const shared = withImports(chunks.find(chunk => chunk.isEntry).fileName, routes.fileName);

const pages = [...new Set(routes.dynamicImports)]
  .map(name => {
    const own = [...withImports(name)].filter(other => !shared.has(other)).map(n => files.get(n));
    const texts = sum(own.map(({ file, gzip }) => gzip * textShare(file)));
    const script = sum(own.map(({ gzip }) => gzip)) - texts;
    return { name: files.get(name).file.name, script, texts };
  })
  .sort((a, b) => b.script - a.script);

const over = pages.filter(({ script }) => script > GOAL).length;
console.log(`a page's own script, gzip: ${over} of ${pages.length} pages are over`);
for (const { name, script, texts } of pages.slice(0, Math.max(LISTED, over))) {
  const beside = texts >= 1000 ? `, and ${kilobytes(texts)} of lesson texts` : '';
  console.log(`  ${name}: ${kilobytes(script)}${beside}`);
}
report('pageScript', 'the largest', pages[0].script / 1000);

function withImports(...names) {
  const found = new Set(names);
  for (const name of found) for (const other of files.get(name).file.imports) found.add(other);
  return found;
}

/** A chunk may hold texts beside code. */
function textShare(chunk) {
  const modules = Object.entries(chunk.modules);
  const lengthOf = some => sum(some.map(([, module]) => module.renderedLength));
  return lengthOf(modules.filter(([id]) => LESSON_TEXTS.test(id))) / (lengthOf(modules) || 1);
}

function sum(numbers) {
  return numbers.reduce((total, number) => total + number, 0);
}
