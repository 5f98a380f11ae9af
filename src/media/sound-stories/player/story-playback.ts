import { signal } from '@preact/signals';
import { clamp } from '../../../base/clamp.ts';
import {
  type CueTiming,
  captionAt,
  type StoryCue,
} from '../../../rules/media/sound-stories/cue-timing.ts';

/** A line or an effect that has been started. */
export interface LiveClip {
  pause(): void;
  /** Goes on where it was; a clip that has ended stays silent. */
  resume(): void;
}

export interface StoryOutput {
  draw(t: number): void;
  /** Gives nothing for what the story can't pause: the sound itself, or a missing clip. */
  start(cue: StoryCue): LiveClip | null;
  /** The story is about to be heard. */
  announce(): void;
}

/** After a hidden window or a long frame the story goes on where it was, not with a burst of cues. */
const LONGEST_STEP_SEC = 0.1;

/** The clock of one story, and the cues that it starts on its way. */
export class StoryPlayback {
  readonly timing: CueTiming;
  readonly isPlaying = signal(false);
  // What the player shows of the position. In most frames none of it changes, and no component wakes.
  readonly caption = signal<string | null>(null);
  readonly wholeSeconds = signal(0);
  readonly tenths = signal(0);
  readonly isAtEnd = signal(false);
  readonly #output: StoryOutput;
  #position = 0;
  #fired = new Set<string>();
  #clips: LiveClip[] = [];

  constructor(timing: CueTiming, output: StoryOutput) {
    this.timing = timing;
    this.#output = output;
    this.#moveTo(0);
  }

  get position(): number {
    return this.#position;
  }

  advance(seconds: number): void {
    if (!this.isPlaying.value) return;
    const { length, cues } = this.timing;
    const t = Math.min(length, this.#position + clamp(seconds, 0, LONGEST_STEP_SEC));
    for (const cue of cues) {
      if (cue.at > t || this.#fired.has(cue.name)) continue;
      this.#fired.add(cue.name);
      const clip = this.#output.start(cue);
      if (clip) this.#clips.push(clip);
    }
    if (t >= length) this.isPlaying.value = false;
    this.#moveTo(t);
  }

  seek(seconds: number): void {
    this.#dropClips();
    const t = clamp(seconds, 0, this.timing.length);
    this.#fired = new Set(this.timing.cues.filter(cue => cue.at <= t).map(cue => cue.name));
    this.#moveTo(t);
  }

  play(): void {
    if (this.isPlaying.value) return;
    if (this.isAtEnd.value) this.seek(0);
    this.isPlaying.value = true;
    this.#output.announce();
    for (const clip of this.#clips) clip.resume();
  }

  pause(): void {
    this.isPlaying.value = false;
    for (const clip of this.#clips) clip.pause();
  }

  close(): void {
    this.isPlaying.value = false;
    this.#dropClips();
  }

  #dropClips(): void {
    for (const clip of this.#clips.splice(0)) clip.pause();
  }

  #moveTo(t: number): void {
    this.#position = t;
    this.caption.value = captionAt(this.timing, t);
    this.wholeSeconds.value = Math.floor(t);
    this.tenths.value = Math.round(t * 10) / 10;
    this.isAtEnd.value = t >= this.timing.length;
    this.#output.draw(t);
  }
}
