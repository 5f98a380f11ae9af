/*
 * Runs the build and ends the process with its result as the exit code.
 */
import { build } from './lib/build.mjs';

process.exit(build());
