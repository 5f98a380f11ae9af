/*
 * Holds the three reading forms as data and passes them, as one bundle, through checkWaveBundle
 * while the module loads. Each form has a gate of short tasks, two grids and a story with
 * questions; the helpers at the end turn rows of text into grids and add the 60-second limit and
 * the length of the first line. Texts and numbers hang together, since watch lists and unlock
 * points count words through the whole text. The placement bundle goes into the check too, or null
 * when it did not pass its own, so callers must look at the result before they use a form.
 */
import { checkWaveBundle } from '../../rules/assessment/big/check-wave-bundle.ts';
import type { TimedGrid, WaveBundle, WaveForm } from '../../rules/assessment/big/wave-bundle.ts';
import type { WatchIndex } from '../../rules/assessment/placement/placement-bundle.ts';
import { passageOf } from './passage.ts';
import { placementBundle } from './placement.ts';

// DRAFT: an Igbo-speaking teacher still has to read the Igbo questions and answers.
// Each line is one sentence and is printed in one row: at most 58 characters in a paragraph, 62 in
// a passage. A child meets a different form in every round, so all three must stay equally hard.

const FORM_A: WaveForm = {
  form_id: 'WAVE_A',
  label: 'Wave Form A (Emeka / Uche)',
  needs_review: true,
  gate: {
    paragraph: {
      ...passageOf(
        [
          'Emeka had lost his best cap.',
          'The class got up to help him look for it.',
          'Then all the girls began to grin.',
          'The cap was on his head all the time!',
        ],
        [
          { index: 2, tag_hint: 'E-cd', note: 'lost (last t dropped)' },
          { index: 6, tag_hint: 'A-th', note: 'The (/ð/ -> [d])' },
          { index: 16, tag_hint: 'A-th', note: 'Then (/ð/ -> [d])' },
          { index: 22, tag_hint: 'E-ep', note: 'grin (extra vowel in gr)' },
        ],
      ),
      early_stop_sentence_end_index: 5,
    },
    real_words: [
      { word: 'hen', structure: 'CVC', target_check: 'short_e_coda_n' },
      { word: 'sit', structure: 'CVC', target_check: 'short_i_coda_t' },
      { word: 'mud', structure: 'CVC', target_check: 'vowel_strut_coda_d' },
      { word: 'flag', structure: 'CCVC', target_check: 'onset_cluster_fl' },
      { word: 'ship', structure: 'CVC_DIGRAPH', target_check: 'digraph_sh_onset' },
    ],
    nonwords: {
      practice_item: 'dop',
      items: [
        { word: 'kad', phonemes: ['k', 'æ', 'd'] },
        { word: 'hef', phonemes: ['h', 'ɛ', 'f'] },
        { word: 'bil', phonemes: ['b', 'ɪ', 'l'] },
        { word: 'rop', phonemes: ['r', 'ɒ', 'p'] },
        { word: 'fum', phonemes: ['f', 'ʌ', 'm'] },
      ],
    },
    letter_sounds: [
      { grapheme: 's', display_alt: 's', target_ipa: '/s/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
      { grapheme: 'a', display_alt: 'a', target_ipa: '/æ/', igbo_trap_type: 'SHORT_VOWEL' },
      { grapheme: 't', display_alt: 't', target_ipa: '/t/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
      { grapheme: 'm', display_alt: 'm', target_ipa: '/m/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
      { grapheme: 'd', display_alt: 'd', target_ipa: '/d/', igbo_trap_type: 'MIRROR_BD' },
      { grapheme: 'h', display_alt: 'h', target_ipa: '/h/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
      { grapheme: 'o', display_alt: 'o', target_ipa: '/ɒ/', igbo_trap_type: 'SHORT_VOWEL' },
      { grapheme: 'g', display_alt: 'g', target_ipa: '/ɡ/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
      { grapheme: 'b', display_alt: 'b', target_ipa: '/b/', igbo_trap_type: 'MIRROR_BD' },
      { grapheme: 'j', display_alt: 'j', target_ipa: '/dʒ/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
    ],
  },
  letter_grid: letterGrid([
    's a t i m p n o d e',
    'c k g u r h b f l j',
    'w v x y z sh ch th ng qu',
    'ai ee ie oa oo ar or er oi ou',
    'b l e f d ue r p u v',
  ]),
  nonword_grid: nonwordGrid([
    'nak mip rog lep dus',
    'kib mof saf deg mub',
    'jat vek wim jub vod',
    'yog vit zan jeb vup',
    'zep jop yug vab jid',
    'zib yav zob yed zum',
  ]),
  orf: {
    title: 'Uche Plants Corn',
    ...timedPassage(
      [
        'Uche and his grandpa plant corn on the farm.',
        'Soon, hungry birds come to eat it.',
        'So they make a man of sticks.',
        "Uche puts his grandpa's old hat on it.",
        'The birds see it and fly away.',
        'The next morning, Uche greets his grandpa.',
        'But it is only the stick man in the hat!',
      ],
      [
        { index: 4, tag_hint: 'E-cd', note: 'plant (last t dropped)' },
        { index: 17, tag_hint: 'A-th', note: 'they (/ð/ -> [d])' },
        { index: 22, tag_hint: 'E-ep', note: 'sticks (extra vowel in st)' },
        { index: 27, tag_hint: 'E-cd', note: 'old (last d dropped)' },
        { index: 31, tag_hint: 'A-th', note: 'The (/ð/ -> [d])' },
        { index: 42, tag_hint: 'E-ep', note: 'greets (extra vowel in gr)' },
      ],
    ),
    comprehension_questions: [
      {
        q_id: 'WA_Q1',
        type: 'LITERAL',
        unlock_after_word_index: 8,
        answer_sentence_index: 0,
        en_prompt: 'What do Uche and his grandpa plant?',
        ig_support_prompt: 'Gịnị ka Uche na nna nna ya na-akụ?',
        expected_concepts: ['corn', 'maize', 'ọka'],
      },
      {
        q_id: 'WA_Q2',
        type: 'LITERAL',
        unlock_after_word_index: 15,
        answer_sentence_index: 1,
        en_prompt: 'What comes to eat the corn?',
        ig_support_prompt: 'Gịnị na-abịa iri ọka ahụ?',
        expected_concepts: ['birds', 'hungry birds', 'nnụnụ'],
      },
      {
        q_id: 'WA_Q3',
        type: 'LITERAL',
        unlock_after_word_index: 22,
        answer_sentence_index: 2,
        en_prompt: 'What do they make the man from?',
        ig_support_prompt: 'Gịnị ka ha ji mee mmadụ ahụ?',
        expected_concepts: ['sticks', 'wood', 'osisi'],
      },
      {
        q_id: 'WA_Q4',
        type: 'LITERAL',
        unlock_after_word_index: 30,
        answer_sentence_index: 3,
        en_prompt: 'What does Uche put on the stick man?',
        ig_support_prompt: 'Gịnị ka Uche tinyere mmadụ osisi ahụ?',
        expected_concepts: ['a hat', "his grandpa's hat", 'okpu'],
      },
      {
        q_id: 'WA_Q5',
        type: 'INFERENTIAL',
        unlock_after_word_index: 54,
        answer_sentence_index: 6,
        en_prompt: 'Why does Uche greet the stick man?',
        ig_support_prompt: 'Gịnị mere Uche ji kelee mmadụ osisi ahụ?',
        expected_concepts: [
          'he thinks it is his grandpa',
          "it has his grandpa's hat on",
          'o chere na ọ bụ nna nna ya',
        ],
      },
    ],
  },
};

/**
 * Positions count words from 0 through the whole text and do not start again at a new line. In the
 * paragraph "Nneka" is 0 and "stick." is 5, so the second line begins at 6 and its "the" is 10, as
 * the watch list says. The early stop at 5 is the last word of the first line. One more word in a
 * line moves each later position by one, so the watch list, the early stop, the unlock points and
 * the numbers in the test have to move with it.
 */
const FORM_B: WaveForm = {
  form_id: 'WAVE_B',
  label: 'Wave Form B (Nneka / Obi)',
  needs_review: true,
  gate: {
    paragraph: {
      ...passageOf(
        [
          'Nneka cut a long green stick.',
          'She set it in the mud to prop up her beans.',
          'Then the rain fell for a week.',
          'Now the stick had leaves on it too!',
        ],
        [
          { index: 5, tag_hint: 'E-ep', note: 'stick (extra vowel in st)' },
          { index: 10, tag_hint: 'A-th', note: 'the (/ð/ -> [d])' },
          { index: 17, tag_hint: 'A-th', note: 'Then (/ð/ -> [d])' },
          { index: 23, tag_hint: 'E-cd', note: 'week (last k dropped)' },
        ],
      ),
      early_stop_sentence_end_index: 5,
    },
    real_words: [
      { word: 'leg', structure: 'CVC', target_check: 'short_e_coda_g' },
      { word: 'pin', structure: 'CVC', target_check: 'short_i_coda_n' },
      { word: 'sun', structure: 'CVC', target_check: 'vowel_strut_coda_n' },
      { word: 'clap', structure: 'CCVC', target_check: 'onset_cluster_cl' },
      { word: 'chin', structure: 'CVC_DIGRAPH', target_check: 'digraph_ch_onset' },
    ],
    nonwords: {
      practice_item: 'gim',
      items: [
        { word: 'nal', phonemes: ['n', 'æ', 'l'] },
        { word: 'fep', phonemes: ['f', 'ɛ', 'p'] },
        { word: 'rin', phonemes: ['r', 'ɪ', 'n'] },
        { word: 'gop', phonemes: ['ɡ', 'ɒ', 'p'] },
        { word: 'mup', phonemes: ['m', 'ʌ', 'p'] },
      ],
    },
    letter_sounds: [
      { grapheme: 'n', display_alt: 'n', target_ipa: '/n/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
      { grapheme: 'i', display_alt: 'i', target_ipa: '/ɪ/', igbo_trap_type: 'SHORT_VOWEL' },
      { grapheme: 'p', display_alt: 'p', target_ipa: '/p/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
      { grapheme: 'r', display_alt: 'r', target_ipa: '/r/', igbo_trap_type: 'RL_DIALECT' },
      { grapheme: 'm', display_alt: 'm', target_ipa: '/m/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
      { grapheme: 'd', display_alt: 'd', target_ipa: '/d/', igbo_trap_type: 'MIRROR_BD' },
      { grapheme: 'u', display_alt: 'u', target_ipa: '/ʌ/', igbo_trap_type: 'SHORT_VOWEL' },
      { grapheme: 'g', display_alt: 'g', target_ipa: '/ɡ/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
      { grapheme: 'f', display_alt: 'f', target_ipa: '/f/', igbo_trap_type: 'FV_DIALECT' },
      { grapheme: 'v', display_alt: 'v', target_ipa: '/v/', igbo_trap_type: 'FV_DIALECT' },
    ],
  },
  letter_grid: letterGrid([
    't i s n a e p d m o',
    'h c f r k l u j g b',
    'v z w x y th sh qu ch ng',
    'oa ar ai er ee ou oo ie or oi',
    'd r u p l ue v b f e',
  ]),
  nonword_grid: nonwordGrid([
    'rab tig fod keb lub',
    'fip nef gak hup dof',
    'pag jov hin jum veb',
    'vud zat yit jeg vop',
    'vam zug foz yeg vib',
    'zem yuf waf zid zod',
  ]),
  orf: {
    title: 'Obi Plays Football',
    ...timedPassage(
      [
        'Obi plays football with his big sister.',
        'One kick sends the ball high up into a tree.',
        'He throws his boot at it, but the boot gets stuck.',
        'Then a strong wind begins to shake the tree.',
        'The ball falls down, but not his boot.',
        'Obi scores his next goal with one boot on!',
      ],
      [
        { index: 3, tag_hint: 'A-th', note: 'with (/θ/ -> [t])' },
        { index: 16, tag_hint: 'E-ep', note: 'tree (extra vowel in tr)' },
        { index: 28, tag_hint: 'A-th', note: 'Then (/ð/ -> [d])' },
        { index: 30, tag_hint: 'E-ep', note: 'strong (extra vowel in str)' },
        { index: 31, tag_hint: 'E-cd', note: 'wind (last d dropped)' },
        { index: 48, tag_hint: 'E-cd', note: 'next (last t dropped)' },
      ],
    ),
    comprehension_questions: [
      {
        q_id: 'WB_Q1',
        type: 'LITERAL',
        unlock_after_word_index: 6,
        answer_sentence_index: 0,
        en_prompt: 'Who does Obi play football with?',
        ig_support_prompt: 'Onye ka Obi na ya na-agba bọọlụ?',
        expected_concepts: ['his sister', 'his big sister', 'nwanne ya nwanyị'],
      },
      {
        q_id: 'WB_Q2',
        type: 'LITERAL',
        unlock_after_word_index: 16,
        answer_sentence_index: 1,
        en_prompt: 'Where does the ball go?',
        ig_support_prompt: 'Ebee ka bọọlụ ahụ gara?',
        expected_concepts: ['into a tree', 'up in a tree', "n'elu osisi"],
      },
      {
        q_id: 'WB_Q3',
        type: 'LITERAL',
        unlock_after_word_index: 27,
        answer_sentence_index: 2,
        en_prompt: 'What does Obi throw at the ball?',
        ig_support_prompt: 'Gịnị ka Obi tụrụ bọọlụ ahụ?',
        expected_concepts: ['his boot', 'his shoe', 'akpụkpọ ụkwụ'],
      },
      {
        q_id: 'WB_Q4',
        type: 'LITERAL',
        unlock_after_word_index: 44,
        answer_sentence_index: 4,
        en_prompt: 'What falls down from the tree?',
        ig_support_prompt: "Gịnị si n'elu osisi ahụ daa?",
        expected_concepts: ['the ball', 'bọọlụ'],
      },
      {
        q_id: 'WB_Q5',
        type: 'INFERENTIAL',
        unlock_after_word_index: 53,
        answer_sentence_index: 5,
        en_prompt: 'How does Obi feel at the end, and why?',
        ig_support_prompt: "Kedu ka ọ dị Obi n'ikpeazụ, gịnị kpatara ya?",
        expected_concepts: [
          'happy, because he scored a goal',
          'sad, because his boot is still in the tree',
          "obi dị ya ụtọ n'ihi na o nyere goolu",
        ],
      },
    ],
  },
};

/**
 * The story's lines end at words 7, 17, 29, 39, 45 and 53. A question unlocks at the last word of
 * the sentence that answers it: the third has its answer in sentence 2 and waits for word 29,
 * "house.". Sentence 4, where the ear moves, has no question, so the pairs go from 39/3 to 53/5.
 * The watch list marks chosen words and not each occurrence: "them" is listed at 12 but not at 15.
 * The longest line, the one with "only five", has 60 characters, two fewer than allowed.
 */
const FORM_C: WaveForm = {
  form_id: 'WAVE_C',
  label: 'Wave Form C (Ifeoma / Ngozi)',
  needs_review: true,
  gate: {
    paragraph: {
      ...passageOf(
        [
          'Ifeoma slept in her soft bed.',
          'Then a big thump on the roof woke her up.',
          'In the morning she went out to look.',
          'Six fat mangoes lay in the wet grass!',
        ],
        [
          { index: 6, tag_hint: 'A-th', note: 'Then (/ð/ -> [d])' },
          { index: 9, tag_hint: 'A-th', note: 'thump (/θ/ -> [t])' },
          { index: 20, tag_hint: 'E-cd', note: 'went (last t dropped)' },
          { index: 31, tag_hint: 'E-ep', note: 'grass (extra vowel in gr)' },
        ],
      ),
      early_stop_sentence_end_index: 5,
    },
    real_words: [
      { word: 'pen', structure: 'CVC', target_check: 'short_e_coda_n' },
      { word: 'lip', structure: 'CVC', target_check: 'short_i_coda_p' },
      { word: 'nut', structure: 'CVC', target_check: 'vowel_strut_coda_t' },
      { word: 'crab', structure: 'CCVC', target_check: 'onset_cluster_cr' },
      { word: 'chop', structure: 'CVC_DIGRAPH', target_check: 'digraph_ch_onset' },
    ],
    nonwords: {
      practice_item: 'pem',
      items: [
        { word: 'kag', phonemes: ['k', 'æ', 'ɡ'] },
        { word: 'reb', phonemes: ['r', 'ɛ', 'b'] },
        { word: 'tib', phonemes: ['t', 'ɪ', 'b'] },
        { word: 'hof', phonemes: ['h', 'ɒ', 'f'] },
        { word: 'gub', phonemes: ['ɡ', 'ʌ', 'b'] },
      ],
    },
    letter_sounds: [
      { grapheme: 't', display_alt: 't', target_ipa: '/t/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
      { grapheme: 'a', display_alt: 'a', target_ipa: '/æ/', igbo_trap_type: 'SHORT_VOWEL' },
      { grapheme: 'p', display_alt: 'p', target_ipa: '/p/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
      { grapheme: 'r', display_alt: 'r', target_ipa: '/r/', igbo_trap_type: 'RL_DIALECT' },
      { grapheme: 'h', display_alt: 'h', target_ipa: '/h/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
      { grapheme: 'd', display_alt: 'd', target_ipa: '/d/', igbo_trap_type: 'MIRROR_BD' },
      { grapheme: 'o', display_alt: 'o', target_ipa: '/ɒ/', igbo_trap_type: 'SHORT_VOWEL' },
      { grapheme: 'u', display_alt: 'u', target_ipa: '/ʌ/', igbo_trap_type: 'SHORT_VOWEL' },
      { grapheme: 'l', display_alt: 'l', target_ipa: '/l/', igbo_trap_type: 'RL_DIALECT' },
      {
        grapheme: 'x',
        display_alt: 'x',
        target_ipa: '/ks/',
        igbo_trap_type: 'IGBO_MISSING_LETTER',
      },
    ],
  },
  letter_grid: letterGrid([
    'm e p a s d i t o n',
    'f b r g l c j h k u',
    'y w z v x ng qu sh th ch',
    'or oo ou ee ar oi ai er oa ie',
    'p u b v e ue l d f r',
  ]),
  nonword_grid: nonwordGrid([
    'maf dib nol sep hud',
    'leb nup sig pab dob',
    'tav wid jup geb jol',
    'vub nim jaf ved vog',
    'yib wem hab zup wob',
    'zad zek wug zin zog',
  ]),
  orf: {
    title: 'Ngozi and Her Chicks',
    ...timedPassage(
      [
        'Ngozi has six small chicks in a box.',
        'Each night, she counts them and gives them some rice.',
        'One night she sees only five, so she looks behind the house.',
        'The old dog lies there and will not get up.',
        'Then Ngozi sees its ear move.',
        'Under it is the lost chick, fast asleep!',
      ],
      [
        { index: 3, tag_hint: 'E-ep', note: 'small (extra vowel in sm)' },
        { index: 12, tag_hint: 'A-th', note: 'them (/ð/ -> [d])' },
        { index: 31, tag_hint: 'E-cd', note: 'old (last d dropped)' },
        { index: 40, tag_hint: 'A-th', note: 'Then (/ð/ -> [d])' },
        { index: 50, tag_hint: 'E-cd', note: 'lost (last t dropped)' },
        { index: 53, tag_hint: 'E-ep', note: 'asleep (extra vowel in sl)' },
      ],
    ),
    comprehension_questions: [
      {
        q_id: 'WC_Q1',
        type: 'LITERAL',
        unlock_after_word_index: 7,
        answer_sentence_index: 0,
        en_prompt: 'How many chicks does Ngozi have?',
        ig_support_prompt: 'Ụmụ ọkụkọ ole ka Ngozi nwere?',
        expected_concepts: ['six', '6', 'isii'],
      },
      {
        q_id: 'WC_Q2',
        type: 'LITERAL',
        unlock_after_word_index: 17,
        answer_sentence_index: 1,
        en_prompt: 'What does Ngozi give the chicks?',
        ig_support_prompt: 'Gịnị ka Ngozi na-enye ụmụ ọkụkọ ahụ?',
        expected_concepts: ['rice', 'some rice', 'osikapa'],
      },
      {
        q_id: 'WC_Q3',
        type: 'LITERAL',
        unlock_after_word_index: 29,
        answer_sentence_index: 2,
        en_prompt: 'Where does Ngozi look for the lost chick?',
        ig_support_prompt: 'Ebee ka Ngozi na-achọ nwa ọkụkọ ahụ furu efu?',
        expected_concepts: ['behind the house', "n'azụ ụlọ"],
      },
      {
        q_id: 'WC_Q4',
        type: 'LITERAL',
        unlock_after_word_index: 39,
        answer_sentence_index: 3,
        en_prompt: 'What animal lies behind the house?',
        ig_support_prompt: "Kedu anụmanụ dina n'azụ ụlọ?",
        expected_concepts: ['a dog', 'the old dog', 'nkịta'],
      },
      {
        q_id: 'WC_Q5',
        type: 'INFERENTIAL',
        unlock_after_word_index: 53,
        answer_sentence_index: 5,
        en_prompt: 'Why will the dog not get up?',
        ig_support_prompt: 'Gịnị mere nkịta ahụ ji jụ ibili?',
        expected_concepts: [
          'the chick is asleep under its ear',
          'it does not want to wake the chick',
          'ọ chọghị ịkpọte nwa ọkụkọ ahụ',
        ],
      },
    ],
  },
};

/**
 * A function declaration, like the two helpers below, because the forms above call it while the
 * module is still loading. Declarations are hoisted; an arrow function in a const would not be set
 * yet and would throw. The five rows have fixed roles: 25 single letters and five letter pairs
 * fill the first three, ten two-letter spellings the fourth, and the fifth mixes letters with
 * "ue". Sounds may change places within such a group, but the groups stay where they are and "ue"
 * stays at position 45, since the test looks there.
 */
function letterGrid(rows: readonly string[]): TimedGrid {
  // The rows become one flat list, so from here on only row_length tells where a row ends, and
  // each string must have exactly ten sounds: one too few would pull all later items forward. In
  // FORM_A "ue" is the sixth sound of the fifth row, so its position is 4 × 10 + 5 = 45. The text
  // is cut at each single space, which keeps "sh" together as one item; two spaces in a row would
  // put an empty item into the grid.
  return { time_limit_sec: 60, row_length: 10, items: rows.flatMap(row => row.split(' ')) };
}

/**
 * Takes six strings of five made-up words, 30 items in all. In FORM_A "jat" is the first word of
 * the third row and so item 10. A new word must not be one that children practise at home: the
 * test looks up each item, together with the gate's nonwords and their practice word, in
 * KNOWN_ALIEN_WORDS.
 */
function nonwordGrid(rows: readonly string[]): TimedGrid {
  // The limit is set here and in the two other helpers, not in the forms, so a change reaches all
  // three forms at once and they stay comparable. The row length has to agree with the five words
  // in each string, because the flat list keeps no trace of the rows.
  return { time_limit_sec: 60, row_length: 5, items: rows.flatMap(row => row.split(' ')) };
}

/**
 * Adds what only the timed story needs; the gate paragraphs call passageOf directly and set their
 * early stop by hand. The lines must come in reading order with one sentence each, because
 * answer_sentence_index is a place in this list, counted from 0: the 3 in FORM_A's fourth question
 * is the line in which Uche puts the hat on the stick man. There must be at least one line, since
 * the first one is measured below.
 */
function timedPassage(lines: readonly string[], watch: WatchIndex[]) {
  // The line breaks are the positions of the last words. FORM_A's lines have 9, 7, 7, 8, 7, 7 and
  // 10 words, which gives 8, 15, 22, 30, 37, 44 and 54: the words so far, less one. A word with an
  // apostrophe or a stop counts once, so "grandpa's" is 26 and "old" is 27, as in the watch list.
  const passage = passageOf(lines, watch);
  // A position counted from 0 becomes a number of words by adding one: FORM_A's first line ends at
  // 8 and has 9 words, FORM_B's ends at 6 and has 7, FORM_C's ends at 7 and has 8. Because it is
  // worked out from the text, it follows by itself when the first sentence is rewritten, unlike
  // the positions that are typed into the forms.
  return { ...passage, time_limit_sec: 60, first_line_words: passage.line_breaks[0]! + 1 };
}

/**
 * Has to stand below the three forms, since reading a const before its own line has run throws. It
 * is not exported; other modules get only the result of the check. The forms are listed as A, B,
 * C, and the test expects their numbers in this order. NFC is the Unicode form in which a letter
 * with a dot below, such as ọ or ị, is one code point. Text typed with a separate dot looks the
 * same but compares as different, so new Igbo prompts and answers should be entered in that form.
 */
const builtInBundle: WaveBundle = {
  bundle_id: 'IG_EN_WAVE_TARL_EGRA_V1',
  version: '1.0.0',
  locale_context: 'NG_IGBO_L1_EN_L2',
  unicode_normalization: 'NFC',
  generated_by: 'zembri-lumbrel',
  intro_script: {
    ig_greeting: 'Ndewo! Kedu aha gị?',
    en_greeting: 'Hello! What is your name?',
    en_body: 'Today is not an exam. We are just playing a quick reading game together.',
    ig_ready_check: 'Ị dị njikere?',
    en_ready_check: 'Are you ready?',
  },
  praise_script: { ig: 'Ị mere nke ọma! Daalụ!', en: 'You did very well! Thank you!' },
  forms: [FORM_A, FORM_B, FORM_C],
};

/** Checked once, when the content loads. Read `bundle` only when `ok`. */
export const waveBundle = checkWaveBundle(
  builtInBundle,
  placementBundle.ok ? placementBundle.bundle : null,
);
