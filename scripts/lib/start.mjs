import { build, builtFolder, isBuilt } from './build.mjs';
import { installPackages } from './install.mjs';
import { startServer } from './start-server.mjs';

const USUAL_PORT = 4173;

/** Whatever keeps a new version from being made, the club gets the one that is there. */
export async function start() {
  const problem = isBuilt() ? null : makeNewVersion();
  const folder = builtFolder();
  if (!folder) {
    console.error(`\n${problem}`);
    process.exitCode = 1;
    return;
  }
  if (problem) console.log(`\nThe new version has to wait. ${problem}`);
  const { ok, message } = await startServer(folder, Number(process.env.PORT) || USUAL_PORT);
  console.log(`\n${message}`);
  if (!ok) process.exitCode = 1;
}

/** Gives the sentence that says what is missing, or null when all went well. */
function makeNewVersion() {
  const problem = installPackages({ isUrgent: builtFolder() !== null });
  if (problem) return problem;
  console.log('Building the application…');
  return build({ quiet: true }) === 0 ? null : 'It could not be built; the lines above say why.';
}
