/*
 * Holds the pronunciation advice for the twelve Season B lessons, in two halves that are spread
 * into one record keyed by lesson id. Within an entry the parts lean on each other: the teacher
 * and watch texts quote words from the examples and pairs, so a changed word has to be followed
 * through all of them. Examples map a target word to the slip to listen for, such as spot to
 * "sipot". The pair helpers take "first/second" strings with the long, blended or fully closed
 * word first, and lessons that mix contrasts spread several helper results into one list.
 */
import { type RedAlert, TH_NOTE } from '../../../rules/course/lesson/red-alert-lines.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import type { PackHalf } from '../pack-halves.ts';
import { blend, examples, lastSound, longAndShort } from '../red-alert-builders.ts';
import {
  FIRST_LESSON_ALERT_LINE,
  SHOW_DAY_ALERT,
  STORYTELLERS_ALERT_LINE,
  TH_MODEL_PAIR,
} from '../shared-texts.ts';

// Every word of a pair is a recorded word: the drill's “Listen” button plays no others.

export const FIRST_HALF_RED_ALERTS = {
  L01: {
    lesson_id: 'L01',
    focus: ['FINAL_CONSONANT', 'CLUSTER', 'VOWEL_LENGTH'],
    screen: FIRST_LESSON_ALERT_LINE,
    teacher:
      'Let each sound fall like one drop: s, a, t, never "su" or "tu". Stop on the last sound: wet, not "weti". Keep sp together: spot, not "sipot". Give a long vowel its time: road, rod.',
    examples: examples({ wet: 'weti', toad: 'toadu', spot: 'sipot' }),
    pairs: longAndShort('wait/wet', 'road/rod', 'pain/pan'),
    accent: {
      let_go:
        'An ai said as one long e, and an oa said as one long o. That is how people here speak English.',
      watch:
        'Wet and toad end on t and d, with no vowel after them, and nothing slips between s and p in spot.',
    },
    needs_review: true,
  },
  L02: {
    lesson_id: 'L02',
    focus: ['FINAL_CONSONANT', 'VOWEL_LENGTH', 'CLUSTER'],
    screen: 'Shut your lips on sip. Reed is long, rid is short.',
    teacher:
      'Close each word on its last sound: sip, not "sipu". Smile and hold the ee in reed; keep the i in rid quick. Glue the r to the sound before it: drip, not "dirip"; tree, not "tiree".',
    examples: examples({ sip: 'sipu', reed: 'rid', drip: 'dirip' }),
    pairs: longAndShort('peep/pip', 'seat/sit', 'reed/rid'),
    accent: {
      let_go:
        'An r that taps or rolls, and a p without a puff of air. Both are good Nigerian English.',
      watch: 'Peep and pip must sound like two words. Drip and tree have one beat each, not two.',
    },
    needs_review: true,
  },
  L03: {
    lesson_id: 'L03',
    focus: ['FINAL_CONSONANT'],
    screen: 'Peck stops on k. Song rings on ng. Add nothing!',
    teacher:
      'End on a clean k: peck, not "peki"; lock, not "log". For ng, hum through your nose and let it ring: song, not "son" and not "songu". Say the word, stop, and listen to how it ended.',
    examples: examples({ peck: 'peki', lock: 'log', song: 'songu' }),
    pairs: lastSound('lock/log', 'king/kin', 'bang/ban'),
    accent: {
      let_go:
        'A soft g heard after ng, as many good speakers here say it, as long as no vowel follows.',
      watch:
        'Lock and log are two words, and so are bang and ban. Only the last sound tells them apart.',
    },
    needs_review: true,
  },
  L04: {
    lesson_id: 'L04',
    focus: ['VOWEL_LENGTH', 'FINAL_CONSONANT'],
    screen: 'Pool is long, pull is short. Finish the word: damp!',
    teacher:
      'Hold the oo in pool and soon while your finger crosses the sky; let the oo in wood and the u in pull go at once. Then finish words that end in two sounds: damp, not "dam"; band, not "ban".',
    examples: examples({ pool: 'pull', damp: 'dam', band: 'ban' }),
    pairs: [...longAndShort('pool/pull', 'soon/sun'), ...lastSound('band/ban')],
    accent: {
      let_go:
        'An oo in wood or brook that comes out a little long. Many good speakers here say it so.',
      watch:
        'Pool takes longer than pull, and both last sounds are heard: m and p in damp, n and d in band.',
    },
    needs_review: true,
  },
  L05: {
    lesson_id: 'L05',
    focus: ['FINAL_CONSONANT', 'CLUSTER'],
    screen: 'Fix ends in k and s. Mud ends in d. Then stop!',
    teacher:
      'The x in fix is two sounds said fast, k and s, with nothing between them: not "fikis", not "fis". Keep the last sound of every word and add nothing: mud, not "mudu"; dig, not "di".',
    examples: examples({ fix: 'fikis', mud: 'mudu', dig: 'di' }),
    pairs: [...blend('tax/tack', 'fix/fit'), ...lastSound('dig/dip')],
    accent: {
      let_go: 'The u in mud and hut said close to o. Never stop a child who is reading for this.',
      watch:
        'Tax is not tack: the s after the k must be heard. Mud, dig and hut keep their last sound.',
    },
    needs_review: true,
  },
  L06: {
    lesson_id: 'L06',
    focus: ['FINAL_CONSONANT', 'CLUSTER'],
    screen: 'Rush ends with shhh. Pond ends with n and d.',
    teacher:
      'End rush on a long, soft sh and stop there: not "rushi". End rock on a clean k. Glue the two sounds at the end of pond and mist: not "pon", not "mis". Whisper a word to hear its end better.',
    examples: examples({ rush: 'rushi', pond: 'pon', mist: 'mis' }),
    pairs: lastSound('rush/rug', 'pond/pod', 'past/pass'),
    model_only: TH_NOTE,
    model_pairs: [TH_MODEL_PAIR],
    accent: {
      let_go: 'A t or d in place of th, as in "tin" for thin. Show th once, then read on.',
      watch:
        'Pond keeps its n and its d, and past keeps its t. Rush ends on sh, with no small i after it.',
    },
    needs_review: true,
  },
} satisfies PackHalf['red_alerts'];

