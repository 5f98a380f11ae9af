// Runs a demo club at an address of its own: npm run demo
import { drawPictures } from './lib/build.mjs';
import { requirePackages, runPackage } from './lib/install.mjs';

requirePackages();
process.exitCode =
  drawPictures() ||
  runPackage('vite/bin/vite.js', [], { env: { VITE_DEMO_PIN: '123456', ...process.env } });
