import { clamp } from '../../../base/clamp.ts';
import { type TrackClock, trackTimeAt } from '../../../rules/media/music/music-message.ts';
import type { MusicTrack } from '../../../rules/media/music/music-tracks.ts';
import type { Mixer } from './mixer.ts';

/** The source runs on a little after its fade: cut at the same instant, it clicks. */
const AFTER_FADE_SEC = 0.02;

/** A track that this window plays, from the moment it is made. */
export class SoundingTrack {
  readonly track: MusicTrack;
  readonly clock: TrackClock;
  readonly #mixer: Mixer;
  readonly #source: AudioBufferSourceNode;
  readonly #gain: GainNode;
  readonly #onEnd: () => void;
  /** Position 0 on the context's clock, which is the one that the sound follows. */
  readonly #zeroSec: number;

  /** `onEnd` is called when a song has played to its end, not after a fade. */
  constructor(mixer: Mixer, track: MusicTrack, buffer: AudioBuffer, at: number, onEnd: () => void) {
    const { context, master } = mixer;
    const loop = track.kind === 'LOOP';
    this.track = track;
    this.clock = { start: Date.now() - at * 1000, dur: buffer.duration, loop };
    this.#mixer = mixer;
    this.#onEnd = onEnd;
    this.#zeroSec = context.currentTime - at;
    this.#gain = new GainNode(context);
    this.#source = new AudioBufferSourceNode(context, { buffer, loop });
    this.#source.onended = onEnd;
    this.#source.connect(this.#gain).connect(master);
    this.#source.start(0, at);
  }

  /** The position in seconds. */
  get at(): number {
    const start = this.#zeroSec * 1000;
    return trackTimeAt({ ...this.clock, start }, this.#mixer.context.currentTime * 1000);
  }

  /** Goes on from another position, always short of the end; this one fades out under it. */
  movedTo(seconds: number): SoundingTrack {
    const { dur, loop } = this.clock;
    const at = clamp(seconds, 0, Math.max(0, dur - (loop ? 0.01 : 0.25)));
    const moved = new SoundingTrack(this.#mixer, this.track, this.#source.buffer!, at, this.#onEnd);
    this.fadeOut(0.03);
    return moved;
  }

  fadeOut(seconds: number): void {
    const now = this.#mixer.context.currentTime;
    const { gain } = this.#gain;
    gain.setValueAtTime(gain.value, now);
    gain.linearRampToValueAtTime(0, now + seconds);
    this.#source.onended = () => this.#gain.disconnect();
    this.#source.stop(now + seconds + AFTER_FADE_SEC);
  }
}
