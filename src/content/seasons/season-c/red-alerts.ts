/*
 * Holds what the class listens for in Season C, as two tables of six lessons that are spread into
 * one. The halves go into the season's pack, while the joined table must have an entry for every
 * lesson id or it does not compile. In an entry, `examples` sets a word beside the slip to listen
 * for, and `pairs` sets two words side by side for the listening drill. The lesson builder takes
 * `teacher` as the lesson's red alert, shows `screen` at both station screens, and reads
 * `lesson_id` to find the rest of the lesson, so that id has to equal the key.
 */
import { type RedAlert, TH_NOTE } from '../../../rules/course/lesson/red-alert-lines.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import type { PackHalf } from '../pack-halves.ts';
import { blend, examples, lastSound, longAndShort } from '../red-alert-builders.ts';
import {
  FEET_AND_FIT_ALERT_LINE,
  FIRST_LESSON_ALERT_LINE,
  SHOW_DAY_ALERT,
  STORYTELLERS_ALERT_LINE,
  TH_MODEL_PAIR,
  WAIT_AND_WET_ALERT_LINE,
} from '../shared-texts.ts';

// Every word of a pair is a recorded word: the drill's “Listen” button plays no others.

export const FIRST_HALF_RED_ALERTS = {
  L01: {
    lesson_id: 'L01',
    focus: ['FINAL_CONSONANT', 'CLUSTER', 'VOWEL_LENGTH'],
    screen: FIRST_LESSON_ALERT_LINE,
    teacher:
      'Make each sound one clean drum beat: s, a, t, never "su" or "tu". Stop on the last sound: goat, not "goatu". Keep st together: step, not "sitep". Let a long vowel ring: main, man.',
    examples: examples({ goat: 'goatu', tail: 'tailu', step: 'sitep' }),
    pairs: longAndShort('main/man', 'soak/sock', 'pain/pan'),
    accent: {
      let_go: 'An ai or an oa that stays on one note. Good speakers of English here say them so.',
      watch:
        'Goat and tail end on t and l, with no vowel after them, and nothing slips between s and t in step.',
    },
    needs_review: true,
  },
  L02: {
    lesson_id: 'L02',
    focus: ['FINAL_CONSONANT', 'VOWEL_LENGTH', 'CLUSTER'],
    screen: FEET_AND_FIT_ALERT_LINE,
    teacher:
      'Close each word on its last sound: tip, not "tipu". Stretch the ee in feet and deep; keep the i in fit and dip as small as one grain. Glue the r to the sound before it: grill, not "girill".',
    examples: examples({ tip: 'tipu', deep: 'dip', grill: 'girill' }),
    pairs: longAndShort('feet/fit', 'peep/pip', 'deep/dip'),
    accent: {
      let_go:
        'A tapped or rolled r, and corn said with no r in it at all. Neither changes the word.',
      watch: 'Deep and dip must sound like two words. Grill and drum have one beat each, not two.',
    },
    needs_review: true,
  },
  L03: {
    lesson_id: 'L03',
    focus: ['FINAL_CONSONANT'],
    screen: 'Sack stops on k. Gong rings on ng. Add nothing!',
    teacher:
      'Knock once on the last k and stop: sack, not "saki"; back, not "bag". Let ng ring in your nose like the gong: rang, not "ran"; gong, not "gongu". Wait a moment after each word, so that its end is heard.',
    examples: examples({ sack: 'saki', back: 'bag', gong: 'gongu' }),
    pairs: lastSound('rang/ran', 'back/bag', 'king/kin'),
    accent: {
      let_go:
        'A light g at the end of king or gong. Many good speakers here say it, and it hides nothing.',
      watch:
        'Back and bag are two words, and so are rang and ran. Listen to the very last sound of each.',
    },
    needs_review: true,
  },
  L04: {
    lesson_id: 'L04',
    focus: ['VOWEL_LENGTH', 'FINAL_CONSONANT'],
    screen: 'Spoon is long, cook is short. Finish the word: hand!',
    teacher:
      'Stir one slow circle for the oo in spoon and food; give one quick tap for the oo in cook and foot. Then finish words that end in two sounds: hand, not "han"; rest, not "res".',
    examples: examples({ pool: 'pull', hand: 'han', rest: 'res' }),
    pairs: [...longAndShort('pool/pull', 'fool/full'), ...lastSound('hand/had')],
    accent: {
      let_go:
        'An oo in cook or good that comes out a little long in a sentence. The meaning is clear.',
      watch:
        'In the pairs pool takes longer than pull. Both last sounds are heard in hand and in rest.',
    },
    needs_review: true,
  },
  L05: {
    lesson_id: 'L05',
    focus: ['FINAL_CONSONANT', 'CLUSTER'],
    screen: 'Mix ends in k and s. Pot ends in t. Then stop!',
    teacher:
      'The x in mix is k and s, said fast with nothing between them: not "mikis", not "miss". Put a lid on every word after its last sound: pot, not "potu"; mug, not "mu".',
    examples: examples({ mix: 'mikis', pot: 'potu', mug: 'mu' }),
    pairs: [...blend('mix/miss', 'tax/tack'), ...lastSound('big/bin')],
    accent: {
      let_go:
        'Nut and cup said with a vowel close to o. Do not stop a child who is reading for this.',
      watch:
        'Mix is not miss: the k before the s must be heard. Pot, mug and big keep their last sound.',
    },
    needs_review: true,
  },
  L06: {
    lesson_id: 'L06',
    focus: ['FINAL_CONSONANT', 'CLUSTER'],
    screen: 'Dish ends with shhh. Lift ends with f and t.',
    teacher:
      'Let dish fade out on sh, with no "dishi", and end thick on a clean k. Keep both beads at the end of pond and lift: n and d, f and t; not "pon", not "lif". Say the end alone, then the whole word.',
    examples: examples({ dish: 'dishi', pond: 'pon', lift: 'lif' }),
    pairs: lastSound('mash/mat', 'pond/pod', 'lift/lit'),
    model_only: TH_NOTE,
    model_pairs: [TH_MODEL_PAIR],
    accent: {
      let_go: 'A t or d in place of th, as in "clot" for cloth. Show th once, then read on.',
      watch:
        'Lift keeps its f and its t, and pond its n and its d. Dish ends on sh, with no small i after it.',
    },
    needs_review: true,
  },
} satisfies PackHalf['red_alerts'];

