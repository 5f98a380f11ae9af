import { batch, type Signal, signal } from '@preact/signals';
import { sleep } from '../../../base/sleep.ts';
import { playPhoneme, speakText } from '../../../media/audio/playback.ts';
import type { ArmTapWord } from '../../../rules/course/lesson/lesson-script.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import type { SoundButtonWord } from '../../../rules/course/words/sound-buttons.ts';
import type { JourneyWord } from '../../../rules/planning/journey/sound-journey.ts';
import {
  type JourneyUnit,
  journeyStepList,
  type PlacedStep,
} from '../../../rules/planning/journey/sound-journey.ts';

const BLEND_GAP_MS = 450;

/** Where the class is inside one step of a journey. */
interface StepPlace {
  /** Of the words to blend; or of those to tap, followed by those to build. */
  readonly word: number;
  /** 0 before the first sound, then the sound that is lit, then one more for the whole word. */
  readonly blend: number;
  readonly arm: number;
  readonly heard: boolean;
  readonly revealed: boolean;
}

const STEP_START: StepPlace = { word: 0, blend: 0, arm: 0, heard: false, revealed: false };

/** Walks a class through the steps of its new sounds, and says each sound and word as it comes. */
export class JourneyWalk {
  readonly steps: readonly PlacedStep[];
  readonly at: Signal<number>;
  readonly place = signal(STEP_START);
  /** The last word that was said to be tapped or built. */
  readonly said = signal<string | null>(null);
  /** Raised by whatever ends a running row of sounds. */
  #sequence = 0;

  constructor(journey: readonly JourneyUnit[], start = 0) {
    this.steps = journeyStepList(journey);
    this.at = signal(start);
  }

  get current(): PlacedStep {
    return this.steps[this.at.value]!;
  }

  get blendWord(): JourneyWord | undefined {
    const { step } = this.current;
    return step.kind === 'BLEND' ? step.words[this.place.value.word] : undefined;
  }

  get armWord(): ArmTapWord | undefined {
    const { step } = this.current;
    return step.kind === 'SEGMENT' ? step.words[this.place.value.word] : undefined;
  }

  get buildWord(): SoundButtonWord | undefined {
    const { step } = this.current;
    return step.kind === 'SEGMENT'
      ? step.build[this.place.value.word - step.words.length]
      : undefined;
  }

  goTo(at: number): boolean {
    if (!this.steps[at] || at === this.at.value) return false;
    this.stopSounds();
    batch(() => {
      this.at.value = at;
      this.place.value = STEP_START;
    });
    this.sayArmWord();
    return true;
  }

  step(delta: -1 | 1): boolean {
    const { step } = this.current;
    if (
      step.kind === 'BLEND' &&
      (delta > 0 ? this.#blendOn(step.words) : this.#blendBack(step.words))
    )
      return true;
    const word = this.place.value.word + delta;
    if (step.kind === 'SEGMENT' && word >= 0 && word < 2 * step.words.length) {
      this.place.value = { ...STEP_START, word };
      this.sayArmWord();
      return true;
    }
    return this.goTo(this.at.value + delta);
  }

  /** As a step, but after the last word it starts over. */
  blendAround(): void {
    const { step } = this.current;
    if (step.kind !== 'BLEND' || this.#blendOn(step.words)) return;
    this.place.value = STEP_START;
    this.#blendOn(step.words);
  }

  /** The short sounds one after another, and then the word. */
  async playBlend({ word, phonemes }: JourneyWord): Promise<void> {
    const own = ++this.#sequence;
    for (const id of phonemes) {
      await playSound(id, true);
      await sleep(BLEND_GAP_MS);
      if (own !== this.#sequence) return;
    }
    await speakText(word.word);
  }

  pressSound(id: string): void {
    this.stopSounds();
    void playSound(id);
  }

  stopSounds(): void {
    this.#sequence += 1;
  }

  sayArmWord(): void {
    if (this.armWord) this.#say(this.armWord.word);
  }

  /** Says the word, then shows and says it, then covers it again. */
  tapMask(): void {
    const { heard, revealed } = this.place.value;
    this.change({ heard: !revealed, revealed: heard && !revealed });
    if (!revealed && this.buildWord) this.#say(this.buildWord.word);
  }

  change(changes: Partial<StepPlace>): void {
    this.place.value = { ...this.place.value, ...changes };
  }

  #say(word: string): void {
    this.said.value = word;
    void speakText(word);
  }

  #blendOn(words: readonly JourneyWord[]): boolean {
    this.stopSounds();
    const { word, blend } = this.place.value;
    const isRead = blend > (words[word]?.phonemes.length ?? 0);
    const next = isRead ? { word: word + 1, blend: 1 } : { word, blend: blend + 1 };
    const shown = words[next.word];
    if (!shown) return false;
    this.change(next);
    const sound = shown.phonemes[next.blend - 1];
    void (sound ? playSound(sound) : speakText(shown.word.word));
    return true;
  }

  #blendBack(words: readonly JourneyWord[]): boolean {
    this.stopSounds();
    const { word, blend } = this.place.value;
    const before = words[word - 1];
    if (blend > 0) this.change({ blend: blend - 1 });
    else if (before) this.change({ word: word - 1, blend: before.phonemes.length + 1 });
    return blend > 0 || before !== undefined;
  }
}

async function playSound(id: string, short = false): Promise<void> {
  const index = PHONEMES.findIndex(phoneme => phoneme.id === id);
  if (index >= 0) await playPhoneme(PHONEMES[index]!, index, { short });
}
