import { onTestFinished, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { Bytes } from '../../base/bytes.ts';
import { encodeWav } from '../../base/wav.ts';
import type { VoiceClip } from '../../data/media/voice-store.ts';

const RATE = 8000;

/** A WAV file of a hum. Tests tell their sounds apart by length. */
export function hum(seconds: number): Bytes {
  const samples = Float32Array.from({ length: seconds * RATE }, (_, i) => 0.1 * Math.sin(i / 5));
  return encodeWav(samples, RATE);
}

export function aRecording(path: string, seconds: number): VoiceClip {
  return { path, wav: hum(seconds), seconds, recorded_at: new Date(seconds * 1e6).toISOString() };
}

/** Until the test ends, the host has these files and no others; gives the paths asked for. */
export function hostHas(files: Record<string, Bytes | (() => Response | Promise<Response>)>) {
  const asked: string[] = [];
  const host = vi.spyOn(globalThis, 'fetch').mockImplementation(async path => {
    asked.push(String(path));
    const file = files[String(path)];
    if (typeof file === 'function') return file();
    return file ? new Response(file) : new Response('Not found', { status: 404 });
  });
  onTestFinished(() => host.mockRestore());
  return asked;
}

/** Notes the clips that a window starts from now on; they really play. */
export function listenTo(window = globalThis) {
  const started = vi.spyOn(window.HTMLMediaElement.prototype, 'play');
  onTestFinished(() => started.mockRestore());
  const clips = () => started.mock.contexts as HTMLMediaElement[];
  return { clips, lengths: () => clips().map(clip => Number(clip.duration.toFixed(2))) };
}

/** The browser allows sound only in a window that somebody has touched. */
export async function touchWindow(): Promise<void> {
  const button = document.body.appendChild(document.createElement('button'));
  button.textContent = 'Touch';
  await userEvent.click(button);
  button.remove();
}
