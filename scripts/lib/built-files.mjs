import { gzipSync } from 'node:zlib';
import { build } from 'vite';
import { root } from './install.mjs';

/** Builds the application in memory and gives its files by name, each with its size on the line. */
export async function builtFiles(plugins = []) {
  const { output } = await build({ root, plugins, logLevel: 'error', build: { write: false } });
  return new Map(
    output.map(file => {
      const content = Buffer.from(file.type === 'chunk' ? file.code : file.source);
      return [file.fileName, { file, content, gzip: gzipSync(content).length }];
    }),
  );
}

export const kilobytes = bytes => `${(bytes / 1000).toFixed(1)} KB`;
