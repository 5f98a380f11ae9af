import { join } from 'node:path';
import { createServer } from 'vite';
import { root } from './install.mjs';

/** Runs `work` with a loader of TypeScript files, which Node 20 cannot read by itself. */
export async function withArt(work) {
  const server = await createServer({
    root,
    configFile: false,
    publicDir: false,
    logLevel: 'silent',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, ws: false, watch: null },
  });
  try {
    return await work(path => server.ssrLoadModule(join(root, path)));
  } finally {
    await server.close();
  }
}
