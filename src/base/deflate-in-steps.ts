import type { Bytes } from './bytes.ts';

/** Less than a frame. */
const STEP_MS = 8;

/**
 * Raw DEFLATE of parts that are made as they are asked for. Taps and drawing get their turn in
 * between: a backup runs by itself, also while a child reads.
 */
export async function deflateInSteps(parts: Iterable<Bytes>): Promise<Bytes> {
  const stream = new CompressionStream('deflate-raw');
  const [compressed] = await Promise.all([
    new Response(stream.readable).arrayBuffer(),
    writeInSteps(parts, stream.writable.getWriter()),
  ]);
  return new Uint8Array(compressed);
}

async function writeInSteps(
  parts: Iterable<Bytes>,
  writer: WritableStreamDefaultWriter<Bytes>,
): Promise<void> {
  let stepStart = performance.now();
  for (const part of parts) {
    await writer.write(part);
    if (performance.now() - stepStart < STEP_MS) continue;
    await nextTask();
    stepStart = performance.now();
  }
  await writer.close();
}

/** Not a timer: those of a covered window fire once a second at best. */
function nextTask(): Promise<void> {
  const { port1, port2 } = new MessageChannel();
  return new Promise(resolve => {
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(null);
  });
}
