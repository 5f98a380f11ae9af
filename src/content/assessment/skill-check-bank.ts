/*
 * Builds the four skill check forms from short strings and tuples, and exports them as one bank.
 * Helpers at the end turn these into full items: they split strings, look up the group of a sound,
 * mark tricky words by position and put examples into fixed grammar prompts. The forms are built
 * while the module loads. The helpers can stand below because function declarations are hoisted,
 * but EARLY_STOP_AFTER is a constant that they read, so it must stay above the forms.
 */
import type {
  BlendWord,
  GrammarItem,
  SkillCheckBank,
  SkillCheckForm,
  UnderstandQuestion,
} from '../../rules/assessment/skill/skill-check-bank.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';

// DRAFT: a teacher still has to read the four forms.
// Children are checked one after another and again later, so the forms must stay equally hard: the
// same kind of item in the same place, and passages of short sentences with a turn at the end. A
// sentence is printed in one row: at most 55 characters in a passage, 46 on a grammar card.

const EARLY_STOP_AFTER = 5;

/**
 * The letters string holds each letter of the alphabet once. The sounds string holds 25 graphemes,
 * four from each of the groups 1 to 4 and three from each of 5 to 7, so replace a sound only with
 * one of its own group. The passage is a list of sentences joined with spaces, and the questions
 * refer to sentences by their place in that list.
 */
const FORM_A: SkillCheckForm = {
  form_id: 'A',
  reviewed: false,
  letters: letters('bfkimauxezprdjwsoynhtglqcv'),
  sounds: sounds('m t o p d ai sh b v ee s qu th g ng oa e ch a oi j l z c ar'),
  blend: {
    real_words: blendWords({ jab: 'a', fin: 'i', shed: 'sh', brim: 'br', gulp: 'lp' }),
    nonwords: blendWords({
      zab: 'a',
      hif: 'i',
      jod: 'o',
      yud: 'u',
      heg: 'e',
      shog: 'sh',
      thip: 'th',
      vep: 'v',
      chib: 'ch',
      blim: 'bl',
    }),
    early_stop_after: EARLY_STOP_AFTER,
  },
  read_words: readWords('tin the shop rain said frog lamp they farm loud were sunset'),
  passage: {
    title: 'Ada and the Goat',
    text: [
      'Ada ran to the market with some corn.',
      'A thin goat sat by the road.',
      'Ada fed it one cob and went on.',
      'Then she felt a tug at her bag.',
      'It was the goat!',
      'Ada had to grin, and she fed it the rest.',
    ].join(' '),
    names: ['Ada'],
    tricky: ['one', 'the', 'to', 'by', 'she', 'was', 'some'],
    early_stop_after: EARLY_STOP_AFTER,
  },
  understand: understand(
    [
      ['What did Ada take to the market?', 'Corn.', 0],
      ['Where did the goat sit?', 'By the road.', 1],
      ['What did Ada feel at her bag?', 'A tug.', 3],
    ],
    [
      ['Why did the goat come after Ada?', 'It wanted more corn.', 4],
      ['How did Ada feel about the goat in the end?', 'She liked it. It made her smile.', 5],
    ],
  ),
  grammar: grammar({
    noun: ['The dog is asleep.', 'dog'],
    verb: ['Obi runs to the gate.', 'runs'],
    adjective: ['She has a red bag.', 'red'],
    pronoun: ['Ngozi fell, but she got up.', 'she'],
    magicE: ['tap', 'tape'],
    middleSound: ['bird', 'ir'],
    softLetter: ['c', 'cup, city, cat', 'city'],
    ending: ['-ing', 'clap', 'clapping'],
    sentenceStart: ['the bus is late.', 'The'],
    properNoun: ['We went to enugu by bus.', 'Enugu'],
    endMark: 'Where is my book',
  }),
};

/**
 * Answer sentences count from 0, so the five sentences here are 0 to 4, and both inferential
 * questions rest on the last one. Two questions may share a sentence. Adding or moving a sentence
 * means checking these numbers again.
 */
