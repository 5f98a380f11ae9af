// Serves the application on this machine; first installs and builds what has changed.
// This file loads nothing by itself and keeps to old syntax: an old Node.js must get as far as the sentence.
const OLDEST_NODE = 18;

if (Number(process.versions.node.split('.')[0]) < OLDEST_NODE) {
  console.error(
    `Node.js 20.19 or newer is needed, and this is ${process.versions.node}. Get it from https://nodejs.org.`,
  );
  process.exitCode = 1;
} else {
  import('./lib/start.mjs').then(({ start }) => start());
}
