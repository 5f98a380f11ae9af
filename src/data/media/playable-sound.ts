/** A sound of the application, or of a song pack, in a form that this browser plays. */
export async function playableSound(sound: Blob): Promise<Blob> {
  if (new Audio().canPlayType('audio/ogg; codecs=opus') !== '') return sound;
  const ogg = new Uint8Array(await sound.arrayBuffer());
  const caf = await import('../../rules/media/audio/opus-caf.ts').then(
    ({ opusCaf }) => opusCaf(ogg),
    // Out of reach: the sound stays silent, as one that is missing does.
    () => null,
  );
  return caf ? new Blob([caf], { type: 'audio/x-caf' }) : sound;
}
