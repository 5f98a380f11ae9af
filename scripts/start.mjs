// Installs what is missing, builds when something changed, and serves the application on this machine.
import { build, isBuilt } from './lib/build.mjs';
import { installPackages, root } from './lib/install.mjs';
import { startServer } from './lib/start-server.mjs';

installPackages();
if (!isBuilt()) {
  console.log('Building the application…');
  const failed = build();
  if (failed) process.exit(failed);
}
const { ok, message } = await startServer(`${root}dist`, Number(process.env.PORT ?? 4173));
console.log(`\n${message}`);
if (!ok) process.exitCode = 1;