const FORM_B: SkillCheckForm = {
  form_id: 'B',
  reviewed: false,
  letters: letters('hujxmzcorvfytidqnwbkapesgl'),
  sounds: sounds('r s u k n oa th l h ai v sh e qu t ng i x or f j b w ou er'),
  blend: {
    real_words: blendWords({ wag: 'a', rib: 'i', chop: 'ch', grub: 'gr', mint: 'nt' }),
    nonwords: blendWords({
      zaf: 'a',
      hib: 'i',
      gom: 'o',
      yub: 'u',
      jep: 'e',
      shib: 'sh',
      thog: 'th',
      vot: 'v',
      cheb: 'ch',
      glab: 'gl',
    }),
    early_stop_after: EARLY_STOP_AFTER,
  },
  read_words: readWords('wet she chip coat come drum desk there fork coin many laptop'),
  passage: {
    title: 'Obi Helps Grandma',
    text: [
      'Grandma fell asleep, and her ten hens got out.',
      'They ran along the road and into a shop.',
      'Obi did not run or shout.',
      'He just shook a tin with some corn in it.',
      'All the hens ran back to him to be fed!',
    ].join(' '),
    names: ['Obi'],
    tricky: ['they', 'the', 'he', 'some', 'all', 'to', 'be'],
    early_stop_after: EARLY_STOP_AFTER,
  },
  understand: understand(
    [
      ['Who fell asleep?', 'Grandma.', 0],
      ['Where did the hens go?', 'Into a shop.', 1],
      ['What was in the tin?', 'Corn.', 3],
    ],
    [
      ['Why did the hens run back to Obi?', 'They wanted the corn.', 4],
      ['How will Grandma feel when she wakes up?', 'Happy. Obi got her hens back.', 4],
    ],
  ),
  grammar: grammar({
    noun: ['The pot is hot.', 'pot'],
    verb: ['Ada jumps over the mat.', 'jumps'],
    adjective: ['He has a big fish.', 'big'],
    pronoun: ['Eze ran, but he was late.', 'he'],
    magicE: ['kit', 'kite'],
    middleSound: ['hurt', 'ur'],
    softLetter: ['g', 'gum, germ, goat', 'germ'],
    ending: ['-ed', 'stop', 'stopped'],
    sentenceStart: ['we sat in the shade.', 'We'],
    properNoun: ['My uncle lives in onitsha.', 'Onitsha'],
    endMark: 'What is your name',
  }),
};

/**
 * The tricky list has to follow the passage: “one” is there because of “Then one morning”, and
 * would have to go if that sentence lost it. The word “umbrella” is the only one here that the
 * decodability test expects to be out of reach.
 */
const FORM_C: SkillCheckForm = {
  form_id: 'C',
  reviewed: false,
  letters: letters('osqxkmbralgpwzujydfcethvin'),
  sounds: sounds('d p o s r sh oa g v ai t th qu f ng ee e y i oi k b oo j er'),
  blend: {
    real_words: blendWords({ sag: 'a', dim: 'i', thud: 'th', drip: 'dr', silk: 'lk' }),
    nonwords: blendWords({
      daf: 'a',
      hig: 'i',
      yof: 'o',
      wub: 'u',
      kem: 'e',
      sheb: 'sh',
      thab: 'th',
      vun: 'v',
      chob: 'ch',
      plib: 'pl',
    }),
    early_stop_after: EARLY_STOP_AFTER,
  },
  read_words: readWords('mud was thin seed some swim hand here dark soil other cobweb'),
  passage: {
    title: 'The Red Umbrella',
    text: [
      'Titi got a red umbrella from her sister.',
      'She took it to the farm, but no rain fell.',
      'Then one morning, it began to rain.',
      'By the road, she met six wet chicks.',
      'She kept the rain off them and got wet!',
    ].join(' '),
    names: ['Titi'],
    tricky: ['she', 'to', 'the', 'no', 'one', 'by'],
    early_stop_after: EARLY_STOP_AFTER,
  },
  understand: understand(
    [
      ['Who gave Titi the umbrella?', 'Her sister.', 0],
      ['When did it begin to rain?', 'One morning.', 2],
      ['What did Titi meet by the road?', 'Six wet chicks.', 3],
    ],
    [
      ['Why did Titi get wet?', 'She held her umbrella over the chicks.', 4],
      ['How did Titi feel about the chicks?', 'Sorry for them. They were cold and wet.', 4],
    ],
  ),
  grammar: grammar({
    noun: ['The road is long.', 'road'],
    verb: ['Titi walks to the shop.', 'walks'],
    adjective: ['She has a wet hat.', 'wet'],
    pronoun: ['Nkechi hid, but she was seen.', 'she'],
    magicE: ['not', 'note'],
    middleSound: ['girl', 'ir'],
    softLetter: ['c', 'cow, cell, cut', 'cell'],
    ending: ['-ing', 'swim', 'swimming'],
    sentenceStart: ['my shoes are wet.', 'My'],
    properNoun: ['I gave ngozi my pen.', 'Ngozi'],
    endMark: 'Who has the ball',
  }),
};

/**
 * The last question points to sentence 3 although the one before it points to 4: the number tells
 * where the answer lies, not the order of asking. In the grammar part, “chidi” without its capital
 * is the task itself; correcting it would leave the child nothing to find.
 */
