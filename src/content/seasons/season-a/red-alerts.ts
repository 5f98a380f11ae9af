import { type RedAlert, TH_NOTE } from '../../../rules/course/lesson/red-alert-lines.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import { blend, examples, lastSound, longAndShort } from '../red-alert-builders.ts';
import {
  FEET_AND_FIT_ALERT_LINE,
  FIRST_LESSON_ALERT_LINE,
  SHOW_DAY_ALERT,
  STORYTELLERS_ALERT_LINE,
  TH_MODEL_PAIR,
  WAIT_AND_WET_ALERT_LINE,
} from '../shared-texts.ts';

/**
 * What adults and children listen for in each lesson of Season A. Every word of a pair is a
 * recorded word: the drill's “Listen” button plays no others.
 */
export const SEASON_A_RED_ALERTS: Readonly<Record<LessonId, RedAlert>> = {
  L01: {
    lesson_id: 'L01',
    focus: ['FINAL_CONSONANT', 'CLUSTER', 'VOWEL_LENGTH'],
    screen: FIRST_LESSON_ALERT_LINE,
    teacher:
      'Say each sound short and pure: s, a, t, never "su" or "tu". Stop on the last sound: sat, not "sati". Keep st together: stop, not "sitop". Give a long vowel its time: rain, ran.',
    examples: examples({ sat: 'sati', bus: 'bu', stop: 'sitop' }),
    pairs: longAndShort('rain/ran', 'goat/got', 'coat/cot'),
    accent: {
      let_go:
        'The u in bus said close to o, and an r that rolls. That is how people here speak English.',
      watch:
        'The last sound of every word, with no vowel after it, and st with no vowel between s and t.',
    },
    needs_review: true,
  },
  L02: {
    lesson_id: 'L02',
    focus: ['FINAL_CONSONANT', 'VOWEL_LENGTH', 'CLUSTER'],
    screen: FEET_AND_FIT_ALERT_LINE,
    teacher:
      'Close every word on its last sound: tap, not "tapu". Smile and hold the ee in feet; keep the i in fit quick and small. Glue the r to the sound before it: green, not "gireen".',
    examples: examples({ tap: 'tapu', feet: 'fit', green: 'gireen' }),
    pairs: longAndShort('feet/fit', 'deep/dip', 'been/bin'),
    accent: {
      let_go: 'A t or p without a puff of air, and an r that taps. Both are good Nigerian English.',
      watch: 'Feet and fit must sound like two different words, and tap ends with the lips shut.',
    },
    needs_review: true,
  },
  L03: {
    lesson_id: 'L03',
    focus: ['FINAL_CONSONANT'],
    screen: 'Back ends on k. Wing ends on ng. Add nothing!',
    teacher:
      'End on a clean k: back, not "baki" and not "bag". For ng, hum through your nose and let it ring: wing, not "win". Say the word, stop, and let the children feel where it ends.',
    examples: examples({ back: 'baki', sock: 'soki', wing: 'win' }),
    pairs: lastSound('back/bag', 'sing/sin', 'wing/win'),
    accent: {
      let_go:
        'An a in back that sounds like the a in Ada. Short vowels are more open here, and that is fine.',
      watch:
        'Back and bag are two words, and so are wing and win. Only the last sound tells them apart.',
    },
    needs_review: true,
  },
  L04: {
    lesson_id: 'L04',
    focus: ['VOWEL_LENGTH', 'FINAL_CONSONANT'],
    screen: 'Moon is long, book is short. Finish the word: tent!',
    teacher:
      'Hold the oo in moon while your finger crosses the sky; let the oo in book go at once. Then finish words that end in two sounds: tent, not "ten"; hand, not "han". Say both last sounds.',
    examples: examples({ moon: 'mun', tent: 'ten' }),
    pairs: [...longAndShort('pool/pull', 'fool/full'), ...lastSound('tent/ten')],
    accent: {
      let_go:
        'A short oo that comes out a little long, as in a slow "book". Many good speakers here say it so.',
      watch:
        'Pool and pull stay apart, and both last sounds are heard: n and t in tent, n and d in hand.',
    },
    needs_review: true,
  },
  L05: {
    lesson_id: 'L05',
    focus: ['FINAL_CONSONANT', 'CLUSTER'],
    screen: 'Box ends in two quick sounds: k, s. Then stop!',
    teacher:
      'The x in box is two sounds said fast, k and s, with nothing between them: not "bokis". Keep the last sound of every word: bus, not "bu"; chick, not "chi". Tap your leg on each last sound.',
    examples: examples({ box: 'bokis', six: 'sis', bus: 'bu' }),
    pairs: [...blend('six/sick', 'mix/miss'), ...lastSound('chick/chip')],
    accent: {
      let_go: 'The u in bus and cup said close to o. Never stop a child who is reading for this.',
      watch:
        'Six is not sick: the s after the k must be heard. Bus, cup and hot keep their last sound.',
    },
    needs_review: true,
  },
  L06: {
    lesson_id: 'L06',
    focus: ['FINAL_CONSONANT', 'CLUSTER'],
    screen: 'Fish ends with shhh. Hand ends with n and d.',
    teacher:
      'End fish on a long, soft sh and stop there: not "fishi". End lock on a clean k. Glue the two sounds at the end of hand and fast: not "han", not "fas". Whisper a word to hear its end better.',
    examples: examples({ fish: 'fishi', hand: 'han', fast: 'fas' }),
    pairs: lastSound('fish/fit', 'lock/log', 'hand/had'),
    model_only: TH_NOTE,
    model_pairs: [TH_MODEL_PAIR],
    accent: {
      let_go: 'A t or d in place of th, as in "tree" for three. Show th once, then read on.',
      watch: 'Hand keeps its d and fast keeps its t. Fish ends on sh, with no small i after it.',
    },
    needs_review: true,
  },
  L07: {
    lesson_id: 'L07',
    focus: ['FINAL_CONSONANT'],
    screen: 'Boil ends on l. Loud ends on d. Go to the very end!',
    teacher:
      'Slide through oi and ou and land on the last sound: boil, not "boy"; loud, not "lou". Blend a tricky word as far as it goes, then tell about its odd letter: in she, the e says ee.',
    examples: examples({ boil: 'boy', loud: 'lou' }),
    pairs: lastSound('boil/boy', 'quick/quit', 'ouch/out'),
    accent: {
      let_go:
        'An ou that sounds like a and u said quickly one after the other. Everyone here understands it.',
      watch:
        'Boil is not boy and ouch is not out. Listen for the last sound of every oi and ou word.',
    },
    needs_review: true,
  },
  L08: {
    lesson_id: 'L08',
    focus: ['FINAL_CONSONANT'],
    screen: 'Clap and close each beat: mar-ket. Farm ends on m.',
    teacher:
      'Clap a two-beat word and close each beat before the next: mar-ket, not "maketi". Go past the ar to the last sound: farm, not "far"; card, not "car". Clap softly on the last sound.',
    examples: examples({ market: 'maketi', farm: 'far' }),
    pairs: lastSound('card/car', 'farm/far', 'start/star'),
    accent: {
      let_go:
        'An ar said like a plain a, and a last er said like a, as in "sista". That is the local accent.',
      watch:
        'Farm, card and start keep their last sound. Without it they turn into far, car and star.',
    },
    needs_review: true,
  },
  L09: {
    lesson_id: 'L09',
    focus: ['VOWEL_LENGTH'],
    screen: 'Long in rain, short in ran. Read on in one breath.',
    teacher:
      'Give ai and oa their time: rain, goat. Keep a and o quick: ran, got. Read a phrase in one breath, as you talk: "a hot pot of soup", not word, stop, word, stop. Let your hand flow under the line.',
    examples: examples({ rain: 'ran', goat: 'got' }),
    pairs: longAndShort('rain/ran', 'goat/got', 'pain/pan'),
    accent: {
      let_go:
        'An oa said as one still o, or an ai said as one still e, as long as it takes its time.',
      watch:
        'Rain and ran are different words, and so are goat and got: the first one takes more time.',
    },
    needs_review: true,
  },
  L10: {
    lesson_id: 'L10',
    focus: ['VOWEL_LENGTH', 'FINAL_CONSONANT', 'CLUSTER'],
    screen: WAIT_AND_WET_ALERT_LINE,
    teacher:
      'Say both words of a pair so that the children feel the difference: wait is long, wet is short; past ends on st, pass on s. Pack and park may sound alike here: show them in writing and never quiz them by ear.',
    examples: examples({ wait: 'wet', past: 'pass' }),
    pairs: [
      ...longAndShort('wait/wet', 'main/man'),
      ...lastSound('past/pass'),
      ...longAndShort('soak/sock'),
    ],
    accent: {
      let_go:
        'Pack and park said alike, or cat and cart. The letters ar tell them apart, not the sound.',
      watch: 'Wait, main and soak take longer than wet, man and sock. Past must end on its t.',
    },
    needs_review: true,
  },
  L11: {
    lesson_id: 'L11',
    focus: ['FINAL_CONSONANT', 'CLUSTER', 'VOWEL_LENGTH'],
    screen: STORYTELLERS_ALERT_LINE,
    teacher:
      'Let the children check themselves, one question at a time: did I say the last sound? Did I glue the blend? Was the long sound long? Wait while they try the word again, and praise the trying.',
    examples: examples({ desk: 'des', sport: 'siport' }),
    pairs: [...lastSound('band/ban'), ...longAndShort('feet/fit'), ...blend('sport/support')],
    accent: {
      let_go:
        'Every local vowel, and every t or d for th. Storytellers keep their own voice in both languages.',
      watch:
        'A last sound that goes missing, a vowel inside a blend such as sp, and a long sound cut short.',
    },
    needs_review: true,
  },
  L12: SHOW_DAY_ALERT,
};
