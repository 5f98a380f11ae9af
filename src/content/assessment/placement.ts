/*
 * Holds two parallel reading forms and their scoring limits as plain data, and has them validated
 * while the module loads. Printed lines go through passageOf, which splits them at blanks and
 * derives the words, their total and the last word of each line. The watch, early-stop and unlock
 * indices are written by hand and count from 0 through the whole passage, so adding or removing a
 * word means moving the later ones; a double blank would count as an empty word. Both forms then
 * join the tag dictionary and limits in one bundle, and importers get the validation result
 * instead of the raw bundle.
 */
import { validatePlacementBundle } from '../../rules/assessment/placement/check-placement-bundle.ts';
import type {
  PlacementBundle,
  PlacementForm,
} from '../../rules/assessment/placement/placement-bundle.ts';
import { passageOf } from './passage.ts';
import { READING_TAGS } from './reading-tags.ts';

// DRAFT: an Igbo-speaking teacher still has to read the Igbo questions and answers.
// Each line is one sentence and is printed in one row: at most 50 characters in a paragraph,
// 65 in a story. Both forms must stay equally hard, since children alternate between them.

const FORM_A: PlacementForm = {
  form_id: 'FORM_A',
  label: 'Parallel Form A (Obi / Chidi)',
  paragraph: {
    ...passageOf(
      [
        'Obi has a big red bag.',
        'He puts his lunch in it, then helps his mother.',
        'The red bag soon starts to move.',
        'His cat jumps out, and his lunch is gone!',
      ],
      [
        { index: 12, tag_hint: 'A-th', note: 'then (/ð/ -> [d])' },
        { index: 15, tag_hint: 'A-th', note: 'mother (/ð/ -> [d])' },
        { index: 16, tag_hint: 'A-th', note: 'The (/ð/ -> [d])' },
        { index: 22, tag_hint: 'A-vf', note: 'move (/v/ -> [f])' },
      ],
    ),
    early_stop_sentence_end_index: 5,
  },
  story_orf: {
    ...passageOf(
      [
        'Chidi had a little brown goat.',
        'One morning, he fed the goat and went to fetch some water.',
        'But he left the gate open, and the goat ran into a yam farm.',
        'Chidi ran too, but it was fast.',
        'It ran round and round until he was tired.',
        'So he sat down and held out some leaves.',
        'Then they went back home together.',
      ],
      [
        { index: 10, tag_hint: 'A-th', note: 'the (/ð/ -> [d])' },
        { index: 22, tag_hint: 'A-vw', note: 'gate (monophthong [get])' },
        { index: 38, tag_hint: 'E-cd', note: 'fast (last t dropped)' },
        { index: 57, tag_hint: 'A-th', note: 'Then (/ð/ -> [d])' },
        { index: 62, tag_hint: 'A-th', note: 'together (/ð/ -> [d])' },
      ],
    ),
    time_limit_sec: 60,
    comprehension_questions: [
      {
        q_id: 'FA_Q1',
        type: 'LITERAL',
        unlock_after_word_index: 5,
        en_prompt: 'What animal did Chidi have?',
        ig_support_prompt: 'Kedu anụmanụ Chidi nwere?',
        expected_concepts: ['goat', 'little brown goat', 'ewu'],
      },
      {
        q_id: 'FA_Q2',
        type: 'LITERAL',
        unlock_after_word_index: 31,
        en_prompt: 'Where did the goat run to?',
        ig_support_prompt: 'Ebee ka ewu ahụ gbagara?',
        expected_concepts: ['farm', 'yam farm', 'ubi', 'ubi ji'],
      },
      {
        q_id: 'FA_Q3',
        type: 'INFERENTIAL',
        unlock_after_word_index: 31,
        en_prompt: 'Why was the goat able to run into the farm?',
        ig_support_prompt: "Gịnị mere ewu ahụ ji nwee ike ịgbaba n'ubi?",
        expected_concepts: [
          'the gate was open',
          'Chidi did not shut the gate',
          'ọnụ ụzọ ghere oghe',
        ],
      },
      {
        q_id: 'FA_Q4',
        type: 'LITERAL',
        unlock_after_word_index: 56,
        en_prompt: 'What did Chidi hold out to the goat?',
        ig_support_prompt: "Gịnị ka Chidi ji n'aka gosi ewu ahụ?",
        expected_concepts: ['leaves', 'some leaves', 'akwụkwọ'],
      },
      {
        q_id: 'FA_Q5',
        type: 'INFERENTIAL',
        unlock_after_word_index: 62,
        en_prompt: 'Why did the goat come to Chidi at last?',
        ig_support_prompt: 'Gịnị mere ewu ahụ ji bịakwute Chidi?',
        expected_concepts: [
          'it wanted the leaves',
          'Chidi stopped running after it',
          'ọ chọrọ iri akwụkwọ',
        ],
      },
    ],
  },
  real_words: [
    { word: 'cat', structure: 'CVC', target_check: 'short_a_coda_t' },
    { word: 'bus', structure: 'CVC', target_check: 'vowel_strut_coda_s' },
    { word: 'hand', structure: 'CVCC', target_check: 'coda_cluster_nd' },
    { word: 'fish', structure: 'CVC_DIGRAPH', target_check: 'digraph_sh_fv' },
    { word: 'stop', structure: 'CCVC', target_check: 'onset_cluster_st' },
  ],
  nonwords: {
    practice_item: 'mab',
    items: [
      { word: 'pog', phonemes: ['p', 'ɒ', 'ɡ'] },
      { word: 'sug', phonemes: ['s', 'ʌ', 'ɡ'] },
      { word: 'fim', phonemes: ['f', 'ɪ', 'm'] },
      { word: 'tob', phonemes: ['t', 'ɒ', 'b'] },
      { word: 'nad', phonemes: ['n', 'æ', 'd'] },
    ],
  },
  letter_sounds: [
    { grapheme: 's', display_alt: 'S', target_ipa: '/s/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
    { grapheme: 'a', display_alt: 'a', target_ipa: '/æ/', igbo_trap_type: 'SHORT_VOWEL' },
    { grapheme: 't', display_alt: 'T', target_ipa: '/t/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
    { grapheme: 'p', display_alt: 'p', target_ipa: '/p/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
    { grapheme: 'n', display_alt: 'N', target_ipa: '/n/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
    { grapheme: 'd', display_alt: 'd', target_ipa: '/d/', igbo_trap_type: 'MIRROR_BD' },
    { grapheme: 'b', display_alt: 'b', target_ipa: '/b/', igbo_trap_type: 'MIRROR_BD' },
    { grapheme: 'c', display_alt: 'C', target_ipa: '/k/', igbo_trap_type: 'IGBO_MISSING_LETTER' },
    { grapheme: 'v', display_alt: 'v', target_ipa: '/v/', igbo_trap_type: 'FV_DIALECT' },
    { grapheme: 'm', display_alt: 'M', target_ipa: '/m/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
  ],
};

/**
 * Mirrors Form A part by part: a 32-word paragraph with its early stop after word 5, five
 * questions, five real words, five nonwords and ten letters. A watch note must start with the word
 * at its index, in the same case and without the closing mark: index 10 is "cup,", so its note
 * starts with "cup". Each unlock index is the last word of the story line that holds the answer:
 * the lines end at 8, 20, 32, 40, 50 and 59, and the bird sits down in the line ending at 50. The
 * first name in the label's brackets is left out when untaught paragraph words are counted.
 */
const FORM_B: PlacementForm = {
  form_id: 'FORM_B',
  label: 'Parallel Form B (Ada / Amaka)',
  paragraph: {
    ...passageOf(
      [
        'Ada has a clean blue cup.',
        'She looks in her cup, and there is a frog!',
        'The frog will not jump out for her.',
        'So then Ada drinks from her red mug.',
      ],
      [
        { index: 5, tag_hint: 'A-vw', note: 'cup (/ʌ/ -> [ɔ])' },
        { index: 10, tag_hint: 'A-vw', note: 'cup (/ʌ/ -> [ɔ])' },
        { index: 12, tag_hint: 'A-th', note: 'there (/ð/ -> [d])' },
        { index: 16, tag_hint: 'A-th', note: 'The (/ð/ -> [d])' },
        { index: 27, tag_hint: 'E-ep', note: 'drinks (extra vowel in dr)' },
      ],
    ),
    early_stop_sentence_end_index: 5,
  },
  story_orf: {
    ...passageOf(
      [
        'Amaka loved to draw birds in her small book.',
        'One day, she left her book on a wall behind her house.',
        'But soon a big, strong storm blew it down to the road.',
        'She stopped and let a lorry go past.',
        'A bird sat on the open book, looking at her.',
        'And that night she drew its bright red wings.',
      ],
      [
        { index: 25, tag_hint: 'E-ep', note: 'strong (extra vowel in str)' },
        { index: 26, tag_hint: 'E-ep', note: 'storm (extra vowel in st)' },
        { index: 35, tag_hint: 'E-cd', note: 'and (last d dropped)' },
        { index: 40, tag_hint: 'E-cd', note: 'past (last t dropped)' },
        { index: 52, tag_hint: 'A-th', note: 'that (/ð/ -> [d])' },
        { index: 57, tag_hint: 'E-ep', note: 'bright (onset cluster & silent gh)' },
      ],
    ),
    time_limit_sec: 60,
    comprehension_questions: [
      {
        q_id: 'FB_Q1',
        type: 'LITERAL',
        unlock_after_word_index: 8,
        en_prompt: 'What did Amaka love to draw?',
        ig_support_prompt: 'Gịnị ka ọ na-amasị Amaka ise?',
        expected_concepts: ['birds', 'nnụnụ'],
      },
      {
        q_id: 'FB_Q2',
        type: 'LITERAL',
        unlock_after_word_index: 20,
        en_prompt: 'Where did Amaka leave her book?',
        ig_support_prompt: 'Ebee ka Amaka hapụrụ akwụkwọ ya?',
        expected_concepts: ['on a wall', 'behind her house', "n'elu mgbidi", "n'azụ ụlọ"],
      },
      {
        q_id: 'FB_Q3',
        type: 'INFERENTIAL',
        unlock_after_word_index: 32,
        en_prompt: 'Why was the storm able to take the book?',
        ig_support_prompt: 'Gịnị mere ifufe ji nwee ike iburu akwụkwọ ahụ?',
        expected_concepts: [
          'she left it outside',
          'she did not take it into the house',
          "ọ hapụrụ ya n'elu mgbidi",
        ],
      },
      {
        q_id: 'FB_Q4',
        type: 'INFERENTIAL',
        unlock_after_word_index: 40,
        en_prompt: 'Why did Amaka stop?',
        ig_support_prompt: 'Gịnị mere Amaka ji kwụsị?',
        expected_concepts: ['a lorry was coming', 'the lorry could hit her', 'gwongworo na-abịa'],
      },
      {
        q_id: 'FB_Q5',
        type: 'LITERAL',
        unlock_after_word_index: 50,
        en_prompt: 'What sat on the open book?',
        ig_support_prompt: "Gịnị nọ ọdụ n'elu akwụkwọ ahụ?",
        expected_concepts: ['a bird', 'nnụnụ'],
      },
    ],
  },
  real_words: [
    { word: 'dog', structure: 'CVC', target_check: 'short_o_coda_g' },
    { word: 'cup', structure: 'CVC', target_check: 'vowel_strut_coda_p' },
    { word: 'milk', structure: 'CVCC', target_check: 'coda_cluster_lk' },
    { word: 'shop', structure: 'CVC_DIGRAPH', target_check: 'digraph_sh' },
    { word: 'jump', structure: 'CVCC', target_check: 'coda_cluster_mp' },
  ],
  nonwords: {
    practice_item: 'dap',
    items: [
      { word: 'mep', phonemes: ['m', 'ɛ', 'p'] },
      { word: 'vut', phonemes: ['v', 'ʌ', 't'] },
      { word: 'dak', phonemes: ['d', 'æ', 'k'] },
      { word: 'sot', phonemes: ['s', 'ɒ', 't'] },
      { word: 'pib', phonemes: ['p', 'ɪ', 'b'] },
    ],
  },
  letter_sounds: [
    { grapheme: 'i', display_alt: 'i', target_ipa: '/ɪ/', igbo_trap_type: 'SHORT_VOWEL' },
    { grapheme: 'k', display_alt: 'K', target_ipa: '/k/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
    { grapheme: 'e', display_alt: 'e', target_ipa: '/ɛ/', igbo_trap_type: 'SHORT_VOWEL' },
    { grapheme: 'r', display_alt: 'R', target_ipa: '/r/', igbo_trap_type: 'RL_DIALECT' },
    { grapheme: 'h', display_alt: 'h', target_ipa: '/h/', igbo_trap_type: 'PURE_SOUND_STRETCH' },
    { grapheme: 'g', display_alt: 'g', target_ipa: '/ɡ/', igbo_trap_type: 'NO_SCHWA_BOUNCY' },
    { grapheme: 'o', display_alt: 'O', target_ipa: '/ɒ/', igbo_trap_type: 'SHORT_VOWEL' },
    { grapheme: 'f', display_alt: 'f', target_ipa: '/f/', igbo_trap_type: 'FV_DIALECT' },
    { grapheme: 'x', display_alt: 'X', target_ipa: '/ks/', igbo_trap_type: 'IGBO_MISSING_LETTER' },
    { grapheme: 'l', display_alt: 'L', target_ipa: '/l/', igbo_trap_type: 'RL_DIALECT' },
  ],
};

/**
 * The minimums only make sense against the list lengths in the forms: four of five real words,
 * three or four of five nonwords, four or eight of ten letters. With five questions, a ratio of
 * 0.8 means four right answers, so changing the number of questions changes what it demands. Some
 * limits are written twice: the 60 seconds also stand in both stories, and the 0.8 and the three
 * errors return under the promotion thresholds, so a change in one place doesn't reach the other.
 * NFC stores "ụ" as one code point; typed as "u" plus a dot below, it looks alike but compares as
 * different.
 */
const builtInBundle: PlacementBundle = {
  bundle_id: 'IG_EN_TARL_EGRA_V1',
  version: '1.0.0',
  locale_context: 'NG_IGBO_L1_EN_L2',
  unicode_normalization: 'NFC',
  assent_script: {
    igbo_greeting: 'Nnọọ! Kedu aha gị?',
    en_greeting: 'Welcome! What is your name?',
    prompt_summary:
      'Today is not an exam and there are no grades. I would like to listen to you read a few English words and a short story to find the best group for you. You can stop anytime if you feel tired. May we begin?',
  },
  scoring_rules: {
    hesitation_timeout_sec: 3,
    story_time_limit_sec: 60,
    comprehension_item_soft_limit_sec: 15,
    paragraph_max_true_errors_for_pass: 3,
    story_max_true_errors_for_pass: 3,
    real_words_min_for_nonword_check: 3,
    real_words_min_for_L2: 4,
    nonwords_min_for_decoding_pass: 3,
    letters_min_for_L1: 4,
    letter_name_prompt_max_count: 1,
    comprehension_sufficient_ratio: 0.8,
    orf_reference_cwpm: 45,
    promotion_thresholds: {
      A_to_B: { min_letter_sounds: 8, min_real_words: 4, min_nonwords: 3 },
      B_to_C: { max_paragraph_true_errors: 3, require_paragraph_fluid: true, min_nonwords: 4 },
      L3_to_L4_captain: {
        max_story_true_errors: 3,
        require_story_fluid: true,
        min_comp_ratio: 0.8,
      },
    },
  },
  igbo_tag_dictionary: READING_TAGS,
  forms: [FORM_A, FORM_B],
};

/** Checked once, when the application loads. Read `bundle` only when `ok`. */
export const placementBundle = validatePlacementBundle(builtInBundle);
