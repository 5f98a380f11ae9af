// Makes the folder for the USB stick, with a program for this system that needs no installed Node:
// npm run helper:kit [-- folder]
import { chmodSync, copyFileSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { requirePackages, root, run, runPackage } from './lib/install.mjs';

/** The mark by which Node finds the script inside itself. */
const FUSE = 'NODE_SEA_FUSE_fce680ab2cc467b6e072b8b5df1996b2';
const isMac = process.platform === 'darwin';

requirePackages();
const { buildHelper, writeAppAddresses } = await import('./lib/build-helper.mjs');
const kit = join(resolve(process.argv[2] ?? `${root}dist-helper`), 'QuorvelHelper');
const program = join(kit, process.platform === 'win32' ? 'quorvel-helper.exe' : 'quorvel-helper');
const work = mkdtempSync(join(tmpdir(), 'helper-kit-'));

function makeProgram(main) {
  const [settings, output] = [join(work, 'settings.json'), join(work, 'script.blob')];
  writeFileSync(settings, JSON.stringify({ main, output, disableExperimentalSEAWarning: true }));
  copyFileSync(process.execPath, program);
  chmodSync(program, 0o755);
  const segment = isMac ? ['--macho-segment-name', 'NODE_SEA'] : [];
  const injection = [program, 'NODE_SEA_BLOB', output, '--sentinel-fuse', FUSE, ...segment];
  return (
    run(process.execPath, ['--experimental-sea-config', settings]) ||
    (isMac && run('codesign', ['--remove-signature', program])) ||
    runPackage('postject/dist/cli.js', injection) ||
    (isMac && run('codesign', ['--sign', '-', program]))
  );
}

try {
  mkdirSync(kit, { recursive: true });
  if (makeProgram(await buildHelper(work))) {
    // Left there, it would be a bare Node under the helper's name.
    rmSync(program, { force: true });
    console.error('\nThe program could not be made. Try with a Node from https://nodejs.org.');
    process.exitCode = 1;
  } else {
    writeAppAddresses(kit);
    copyFileSync(`${root}helper/kit-readme.txt`, join(kit, 'README.txt'));
    console.log(`\nCopy this folder to the USB stick: ${kit}`);
  }
} finally {
  rmSync(work, { recursive: true, force: true });
}
