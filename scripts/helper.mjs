// Builds the connection helper and runs it: npm run helper
import { installPackages, root, run } from './lib/install.mjs';

installPackages();
const { buildHelper, writeAppAddresses } = await import('./lib/build-helper.mjs');
const folder = `${root}dist-helper`;
const script = await buildHelper(folder);
writeAppAddresses(folder);
process.exitCode = run(process.execPath, [script, ...process.argv.slice(2)]);
