import { soundButtonWord } from '../../rules/course/lesson/lesson-builders.ts';
import type { ArmTapWord, GroupWidget } from '../../rules/course/lesson/lesson-script.ts';
import type { RedAlert } from '../../rules/course/lesson/red-alert-lines.ts';
import type { SoundButtonWord } from '../../rules/course/words/sound-buttons.ts';
import { type GlossedWord, IGBO_WORDS } from './igbo-words.ts';

/*
 * The tools of the group stations. Words are written in their sounds, such as `r|ai|n g|oa|t`; a made-up
 * one has a star, `*f|r|i|m`.
 */

/** The named words also show their Igbo. */
export function soundButtons(words: string, ...glossed: readonly GlossedWord[]): GroupWidget {
  return { type: 'SOUND_BUTTONS', words: wordsOf(words, glossed) };
}

/** Each word differs from the one before in one sound. */
export function wordChain(words: string): GroupWidget {
  return { type: 'WORD_CHAIN', words: wordsOf(words) };
}

/** Listen, build with bottle caps, then look. */
export function dictation(words: string): GroupWidget {
  return { type: 'MASK_DICTATION', words: wordsOf(words) };
}

export function armTaps(...words: readonly ArmTapWord[]): GroupWidget {
  return { type: 'ARM_TAP', words };
}

/** Which word did you hear? */
export function soundPairs({ pairs }: Pick<RedAlert, 'pairs'>): GroupWidget {
  return { type: 'MINIMAL_PAIRS', pairs: pairs.map(({ left, right }) => ({ left, right })) };
}

export function trickyWords(words: string): GroupWidget {
  return { type: 'TRICKY_WORDS', words: words.split(' ') };
}

/** The youngest always see the sound buttons under their sentences. */
export function sentencesWithButtons(...lines: readonly string[]): GroupWidget {
  return { type: 'SENTENCES', lines, hide_buttons: false };
}

/** Read once with the buttons, then without. */
export function sentences(...lines: readonly string[]): GroupWidget {
  return { type: 'SENTENCES', lines, hide_buttons: true };
}

function wordsOf(specs: string, glossed: readonly GlossedWord[] = []): SoundButtonWord[] {
  return specs.split(' ').map(spec => {
    if (spec.startsWith('*')) return soundButtonWord(spec.slice(1), { made_up: true });
    const gloss = glossed.find(word => word === spec.replaceAll('|', ''));
    return soundButtonWord(spec, gloss && { igbo_gloss: IGBO_WORDS[gloss] });
  });
}
