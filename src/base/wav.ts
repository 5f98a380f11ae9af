import type { Bytes } from './bytes.ts';
import { clamp } from './clamp.ts';

const HEADER_BYTES = 44;

/** A WAV file, 16-bit mono, of samples between -1 and 1; louder ones are cut off. */
export function encodeWav(samples: ArrayLike<number>, sampleRate: number): Bytes {
  const file = new Uint8Array(HEADER_BYTES + samples.length * 2);
  const view = new DataView(file.buffer);
  const text = (at: number, letters: string) => {
    for (let i = 0; i < letters.length; i++) file[at + i] = letters.charCodeAt(i);
  };
  text(0, 'RIFF');
  view.setUint32(4, file.length - 8, true);
  text(8, 'WAVEfmt ');
  view.setUint32(16, 16, true); // length of the format part
  view.setUint16(20, 1, true); // uncompressed
  view.setUint16(22, 1, true); // one channel
  view.setUint32(24, sampleRate, true);
  view.setUint32(28, sampleRate * 2, true); // bytes per second
  view.setUint16(32, 2, true); // bytes per sample
  view.setUint16(34, 16, true); // bits per sample
  text(36, 'data');
  view.setUint32(40, samples.length * 2, true);
  for (let i = 0; i < samples.length; i++) {
    const sample = clamp(samples[i]!, -1, 1);
    view.setInt16(HEADER_BYTES + i * 2, Math.round(sample * 32767), true);
  }
  return file;
}
