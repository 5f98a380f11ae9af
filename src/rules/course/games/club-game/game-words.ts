import { type GameContent, type GameScreen, SCRIPT_ADULTS } from '../../lesson/lesson-script.ts';

type Words = Pick<GameContent, 'tiers' | 'alien_words'>;
type AdultTexts = Pick<GameScreen, 'teacher_actions' | 'teacher_cues' | 'student_actions'>;

/** Between the two words of a pair. */
const PAIR_SIGN = ' · ';

/**
 * The words that a game can use: made-up ones belong to one game only. Another is about pairs and a third about whole
 * lines, whose words the others take one by one.
 */
export function wordsOfGame(
  game_id: string,
  words: readonly string[],
  madeUp: readonly string[] = [],
): string[] {
  if (game_id === 'JUMP_LEFT_RIGHT') return words.filter(word => word.includes(PAIR_SIGN));
  const readable = words.flatMap(word => word.split(PAIR_SIGN));
  const single = [
    ...new Set(game_id === 'COPY_MY_VOICE' ? readable : readable.flatMap(wordsOfLine)),
  ];
  return game_id === 'REAL_OR_ALIEN' ? single : single.filter(word => !madeUp.includes(word));
}

/** What a class plays with: its own words, and only where none suit the game those of the lesson that brought it. */
export function wordsOfClass(
  game_id: string,
  own: readonly string[],
  ofLead: readonly string[],
  madeUp: readonly string[],
): string[] {
  const fitting = wordsOfGame(game_id, own, madeUp);
  return fitting.length > 0 ? fitting : wordsOfGame(game_id, ofLead, madeUp);
}

/** Without names, and without the little words that every line has. */
function wordsOfLine(line: string): readonly string[] {
  return line.includes(' ') ? (line.match(/\b[a-z]{4,}\b/g) ?? []) : [line];
}

export function hasWordsFor(game_id: string, { tiers, alien_words = [] }: Words): boolean {
  if (game_id === 'REAL_OR_ALIEN') return alien_words.length > 0;
  const lists = [tiers.B1, tiers.B2, tiers.INT_ADV];
  return (
    game_id !== 'JUMP_LEFT_RIGHT' || lists.every(list => wordsOfGame(game_id, list).length > 0)
  );
}

/** In their own lessons these two are about certain sounds, which other words may not have. */
const RULES_FOR_ANY_WORDS: Readonly<
  Partial<Record<string, { readonly action: string; readonly cue: string; readonly ALL: string }>>
> = {
  STAND_UP: {
    action:
      'Show a card, let each group read its word in a whisper, and call one of the words: the group that has it stands up, says it together and sits down.',
    cue: 'Call one word. The group that has it stands, says it and sits.',
    ALL: 'Read your word. Hear it? Stand up!',
  },
  STAND_OR_SQUAT: {
    action:
      'Show a card, let each group read its word in a whisper, and call a sound, mostly one from the card: groups whose word has it stand, and the others squat.',
    cue: 'Call a sound, mostly from the card. In the word: stand. If not: squat.',
    ALL: 'Is the sound in your word? Stand! If not, squat!',
  },
};

const HELPERS = {
  A2: 'Help the circle and square groups: point to their word, and say only its first sound when they are stuck.',
  A3: 'Help the triangle and diamond groups: point to their word, and say only its first sound when they are stuck.',
};
const HELPER_CUES = {
  A2: 'Circle and square: point to their word, give the first sound.',
  A3: 'Triangle and diamond: point to their word, give the first sound.',
};

/** Few lessons have words for these two. Only A3 then tells the older readers what to look for in them. */
const A3_IN_CHOOSY_GAMES: Readonly<
  Partial<Record<string, { readonly action: string; readonly cue: string }>>
> = {
  REAL_OR_ALIEN: {
    action:
      'Let the triangle and diamond groups blend their word before they vote. When they call it real, ask for a sentence with it.',
    cue: 'Triangle and diamond: blend the word, then vote.',
  },
  JUMP_LEFT_RIGHT: {
    action:
      'Let the triangle and diamond groups read both words before they jump. When it is too easy, let one of them call the word.',
    cue: 'Triangle and diamond: read both words, then listen.',
  },
};

/** What a lesson ends with in its game: it invites the families, or the children get their certificates. */
const ENDINGS = {
  action: { start: 'At the end,', pattern: /(?:; a|\bA)t the end, ([^.]+\.)/ },
  cue: { start: 'End:', pattern: /\bEnd: (.+)$/ },
};

/**
 * A lesson's texts name its own words; these hold when its game is played with those of another. The ending of the
 * lesson that is taught stays, whichever game it is.
 */
export function textsForAnyWords(
  game_id: string,
  game: AdultTexts,
  taught: AdultTexts = game,
): AdultTexts {
  const { teacher_actions, teacher_cues, student_actions } = plainTexts(game_id, game);
  const cues =
    teacher_cues && withEnding(teacher_cues, taught.teacher_cues ?? teacher_cues, ENDINGS.cue);
  return {
    teacher_actions: withEnding(teacher_actions, taught.teacher_actions, ENDINGS.action),
    ...(cues && { teacher_cues: cues }),
    student_actions,
  };
}

function plainTexts(
  game_id: string,
  { teacher_actions, teacher_cues, student_actions }: AdultTexts,
): AdultTexts {
  const forA3 = A3_IN_CHOOSY_GAMES[game_id];
  if (forA3) {
    return {
      teacher_actions: { ...teacher_actions, A3: forA3.action },
      ...(teacher_cues && { teacher_cues: { ...teacher_cues, A3: forA3.cue } }),
      student_actions,
    };
  }
  const rule = RULES_FOR_ANY_WORDS[game_id];
  return {
    teacher_actions: { ...HELPERS, A1: rule?.action ?? teacher_actions.A1 },
    ...(teacher_cues && { teacher_cues: { ...HELPER_CUES, A1: rule?.cue ?? teacher_cues.A1 } }),
    student_actions: rule ? { ALL: rule.ALL } : student_actions,
  };
}

function withEnding(
  texts: AdultTexts['teacher_actions'],
  taught: AdultTexts['teacher_actions'],
  { start, pattern }: (typeof ENDINGS)['cue'],
): AdultTexts['teacher_actions'] {
  const ended = SCRIPT_ADULTS.flatMap(adult => {
    const ending = pattern.exec(taught[adult])?.[1];
    const text = texts[adult];
    return !ending || text.includes(ending) ? [] : [[adult, `${text} ${start} ${ending}`]];
  });
  return { ...texts, ...Object.fromEntries(ended) };
}
