import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build, loadEnv } from 'vite';
import { root } from './install.mjs';

const PAGES = { remote: 'remote.tsx', bridge: 'bridge.ts', probe: 'probe.ts' };
const QUIET = { configFile: false, root, publicDir: false, logLevel: 'warn' };
/** The remote opens in whatever browser the camera picks, also on phones too old for the application. */
const OLD_PHONES = ['chrome66', 'safari12', 'firefox60'];

const ADDRESSES_NOTE = `# Where your Lumbrel app is online, one address a line, such as https://club.example.org
# The helper refuses pages from any other address. An app on this laptop itself needs no line.
`;

/** Bundles the connection helper with its pages into one script for Node; gives the script's path. */
export async function buildHelper(folder) {
  const { version } = JSON.parse(readFileSync(`${root}package.json`, 'utf8'));
  const pages = {};
  for (const [name, file] of Object.entries(PAGES)) pages[name] = await buildPage(file);
  const { output } = await build({
    ...QUIET,
    define: {
      BUILT: JSON.stringify({ version, pages }),
      // Else ws looks for two optional packages, and the kit's program opens with a warning.
      'process.env.WS_NO_BUFFER_UTIL': 'true',
      'process.env.WS_NO_UTF_8_VALIDATE': 'true',
    },
    ssr: { noExternal: true },
    build: {
      ssr: 'helper/main.ts',
      target: 'node20',
      write: false,
      // Node makes a single program only of CommonJS.
      rollupOptions: { external: ['bufferutil', 'utf-8-validate'], output: { format: 'cjs' } },
    },
  });
  const script = join(folder, 'quorvel-helper.cjs');
  mkdirSync(folder, { recursive: true });
  writeFileSync(script, output[0].code);
  return script;
}

/** Adds the hosted address of the build settings, and keeps what an adult has written there. */
export function writeAppAddresses(folder) {
  const file = join(folder, 'app-addresses.txt');
  const text = existsSync(file) ? readFileSync(file, 'utf8') : ADDRESSES_NOTE;
  const hosted = loadEnv('production', root).VITE_HOSTED_ADDRESS;
  const isMissing = hosted && !text.split(/\r?\n/).includes(hosted);
  writeFileSync(file, isMissing ? `${text.trimEnd()}\n${hosted}\n` : text);
}

async function buildPage(file) {
  const [{ output }] = await build({
    ...QUIET,
    build: {
      target: OLD_PHONES,
      write: false,
      lib: { entry: `helper/pages/${file}`, formats: ['iife'], name: 'page', cssFileName: 'page' },
    },
  });
  const script = output.find(part => part.type === 'chunk').code;
  const style = output.find(part => part.fileName.endsWith('.css')).source;
  return { script: script.replace(/<\/script/gi, '<\\/script'), style };
}
