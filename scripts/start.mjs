// Installs what is missing, builds when something changed, and serves the application on this machine.
import { build, isBuilt } from './lib/build.mjs';
import { installPackages, root } from './lib/install.mjs';
import { listen, serveFolder } from './lib/server.mjs';

installPackages();
if (!isBuilt()) {
  console.log('Building the application…');
  const failed = build();
  if (failed) process.exit(failed);
}
const address = await listen(serveFolder(`${root}dist`), Number(process.env.PORT ?? 4173));
console.log(`\nZembri Lumbrel is ready: ${address}\nLeave this window open. Ctrl+C ends it.`);
