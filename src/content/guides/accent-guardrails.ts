/**
 * Describes how to treat each sound of the local accent: what may pass, what to correct, and which
 * lessons and phonemes it concerns. The entries of ACCENT_GUARDRAILS share the fields of this
 * base, and AccentGuardrail adds either a red card or a note. ACCENT_LEAD explains the approach to
 * the reader, and ACCENT_LESSONS_NOTE explains how to read the lesson codes in the entries.
 */
interface GuardrailBase {
  readonly id: string;
  /**
   * Text for the reader, which may name several spellings or none at all, as in “Last sounds &
   * blends”. The phoneme ids in sounds are kept apart from it.
   */
  readonly pattern: string;
  readonly examples: readonly string[];
  /** The sound as Received Pronunciation makes it. */
  readonly rp: string;
  /**
   * Free text, not a list of codes: several are joined with “ · ”, and one entry says “Every
   * lesson”.
   */
  readonly lessons: string;
  /** What the local accent may do. */
  readonly ene_ok: string;
  /**
   * Not the same as having no red card: th and v are true here, while er-ir-ur has no red card
   * either and is false.
   */
  readonly model_only: boolean;
  /** Phoneme ids. */
  readonly sounds: readonly string[];
}

/**
 * Testing red_card for null tells the two shapes apart. Without a red card a note is required, so
 * an entry cannot leave the teacher with no advice; with one, the type offers no note to read.
 */
export type AccentGuardrail = GuardrailBase &
  Readonly<{ red_card: string } | { red_card: null; note: string }>;

/**
 * The three red cards named here are kinds of mistake, not entries. Four entries carry one: u and
 * coda guard the last sound, coda also the blends, and ai-oa and ee-oo the vowel length. A red
 * card of a new kind would make this text wrong.
 */
export const ACCENT_LEAD =
  'We teach English the way educated Nigerians speak it (ENE), not the way of the British recordings that phonics books are based on (RP). Let the local accent go. Fix only what turns a word into another word. Those are the red cards, and there are only three: the last sound, blends, and long and short vowels. To fix one, say the word well and let the child say it once more. Draft, still to be checked.';

/**
 * The entries give only SA-F1 codes, so without this note a reader could take them for one group
 * and one season.
 */
export const ACCENT_LESSONS_NOTE =
  'The F2 group gets the same red card in the same lesson. Lesson codes repeat in every season: SA-F1-L05 is also SB-F1-L05 and SC-F1-L05.';

/**
 * The sounds need not mirror the pattern: er, ir and ur share the one id “er”, th has two ids, and
 * rhythm has an empty list because it belongs to no single phoneme.
 */
export const ACCENT_GUARDRAILS: readonly AccentGuardrail[] = [
  {
    id: 'u',
    pattern: 'u',
    examples: ['sun', 'bus', 'mud'],
    rp: '/ʌ/',
    lessons: 'SA-F1-L05',
    ene_ok: 'A round sound close to the o in “hot” is fine.',
    red_card: 'Keep the last sound and add no vowel after it: “bus”, not “bu” or “busu”.',
    model_only: false,
    sounds: ['u'],
  },
  {
    id: 'ai-oa',
    pattern: 'ai / a_e · oa / o_e',
    examples: ['rain', 'gate', 'goat', 'coat'],
    rp: '/eɪ/, /əʊ/',
    lessons: 'SA-F1-L01 · SA-F1-L03 · SA-F1-L04 · SA-F1-L10',
    ene_ok: 'One steady sound, like Igbo e and o, is fine. The voice need not glide.',
    red_card: 'Long and short stay different words: “gate” is not “get”, “goat” is not “got”.',
    model_only: false,
    sounds: ['ai', 'oa'],
  },
  {
    id: 'ee-oo',
    pattern: 'ee / ea vs i · long oo vs short oo',
    examples: ['seat', 'sit', 'fool', 'full'],
    rp: '/iː/ and /ɪ/, /uː/ and /ʊ/',
    lessons: 'SA-F1-L02 · SA-F1-L04 · SA-F1-L10',
    ene_ok: 'The two may sound close. It is enough that one is long and one is short.',
    red_card:
      'The long and the short one are never the same word. Stretch “seat”; keep “sit” quick.',
    model_only: false,
    sounds: ['ee', 'i', 'oo_long', 'oo_short'],
  },
  {
    id: 'er-ir-ur',
    pattern: 'er / ir / ur',
    examples: ['sister', 'bird', 'burn'],
    rp: '/ɜː/, /ə/',
    lessons: 'SA-F1-L08',
    ene_ok: 'Each may have its own vowel, as in “sista”. The r need not be heard.',
    red_card: null,
    note: 'Teach them as one family of r spellings. Ask: “Which two letters do you see?”',
    model_only: false,
    sounds: ['er'],
  },
  {
    id: 'ar-or',
    pattern: 'ar / or / aw / au',
    examples: ['farm', 'corn', 'draw'],
    rp: '/ɑː/, /ɔː/',
    lessons: 'SA-F1-L02 · SA-F1-L08',
    ene_ok: 'ar may sound like a, and or, aw and au like o. The r need not be heard.',
    red_card: null,
    note: 'Sort these words by their spelling, not by ear. Show the word before you ask.',
    model_only: false,
    sounds: ['ar', 'or'],
  },
  {
    id: 'th',
    pattern: 'th',
    examples: ['thin', 'this', 'path'],
    rp: '/θ/, /ð/',
    lessons: 'SA-F1-L06',
    ene_ok: 't or d for th is normal: “tin” for thin, “dis” for this.',
    red_card: null,
    note: 'Show once how the tongue peeps out between the teeth, then go on with the lesson.',
    model_only: true,
    sounds: ['th_unvoiced', 'th_voiced'],
  },
  {
    id: 'v',
    pattern: 'v',
    examples: ['van', 'vest'],
    rp: '/v/',
    lessons: 'SA-F1-L04',
    ene_ok: 'Some children say it close to f or b. Let it go.',
    red_card: null,
    note: 'Show your top teeth on your lip, and hum. It is no red card until the club lead confirms it.',
    model_only: true,
    sounds: ['v'],
  },
  {
    id: 'coda',
    pattern: 'Last sounds & blends',
    examples: ['bag', 'past', 'cloth', 'broom'],
    rp: 'every consonant is said, with no vowel added',
    lessons: 'Every lesson',
    ene_ok: 'A soft last sound is fine, as long as it is there.',
    red_card:
      'No vowel after the last sound: “bag”, not “bagi”. Keep every last sound: “past”, not “pas”. Blends stay together: “broom”, not “buroom”.',
    model_only: false,
    sounds: ['g', 't'],
  },
  {
    id: 'rhythm',
    pattern: 'Long words & sentence rhythm',
    examples: ['market', 'river', 'a', 'the'],
    rp: 'one strong beat, the others weak',
    lessons: 'SA-F1-L08 · SA-F1-L09',
    ene_ok: 'Every beat may be equally strong, and “a” and “the” may keep a full vowel.',
    red_card: null,
    note: 'Read in phrases, not word by word, and let the voice drop at the full stop.',
    model_only: false,
    sounds: [],
  },
];