const FORM_D: SkillCheckForm = {
  form_id: 'D',
  reviewed: false,
  letters: letters('phkeybrcntxgljszqaumvfoiwd'),
  sounds: sounds('h n u t m ai th g v or s sh qu b ng oa a ch e ou l c j z ar'),
  blend: {
    real_words: blendWords({ dab: 'a', kit: 'i', chin: 'ch', trot: 'tr', bump: 'mp' }),
    nonwords: blendWords({
      paf: 'a',
      nif: 'i',
      yop: 'o',
      gug: 'u',
      weg: 'e',
      shub: 'sh',
      theg: 'th',
      vob: 'v',
      chab: 'ch',
      slib: 'sl',
    }),
    early_stop_after: EARLY_STOP_AFTER,
  },
  read_words: readWords('bus are shut nail you step belt one horn shout any hilltop'),
  passage: {
    title: 'Emeka Tells the Truth',
    text: [
      'Emeka hit the milk jug with his bag.',
      'It fell, and the milk ran all over the mat.',
      'Mama was angry with the cat.',
      'But Emeka went up to her and said it was him.',
      'She fed the cat and got Emeka a mop!',
    ].join(' '),
    names: ['Emeka'],
    tricky: ['the', 'all', 'was', 'to', 'said', 'she'],
    early_stop_after: EARLY_STOP_AFTER,
  },
  understand: understand(
    [
      ['What did Emeka hit with his bag?', 'The milk jug.', 0],
      ['Where did the milk go?', 'All over the mat.', 1],
      ['Who was Mama angry with?', 'The cat.', 2],
    ],
    [
      ['Why did Emeka get a mop?', 'To clean up the milk.', 4],
      ['How did Emeka feel when Mama was angry with the cat?', 'Bad. The cat did not do it.', 3],
    ],
  ),
  grammar: grammar({
    noun: ['The box is old.', 'box'],
    verb: ['Eze climbs up the hill.', 'climbs'],
    adjective: ['He has a new pen.', 'new'],
    pronoun: ['Uche lost, but he was happy.', 'he'],
    magicE: ['can', 'cane'],
    middleSound: ['turn', 'ur'],
    softLetter: ['g', 'got, giant, gap', 'giant'],
    ending: ['-ed', 'drop', 'dropped'],
    sentenceStart: ['it rained all day.', 'It'],
    properNoun: ['I sat next to chidi in class.', 'Chidi'],
    endMark: 'When is the match',
  }),
};

/**
 * The order of the forms counts, because the test compares their ids in sequence with
 * SKILL_CHECK_FORMS.
 */
export const skillCheckBank: SkillCheckBank = {
  bank_id: 'IG_EN_DIAGNOSTIC_V1',
  version: '1.0.0',
  forms: [FORM_A, FORM_B, FORM_C, FORM_D],
};

/**
 * Spreading the string makes one item of each character, so “bfk” gives b, f, k. A space or comma
 * in it would become an item too.
 */
function letters(order: string): SkillCheckForm['letters'] {
  return { items: [...order], early_stop_after: EARLY_STOP_AFTER };
}

/**
 * Single spaces part the graphemes, which lets “sh” or “ng” stay whole. A double space would pass
 * an empty grapheme to groupOf.
 */
function sounds(graphemes: string): SkillCheckForm['sounds'] {
  const items = graphemes.split(' ').map(grapheme => ({ grapheme, group: groupOf(grapheme) }));
  return { items, early_stop_after: EARLY_STOP_AFTER };
}

/**
 * A phoneme may list several spellings, parted by spaces, and the first phoneme that has this one
 * decides the group. A grapheme that no phoneme has makes the lookup throw while the module loads,
 * so a typing error in a form shows at once.
 */
function groupOf(grapheme: string): number {
  // The split makes the match exact: “s” does not match “sh”.
  return PHONEMES.find(sound => sound.grapheme.split(' ').includes(grapheme))!.jolly_group;
}

/** Each word with the letters that it tests. */
function blendWords(focusOfWord: Readonly<Record<string, string>>): BlendWord[] {
  // { jab: 'a' } becomes one item with word “jab” and focus “a”. Items keep the order in which the
  // words are written. As the words are keys, one list cannot hold the same word twice.
  return Object.entries(focusOfWord).map(([word, focus]) => ({ word, focus }));
}

/** Every third word, from the second on, is a tricky one. */
function readWords(words: string): SkillCheckForm['read_words'] {
  // In “tin the shop rain said frog” the places 1 and 4, counted from 0, are “the” and “said”, so
  // those are tricky. Twelve words give four tricky and eight decodable ones. Adding or removing a
  // word in the middle shifts the kind of all that follow.
  const items = words
    .split(' ')
    .map((word, i) => ({ word, kind: i % 3 === 1 ? ('TRICKY' as const) : ('DECODABLE' as const) }));
  return { items, early_stop_after: EARLY_STOP_AFTER };
}

