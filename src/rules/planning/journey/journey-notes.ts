/*
 * Writes the instructions by which an adult teaches each step of a sound journey. `journeyNotes`
 * flattens the journey with `journeyStepList` and takes each text from `howToTeach`, and
 * `journeyNoteLine` puts a finished note on one line. The example words come from the steps
 * themselves, but the keys and screen behaviour are fixed prose that has to be kept in line by
 * hand.
 */
import {
  JOURNEY_STEP_NAMES,
  type JourneyStep,
  journeyStepList,
  type SoundJourney,
} from './sound-journey.ts';

/** How an adult teaches one step of a sound journey. */
export interface JourneyNote {
  /**
   * The id of the sound, such as c_k, not a spelling.
   */
  readonly sound: string;
  /** The step's place among those of its sound, from 1. */
  readonly no: number;
  readonly name: string;
  readonly how: string;
}

/**
 * `index` starts again at 0 in each unit, so the numbers restart at 1 with every sound.
 */
export function journeyNotes(journey: SoundJourney): JourneyNote[] {
  return journeyStepList(journey).map(({ sound, step, index }) => ({
    sound,
    no: index + 1,
    name: JOURNEY_STEP_NAMES[step.kind],
    how: howToTeach(step, sound),
  }));
}

export function journeyNoteLine({ sound, no, name, how }: JourneyNote): string {
  return `${sound} · ${no} ${name} — ${how}`;
}

/**
 * There is no default case: under strict null checks a new step kind without a text here fails to
 * compile.
 */
function howToTeach(step: JourneyStep, sound: string): string {
  switch (step.kind) {
    case 'STORY':
      return 'Space plays and pauses the story (it starts paused). The children listen and watch; do not stop to explain the letter yet.';
    case 'GESTURE':
      return `Space says the pure /${sound}/ and replays the writing animation. Do the action together, then write the letter in the air and on your palm, starting at the dot.`;
    case 'FIRST_SOUND': {
      const words = step.words.map(({ word }) => word).join(' or ');
      return `Listening for the first sound, not blending. Tap ${words} to hear /${sound}/ and ask: “Which sound do you hear first?”. Blending starts after a and t are taught, and uses only sounds already taught.`;
    }
    case 'BLEND': {
      const words = inTurn(step.words.map(({ word }) => word));
      // Words are parted by semicolons and sounds by arrows, as in “c_k → a → t; c_k → i → t”.
      const sounds = step.words.map(({ phonemes }) => phonemes.join(' → ')).join('; ');
      return `Blend ${words}: → or Space plays the sounds one at a time (${sounds}; the child says each as it lights), then reads the whole word, then goes on to the next word. ← steps back; one more → moves on.`;
    }
    case 'SEGMENT':
      return `Segment ${inTurn(step.words)} with the arm: Space lights the next point (shoulder, elbow, wrist); the children tap it and say the sound, then slide the hand down the arm and say the word. → goes on to the next word. After the last word comes Listen and build with the same words: Space says the word, the children build it with caps, then Space again shows the answer; → goes on.`;
    case 'SONG':
      return 'Space plays and pauses the song (install it in Teach › Songs first). Sing along with the gesture.';
  }
}

/**
 * Needs only a `word` field, so it serves both the blending and the arm-tapping words: “cat” then
 * “kit”.
 */
function inTurn(words: readonly { readonly word: string }[]): string {
  return words.map(({ word }) => `“${word}”`).join(' then ');
}
