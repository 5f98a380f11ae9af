import type { ClassGameId } from './class-game-ids.ts';

/** A line on the big screen: Igbo first, with the same in English. */
export interface GameCue {
  readonly igbo: string;
  readonly en: string;
}

const cue = (igbo: string, en: string): GameCue => ({ igbo, en });

export const TRAP_BUSTER_CUES = {
  READY: cue('Gee ntị!', 'Listen!'),
  LISTEN: cue('Gosi m!', 'Point to 1 or 2!'),
  REVEAL: cue('Lee!', 'Look!'),
};
export const TRAP_BUSTER_DONE = cue('Daalụ!', 'Dez crossed the river!');

export const BASKET_CUES = {
  WHEEL: cue('Kwadebe!', 'Get ready to pass the basket!'),
  SPIN: cue('Nyefee nkata!', 'Pass the basket!'),
  LANDED: cue('Kwuo ya!', 'Say the sound and do the action!'),
};
export const BASKET_DONE = cue('Daalụ!', 'Every sound had a turn!');

export const LETTER_JUMP_CUES = {
  CLUE: cue('Gee ntị!', 'Listen to the word!'),
  JUMP: cue('Wụlie!', 'Jump to the sound!'),
  ANSWER: cue('Lee!', 'Look!'),
};
export const LETTER_JUMP_DONE = cue('Daalụ!', 'Great jumping, everyone!');

export const SHELL_FLIP_TEXTS = {
  PLAY: cue('Kpọọ nọmba abụọ!', 'Call two numbers!'),
  PAIR: cue('Ọ dị mma!', 'A pair!'),
  MISS: cue('Ọzọ!', 'Not a pair. Try again!'),
  DONE: cue('Daalụ!', 'All the pairs are found!'),
};

export const TIC_TAC_TOE_TEXTS = {
  PLAY: cue('Gụọ!', 'Pick a number and read the word!'),
  CLASS_LINE: cue('Daalụ!', 'Three in a line!'),
  DEZ_LINE: cue('Ọzọ!', 'Dez made a line. Play again!'),
  FULL: cue('Daalụ!', 'The board is full. Good reading!'),
};

export const MIND_MAP_TEXTS = {
  PLAY: cue('Kwuo!', 'What do you know?'),
  DONE: cue('Daalụ!', 'Look at all our ideas!'),
};

export const CORRECT_NEXT_TEXTS = {
  PLAY: cue('Chọta ya!', 'Find the wrong word!'),
  DONE: cue('Ọ dị mma!', 'Fixed!'),
  /** The mark on a picked word that is right. */
  FINE: 'OK',
  PAGE: cue('Daalụ!', 'Our class page'),
};

/** The titles of the mind map's four zones. */
export const MIND_MAP_ZONE_NAMES = {
  WORD: 'Words',
  SPELLING: 'Spell it',
  SENTENCE: 'Sentences',
  PARAGRAPH: 'A little story',
} as const;

/** The button on the teacher's controls that leads on from each phase of a game. */
export const PHASE_BUTTON_LABELS = {
  READY: 'I said it: class points',
  LISTEN: 'Reveal',
  REVEAL: 'Next round',
  WHEEL: 'Spin the wheel',
  SPIN: 'Stop the wheel',
  LANDED: 'Next round',
  CLUE: 'I said it: start 5 s',
  JUMP: 'Show the answer',
  ANSWER: 'Next round',
  PLAY: 'Finish this round',
  DONE: 'Next round',
} as const;

/** The call and response that make the class quiet. */
export const ATTENTION_CALL = {
  CHAKPII: cue('Ifochakpii!', 'Teacher calls'),
  WAA: cue('Waa!', 'Everyone answers'),
  needs_review: true,
} as const;

export const EYE_REST_CALL = { ...cue('Bilie!', 'Look far away'), needs_review: true } as const;
export const EYE_REST_HINT = 'Time for an eye rest (Z)';

/** How far the class has come, for the teacher's controls. */
export function gameProgressLine(game: ClassGameId, done: number, track: number): string {
  switch (game) {
    case 'FLIP':
      return `Boards done: ${done} of ${track}`;
    case 'MIND_MAP':
      return `Themes done: ${done} of ${track}`;
    case 'CORRECT_NEXT':
      return `Rounds done: ${done} of ${track}`;
    case 'BASKET':
      return `Wheel: ${done} of ${track} turns`;
    case 'LETTER_JUMP':
      return `Jumps: ${done} of ${track} words`;
    case 'TRAP_BUSTER':
      return `Dez: ${done} of ${track} stones`;
  }
}
