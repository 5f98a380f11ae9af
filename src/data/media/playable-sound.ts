import { opusCaf } from '../../rules/media/audio/opus-caf.ts';

/** A sound of the application, or of a song pack, in a form that this browser plays. */
export async function playableSound(sound: Blob): Promise<Blob> {
  if (new Audio().canPlayType('audio/ogg; codecs=opus') !== '') return sound;
  const caf = opusCaf(new Uint8Array(await sound.arrayBuffer()));
  return caf ? new Blob([caf], { type: 'audio/x-caf' }) : sound;
}
