// Builds the connection helper and runs it: npm run helper
import { existsSync } from 'node:fs';
import { installPackages, root, run } from './lib/install.mjs';

const folder = `${root}dist-helper`;
const script = `${folder}/quorvel-helper.cjs`;
/**
 * Asked before the installation: with an earlier script at hand, a failed installation only delays
 * the new helper, and the old one runs.
 */
const isThere = existsSync(script);

const problem = installPackages({ isUrgent: isThere });
if (!problem) {
  // Imported only now, because it loads Vite, which the installation may just have brought.
  const { buildHelper, writeAppAddresses } = await import('./lib/build-helper.mjs');
  await buildHelper(folder);
  writeAppAddresses(folder);
} else if (isThere) {
  console.log(`\nThe new helper has to wait. ${problem}`);
} else {
  console.error(`\n${problem}`);
  process.exit(1);
}
process.exitCode = run(process.execPath, [script, ...process.argv.slice(2)]);
