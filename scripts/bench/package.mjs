// Measures what a device has to fetch and keep: node scripts/bench/package.mjs [built folder]
import { readFileSync } from 'node:fs';
import { root } from '../lib/install.mjs';
import { packageSize } from '../lib/package-size.mjs';
import { report } from './harness/goals.mjs';

const dist = process.argv[2] ?? `${root}dist`;
const { files } = JSON.parse(readFileSync(`${dist}/version.json`, 'utf8'));
console.log(packageSize(files).text);
report('package', 'the whole', files.reduce((sum, { size }) => sum + size, 0) / 1_000_000);