/**
 * The number is the place of the sentence in the passage, counted from 0.
 */
type Question = readonly [prompt: string, answer: string, answerSentence: number];

function understand(
  literal: readonly Question[],
  inferential: readonly Question[],
): SkillCheckForm['understand'] {
  // The kind comes from the list that a question stands in, so moving a question to the other list
  // is enough to change it.
  const ofKind = (kind: UnderstandQuestion['kind'], questions: readonly Question[]) =>
    questions.map(([prompt, answer, answer_sentence]) => ({
      kind,
      prompt,
      answer,
      answer_sentence,
    }));
  return {
    questions: [...ofKind('LITERAL', literal), ...ofKind('INFERENTIAL', inferential)],
    retell_prompt: 'Tell me the story in one sentence.',
  };
}

/**
 * First what the child sees, then the answer that is expected.
 */
type Shown = readonly [show: string, answer: string];

/** What differs from form to form; the rules and their prompts are the same in all. */
interface GrammarExamples {
  noun: Shown;
  verb: Shown;
  adjective: Shown;
  pronoun: Shown;
  /**
   * The word without its e, then with it: “tap”, “tape”.
   */
  magicE: Shown;
  /**
   * The letters must occur in the word, or no gap can be cut into it.
   */
  middleSound: readonly [word: string, letters: 'er' | 'ir' | 'ur'];
  /**
   * Three words are shown, and just one has the soft sound: “city” among “cup, city, cat”.
   */
  softLetter: readonly [letter: 'c' | 'g', show: string, answer: string];
  /**
   * The words in use all double their last letter, as in “clap”, “clapping”, so the item tests
   * more than adding the ending.
   */
  ending: readonly [ending: '-ing' | '-ed', show: string, answer: string];
  sentenceStart: Shown;
  /**
   * The sentence has the name in lower case; the answer has it with its capital.
   */
  properNoun: Shown;
  /** A question without its mark. */
  endMark: string;
}

/**
 * Makes eleven items in a fixed order, so that the same place tests the same rule in each form. A
 * form supplies only its examples; a change to a prompt here reaches all four.
 */
function grammar(examples: GrammarExamples): SkillCheckForm['grammar'] {
  const [word, middle] = examples.middleSound;
  // The rest of the tuple is already a pair of show and answer: ['c', 'cup, city, cat', 'city']
  // gives the letter c and ['cup, city, cat', 'city']. The letter also picks the sound in the
  // prompt, s for c and j for g.
  const [letter, ...softLetter] = examples.softLetter;
  const [ending, ...endingWord] = examples.ending;
  const item = (
    category: GrammarItem['category'],
    rule: string,
    prompt: string,
    [show, answer]: Shown,
  ): GrammarItem => ({ category, rule, prompt, show, answer });
  // For “bird” with “ir” the card shows “b__d: er, ir or ur?”, while the prompt says the whole
  // word. Only the first match is replaced.
  return {
    items: [
      item('parts_of_speech', 'noun', 'Point to the naming word (the noun).', examples.noun),
      item('parts_of_speech', 'verb', 'Point to the doing word (the verb).', examples.verb),
      item(
        'parts_of_speech',
        'adjective',
        'Point to the describing word (the adjective).',
        examples.adjective,
      ),
      item(
        'parts_of_speech',
        'pronoun',
        'Point to the word that stands for a name (the pronoun).',
        examples.pronoun,
      ),
      item(
        'spelling',
        'magic_e',
        'Put a magic e at the end of this word. What does it say now?',
        examples.magicE,
      ),
      item('spelling', 'er_ir_ur', `Which letters are missing in "${word}"?`, [
        `${word.replace(middle, '__')}: er, ir or ur?`,
        middle,
      ]),
      item(
        'spelling',
        'soft_c_g',
        `Point to the word where ${letter} says ${letter === 'c' ? 's' : 'j'}.`,
        softLetter,
      ),
      item('spelling', 'ed_ing', `Add ${ending} to this word. How do you spell it?`, endingWord),
      item(
        'capitalisation',
        'sentence_start',
        'Which word in this sentence needs a capital letter?',
        examples.sentenceStart,
      ),
      item(
        'capitalisation',
        'igbo_proper_noun',
        'Which name needs a capital letter?',
        examples.properNoun,
      ),
      item('punctuation', 'end_punctuation', 'What is missing at the end of this sentence?', [
        examples.endMark,
        'a question mark (?)',
      ]),
    ],
    tracks: ['INT', 'ADV'],
  };
}
