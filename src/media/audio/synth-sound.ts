import type { Bytes } from '../../base/bytes.ts';
import { soundElement } from './sound-elements.ts';

const addresses = new Map<() => Bytes, string>();

/**
 * Plays a chime or a bell beside whatever else sounds. It is worked out once for the window. Never
 * fails: what it announces is on the screen as well.
 */
export async function playSynthSound(synthWav: () => Bytes, volume = 1): Promise<void> {
  try {
    const address = addresses.get(synthWav) ?? wavAddress(synthWav());
    addresses.set(synthWav, address);
    const sound = soundElement(address);
    sound.volume = volume;
    await sound.play();
  } catch {
    // A window that nobody has touched may not sound.
  }
}

export function wavAddress(wav: Bytes): string {
  return URL.createObjectURL(new Blob([wav], { type: 'audio/wav' }));
}