/**
 * `satisfies` checks the shape but keeps the exact keys, and the joined table below needs them to
 * prove that no lesson is left out. A slip that is no word, such as "harves", stands in
 * `examples`, while `pairs` has real words on both sides, such as farm/far. A lesson that trains
 * several things spreads several builders into one list: L10 has three long and short pairs, then
 * past/pass for the last sound. Its screen line is shared with Season A, so a change to that
 * constant shows there too. L12 is a shared entry whose `examples` and `pairs` are empty: that day
 * has nothing to drill.
 */
export const SECOND_HALF_RED_ALERTS = {
  L07: {
    lesson_id: 'L07',
    focus: ['FINAL_CONSONANT'],
    screen: 'Oil ends on l. Shout ends on t. Say the whole word!',
    teacher:
      'Do not let a word go out before its last sound: oil, not "oy"; shout, not "shou"; coin, not "coy". Blend a tricky word as far as it goes, then tell about its odd letter: in me, the e says ee.',
    examples: examples({ oil: 'oy', shout: 'shou', coin: 'coy' }),
    pairs: lastSound('boil/boy', 'pouch/pout', 'coin/coil'),
    accent: {
      let_go:
        'An oi or an ou said as two clear vowels, one after the other. Everybody understands them.',
      watch:
        'Boil is not boy, and coin is not coil. After oi and ou there is one more sound to say.',
    },
    needs_review: true,
  },
  L08: {
    lesson_id: 'L08',
    focus: ['FINAL_CONSONANT'],
    screen: 'Clap and close each beat: har-vest. Cart ends on t.',
    teacher:
      'Clap a two-beat word and close each beat: lan-tern; har-vest, not "harves". The ar is long, but the word goes on after it: farm, not "far"; cart and card differ only in their last sound.',
    examples: examples({ harvest: 'harves', farm: 'far' }),
    pairs: lastSound('farm/far', 'cart/card', 'bark/bar'),
    accent: {
      let_go: 'Supper said as "suppa", and star with no r in it. That is how English sounds here.',
      watch:
        'Farm, cart and bark keep their last sound, and harvest ends on both s and t, with nothing after.',
    },
    needs_review: true,
  },
  L09: {
    lesson_id: 'L09',
    focus: ['VOWEL_LENGTH'],
    screen: 'Long in goat, short in got. One line, one breath.',
    teacher:
      'Let oa and ai cook slowly: goat, soak, rain. Keep o and a quick: got, sock, ran. Read a phrase in one breath, as you talk: "a pot of beef", with no stop between the words. Stir one circle for each phrase.',
    examples: examples({ goat: 'got', soak: 'sock' }),
    pairs: longAndShort('goat/got', 'soak/sock', 'rain/ran'),
    accent: {
      let_go: 'An oa like the o of Igbo and an ai like its e, as long as they take their time.',
      watch:
        'Goat and got are different words, and so are soak and sock: the first one lasts longer.',
    },
    needs_review: true,
  },
  L10: {
    lesson_id: 'L10',
    focus: ['VOWEL_LENGTH', 'FINAL_CONSONANT'],
    screen: WAIT_AND_WET_ALERT_LINE,
    teacher:
      'Take a long dance step for wait, feet and coat, and a short one for wet, fit and cot. Say both words of a pair, so that the children feel the difference. Stamp on the t of past: without it, it is pass.',
    examples: examples({ coat: 'cot', past: 'pas' }),
    pairs: [...longAndShort('wait/wet', 'feet/fit', 'coat/cot'), ...lastSound('past/pass')],
    accent: {
      let_go:
        'The a in past and pass, said long or short. Only the t has to tell the two words apart.',
      watch:
        'Wait, feet and coat take longer than wet, fit and cot. Past ends on its t, with no vowel after it.',
    },
    needs_review: true,
  },
  L11: {
    lesson_id: 'L11',
    focus: ['FINAL_CONSONANT', 'CLUSTER', 'VOWEL_LENGTH'],
    screen: STORYTELLERS_ALERT_LINE,
    teacher:
      'Let the children be their own listeners. Ask one thing: did cart end on t? Was stuck glued at the start? Was the ee in sweet long? Wait while they say the word again, and praise them for going back.',
    examples: examples({ cart: 'car', stuck: 'situck' }),
    pairs: [...lastSound('tent/ten'), ...blend('stun/sun'), ...longAndShort('deep/dip')],
    accent: {
      let_go:
        'Every sound of a storyteller who reads to the class, in Igbo or in English. Nobody is stopped there.',
      watch:
        'At the stations only: a last sound that is lost, a vowel inside st, and a long sound cut short.',
    },
    needs_review: true,
  },
  L12: SHOW_DAY_ALERT,
} satisfies PackHalf['red_alerts'];

/** What adults and children listen for in each lesson of Season C. */
export const SEASON_C_RED_ALERTS: Readonly<Record<LessonId, RedAlert>> = {
  ...FIRST_HALF_RED_ALERTS,
  ...SECOND_HALF_RED_ALERTS,
};