/**
 * Same shape as the first half, under the keys L07 to L12. Each key from L07 to L11 is repeated in
 * its lesson_id, so change both together. The check with satisfies keeps the exact keys, which
 * lets the compiler see that the two halves together cover every LessonId; dropping a lesson
 * breaks the merged record. A lesson present in both halves raises no error there: the later
 * spread, this one, silently wins. L11 mixes three contrasts in one list: hand/had loses a last
 * sound, stun/sun loses a blend and peep/pip shortens a vowel. L12 reuses the shared show-day
 * entry whole.
 */
export const SECOND_HALF_RED_ALERTS = {
  L07: {
    lesson_id: 'L07',
    focus: ['FINAL_CONSONANT', 'CLUSTER'],
    screen: 'Soil ends on l. Glue c and l in cloud!',
    teacher:
      'Slide through oi and ou and land on the last sound: soil, not "soy"; join, not "joy". Glue c and l: cloud, not "kiloud". Blend a tricky word as far as it goes, then tell about its odd letter: in he, the e says ee.',
    examples: examples({ soil: 'soy', cloud: 'kiloud' }),
    pairs: [...lastSound('join/joy', 'pouch/pout'), ...blend('cloud/loud')],
    accent: {
      let_go:
        'An ou said as a quick a and u, and an oi said as a quick o and i. Everyone here understands them.',
      watch:
        'Soil and join keep their last sound, and cloud begins with both c and l, in one beat.',
    },
    needs_review: true,
  },
  L08: {
    lesson_id: 'L08',
    focus: ['FINAL_CONSONANT'],
    screen: 'Clap each beat and close it: res-cue. Bark ends on k.',
    teacher:
      'Clap a two-beat word and close each beat before the next: res-cue, not "resicue"; un-der. Go past the ar to the last sound: bark, not "bar"; cart, not "car". Clap softly on that last sound.',
    examples: examples({ bark: 'bar', sharp: 'shapu' }),
    pairs: lastSound('bark/bar', 'cart/car', 'harm/hard'),
    accent: {
      let_go:
        'A last er said like a, as in "riva", and an ar with no r in it. That is the local accent.',
      watch:
        'Bark and cart keep their last sound. Without it they turn into bar and car, which are other words.',
    },
    needs_review: true,
  },
  L09: {
    lesson_id: 'L09',
    focus: ['VOWEL_LENGTH'],
    screen: 'Long in road, short in rod. Read it in one breath.',
    teacher:
      'Give oa and ai their time: road, coat, main. Keep o and a quick: rod, cot, man. Read a phrase in one breath, as you talk: "a lot of mud", not word, stop, word, stop. Sweep your hand under the line.',
    examples: examples({ road: 'rod', main: 'man' }),
    pairs: longAndShort('road/rod', 'coat/cot', 'main/man'),
    accent: {
      let_go:
        'An oa or an ai that stays on one note and does not slide, as long as it takes its time.',
      watch:
        'Road and rod are different words, and so are main and man: the first one takes more time.',
    },
    needs_review: true,
  },
  L10: {
    lesson_id: 'L10',
    focus: ['VOWEL_LENGTH', 'FINAL_CONSONANT'],
    screen: 'Long stroke: peep. Short stroke: pip. Start ends on t.',
    teacher:
      'Pull a long paddle stroke for road, peep and rain, and a short one for rod, pip and ran. Say both words of a pair, so that the children feel the difference. Start ends on t: without it, it is a star.',
    examples: examples({ peep: 'pip', start: 'star' }),
    pairs: [...longAndShort('road/rod', 'peep/pip', 'rain/ran'), ...lastSound('start/star')],
    accent: {
      let_go:
        'The ar in start and star said like a plain a. Only the t has to tell the two words apart.',
      watch:
        'Road, peep and rain take longer than rod, pip and ran. Start must end on its t, with nothing after it.',
    },
    needs_review: true,
  },
  L11: {
    lesson_id: 'L11',
    focus: ['FINAL_CONSONANT', 'CLUSTER', 'VOWEL_LENGTH'],
    screen: STORYTELLERS_ALERT_LINE,
    teacher:
      'Ask one question and let the children check themselves: did rock end on k? Was storm glued at the start? Was the ee in sleep long? Wait while they try the word again, and praise them for going back.',
    examples: examples({ rock: 'roki', storm: 'sitorm' }),
    pairs: [...lastSound('hand/had'), ...blend('stun/sun'), ...longAndShort('peep/pip')],
    accent: {
      let_go:
        'The vowels of home, and t or d for th. A storyteller is never stopped for a sound, in either language.',
      watch:
        'In the groups only: a lost last sound, a vowel inside a blend such as st, and a long sound cut short.',
    },
    needs_review: true,
  },
  L12: SHOW_DAY_ALERT,
} satisfies PackHalf['red_alerts'];

/** What adults and children listen for in each lesson of Season B. */
export const SEASON_B_RED_ALERTS: Readonly<Record<LessonId, RedAlert>> = {
  ...FIRST_HALF_RED_ALERTS,
  ...SECOND_HALF_RED_ALERTS,
};
