/**
 * Safari lets an audio element sound once a press has reached it, and no other: what starts by a clock or
 * by another window's command would stay silent. So the first press readies these, which take turns.
 */
const ready: HTMLAudioElement[] = [];

/** More than a sound story has clips, so that none is taken while its story may go on with it. */
const COUNT = 24;

for (const press of ['click', 'keydown']) addEventListener(press, makeReady, { capture: true });

function makeReady({ isTrusted }: Event): void {
  // A few keys, such as Escape, count as no press.
  if (!isTrusted || !navigator.userActivation.isActive) return;
  while (ready.length < COUNT) {
    const audio = new Audio();
    audio.load();
    ready.push(audio);
  }
}

/** For a short sound. A later one takes the element over. */
export function soundElement(address: string): HTMLAudioElement {
  if (ready.length === 0) return new Audio(address);
  const audio = ownSoundElement();
  ready.push(audio);
  audio.src = address;
  return audio;
}

/** For a player that keeps its element. */
export function ownSoundElement(): HTMLAudioElement {
  const audio = ready.shift() ?? new Audio();
  audio.pause();
  // What sounded in it before may have been a soft bell.
  audio.volume = 1;
  return audio;
}
