import { fetchSound } from '../../../data/media/fetch-sound.ts';
import { playableSound } from '../../../data/media/playable-sound.ts';
import { sharedLoads } from '../../../data/media/shared-loads.ts';
import { musicTrackPath } from '../../../rules/media/music/music-tracks.ts';

/** In a window that nobody has touched the browser allows no sound, and never says so. */
const UNTOUCHED_PATIENCE_MS = 500;
/** In any other window only the sound device can be slow to wake. */
const TOUCHED_PATIENCE_MS = 3000;

/** The audio context of a window, with the volume that all music and effects go through. */
export class Mixer {
  readonly context = new AudioContext();
  readonly master = new GainNode(this.context);

  constructor(gain: number) {
    this.master.gain.value = gain;
    this.master.connect(this.context.destination);
    // Safari wakes a context at a press only, not when a clock or another window starts the music.
    for (const press of ['click', 'keydown']) {
      addEventListener(press, () => this.context.resume().catch(() => undefined), {
        capture: true,
      });
    }
  }

  /** Whether what starts now would be heard. */
  async wake(): Promise<boolean> {
    if (this.context.state !== 'running') {
      const isTouched = navigator.userActivation?.hasBeenActive;
      const patience = isTouched ? TOUCHED_PATIENCE_MS : UNTOUCHED_PATIENCE_MS;
      await new Promise(done => {
        this.context.resume().then(done, done);
        setTimeout(done, patience);
      });
    }
    return this.context.state === 'running';
  }

  /** The sound of a track, decoded once; null when its file is missing or no sound. */
  readonly decode = sharedLoads(async id => {
    const file = await fetchSound(musicTrackPath(id));
    try {
      const sound = file && (await playableSound(file));
      return sound && (await this.context.decodeAudioData(await sound.arrayBuffer()));
    } catch {
      return null;
    }
  });

  /** Plays a sound to its end, over whatever else plays. */
  playEffect(buffer: AudioBuffer): Promise<void> {
    const source = new AudioBufferSourceNode(this.context, { buffer });
    source.connect(this.master);
    source.start();
    return new Promise(resolve => {
      source.onended = () => resolve();
    });
  }
}
