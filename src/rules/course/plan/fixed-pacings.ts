/*
 * Builds ready-made pacings as plain data, listed by template name. Each builder describes its
 * parts through segment(), which takes the minute at which a part ends, not its length, and three
 * task lines in the order T1, T2, T3. pacing() then derives the starts and the total from those
 * ends, so parts must stand in rising order. Events carry minutes of their own, so moving a border
 * means moving the event that belongs to it too.
 */
import type { Pacing, PacingEvent, PacingSegment } from '../run/pacing.ts';
import { TESTS_IN_TURN } from './staff-note-texts.ts';

/*
 * Pacings that no plan stands behind: the big-screen lessons and the sessions of older clubs.
 */

/** The parts of a big-screen lesson. */
export const LESSON_MODULES = [
  'MOD_WARMUP',
  'MOD_PHONICS_BASE',
  'MOD_UTILITY',
  'MOD_STORY_ALL',
  'MOD_GAME_QUIZ',
  'MOVEMENT_BREAK',
  'CLOSING',
] as const;
export type LessonModule = (typeof LESSON_MODULES)[number];

/** The step of the lesson screen that a segment opens on. */
export const LESSON_ENTRIES = [
  'TRAP',
  'SONG',
  'SOUND',
  'ELKONIN',
  'TRICKY',
  'WRITE',
  'EXIT_TREE',
] as const;
export type LessonEntry = (typeof LESSON_ENTRIES)[number];

/** A cue that a segment plays for the class. */
export const LESSON_CUES = ['RITUAL', 'WAKE', 'EYE_REST', 'GAME'] as const;
export type LessonCue = (typeof LESSON_CUES)[number];

/** By template; fresh values each time. */
export function fixedPacings(): [template: string, pacing: Pacing][] {
  // MODE_B and FRIDAY get an object each but share one builder, so an edit to saturdayClass
  // changes both.
  return [
    ['MODE_A', firstAssessments()],
    ['MODE_B', saturdayClass()],
    ['FRIDAY', saturdayClass()],
    ['BIGSCREEN_90', bigscreen90()],
    ['BIGSCREEN_60', bigscreen60()],
  ];
}

/**
 * T3's line in the opening part of saturdayClass and both big-screen pacings, so an edit shows in
 * all three.
 */
const MATERIALS = "Set out materials; confirm today's test queue ({queue} children)";
const PRAISE = 'Praise children one by one, with no lists';
/**
 * T3's line in the last part of three pacings. There the HUDDLE_PROMPT event falls on the minute
 * that part begins: 115 of 120, 85 of 90 and 55 of 60.
 */
const ADULTS_MEETING = "Start the five-minute adults' meeting";

function firstAssessments(): Pacing {
  // T1 and T2 share this line in the last part, which lasts 25 minutes (95 to 120). Its 5 and 15
  // minutes leave 5 over, which T3's line gives to the close.
  const firstLesson =
    '5 min: merge results and put children in classes, then 15 min: first lesson with your group';
  // The parts run 0–15, 15–50, 50–60, 60–95 and 95–120. Both events sit on borders: at 60 the
  // second stretch of tests starts, at 95 the part that begins with merging results.
  return pacing(
    [
      segment(15, [
        'Icebreaker and name tags',
        'Practise the quiet and whisper signals',
        'Bilingual story to start the day',
      ]),
      segment(50, [TESTS_IN_TURN, TESTS_IN_TURN, 'Rest of the class: quiet drawing or bingo']),
      segment(60, [
        'Movement song, then take the class',
        'Short break; tidy your records',
        'Get ready to run baseline tests',
      ]),
      segment(95, [
        'Rest of the class: quiet work (picture strips or copying)',
        TESTS_IN_TURN,
        TESTS_IN_TURN,
      ]),
      segment(120, [
        firstLesson,
        firstLesson,
        '5 min: rhythm game, then 15 min: first lesson, then 5 min: close',
      ]),
    ],
    [
      { at_min: 60, kind: 'BASELINE_GAP_CHECK' },
      { at_min: 95, kind: 'MERGE_PROMPT' },
    ],
  );
}

function saturdayClass(): Pacing {
  // The zone part runs from 60 to 100, so the bell at 80 falls halfway and leaves 20 minutes on
  // each side. Minute 80 also stands in the lines of T1 and T2, so the event and both texts have
  // to change together.
  return pacing(
    [
      segment(15, [
        "Whole-class speaking warm-up and the week's contrast sounds",
        'Check-in (present or absent) and catch-up cards',
        MATERIALS,
      ]),
      segment(50, [
        'Core lesson with {team}: phonics in 5 steps',
        'Core lesson with {team}: phonics and a short passage',
        'Core lesson with {team}: story reading',
      ]),
      segment(60, [
        'Phonics movement song',
        'Set up the game table of zone B',
        'Set up the mats of zone A and the quiet corner',
      ]),
      segment(100, [
        'Zone A: reading area (about {half} children); zones swap at minute 80',
        'Zone B: game area (about {half} children); zones swap at minute 80',
        'Quiet corner: one-to-one tests ({queue} children)',
      ]),
      segment(115, [
        'Read an African picture book aloud to the whole class',
        'Prompt questions, from easy to harder',
        'Celebrate children one by one, with no lists',
      ]),
      segment(120, [
        'Exit ticket: each child reads one word',
        'Count and check the materials',
        ADULTS_MEETING,
      ]),
    ],
    [
      { at_min: 80, kind: 'ZONE_SWAP_BELL' },
      { at_min: 115, kind: 'HUDDLE_PROMPT' },
    ],
  );
}

function bigscreen90(): Pacing {
  // The ends give parts of 10, 20, 20, 5, 20, 10 and 5 minutes. No lesson_scene comes twice, so
  // the scene alone tells the parts apart and none needs an entry or a cue.
  return pacing(
    [
      segment(
        10,
        [
          'Big screen: mouth theatre and warm-up song; two children show the sounds',
          'Check-in and catch-up cards',
          MATERIALS,
        ],
        { lesson_scene: 'MOD_WARMUP' },
      ),
      segment(
        30,
        [
          'Big screen with {team}: story, action song, sounds, sound boxes; call 4–5 children',
          'Paper lesson with {team}',
          'Paper lesson with {team}',
        ],
        { lesson_scene: 'MOD_PHONICS_BASE' },
      ),
      segment(
        50,
        [
          'Screen dark. Hands-on with your group: build words with bottle caps',
          'Hands-on: ending-sound dictation',
          'Hands-on: spot and fix the mistake',
        ],
        { lesson_scene: 'MOD_UTILITY' },
      ),
      segment(55, ['Play the action song again', 'Water break', 'Set up the quiet test corner'], {
        lesson_scene: 'MOVEMENT_BREAK',
      }),
      segment(
        75,
        [
          'Story for everyone (preview, read, review); call four children',
          'Story questions: note English, Igbo or mixed answers',
          'Second half: one-to-one tests in the quiet corner ({queue} children)',
        ],
        { lesson_scene: 'MOD_STORY_ALL' },
      ),
      segment(
        85,
        [
          'End-of-lesson quiz: five or six questions; mark each called child on the phone',
          'Pass the microphone; keep turns fair',
          'One-to-one tests in the quiet corner',
        ],
        { lesson_scene: 'MOD_GAME_QUIZ' },
      ),
      segment(
        90,
        ['Closing words with the animal friends; exit ticket at the door', PRAISE, ADULTS_MEETING],
        { lesson_scene: 'CLOSING' },
      ),
    ],
    [{ at_min: 85, kind: 'HUDDLE_PROMPT' }],
  );
}

function bigscreen60(): Pacing {
  // Here a scene can span two parts: MOD_WARMUP covers 0–3 and 3–7, MOD_PHONICS_BASE 7–15 and
  // 15–20, told apart by lesson_entry or lesson_cue. MOD_UTILITY comes back at 33 after the eye
  // rest, with the same cue WAKE in both rounds.
  return pacing(
    [
      segment(
        3,
        ['Opening greeting and call-and-response', 'Check-in as children arrive', MATERIALS],
        { lesson_scene: 'MOD_WARMUP', lesson_cue: 'RITUAL' },
      ),
      segment(
        7,
        [
          'Flash cards of old sounds, then the review song',
          "Catch-up cards for last week's absentees",
          'Hand out slates and chalk',
        ],
        { lesson_scene: 'MOD_WARMUP', lesson_entry: 'TRAP' },
      ),
      segment(
        15,
        [
          'Big screen with {team}: new-sound story (Preview, View, Review) and the action song',
          'Paper lesson with {team}: the same new sound',
          'Paper lesson with {team}: the same new sound',
        ],
        { lesson_scene: 'MOD_PHONICS_BASE' },
      ),
      segment(
        20,
        [
          'Say it, trace it in the air, write it on the slate',
          'Help with letter shapes',
          'Help with letter shapes',
        ],
        { lesson_scene: 'MOD_PHONICS_BASE', lesson_entry: 'WRITE' },
      ),
      segment(
        30,
        [
          'Round 1 with {team}: build words with bottle caps; the screen shows each group its task',
          'Round 1: sound boxes and dictation',
          'Round 1: short passage reading',
        ],
        { lesson_scene: 'MOD_UTILITY', lesson_cue: 'WAKE' },
      ),
      segment(
        33,
        [
          'Eye rest: look far away, stand and stretch',
          'Water break',
          'Set up the quiet test corner',
        ],
        { lesson_scene: 'MOVEMENT_BREAK', lesson_cue: 'EYE_REST' },
      ),
      segment(
        43,
        [
          'Round 2: new words, same task',
          'Round 2: spot and fix the mistake',
          'Round 2: retell the passage in pairs',
        ],
        { lesson_scene: 'MOD_UTILITY', lesson_cue: 'WAKE' },
      ),
      segment(
        55,
        [
          'Whole-class game: stars for the whole class',
          'Help children take turns',
          'One-to-one tests in the quiet corner ({queue} children)',
        ],
        { lesson_scene: 'MOD_GAME_QUIZ', lesson_cue: 'GAME' },
      ),
      segment(
        60,
        [
          'Exit ticket at the door; each child adds a leaf to the class tree',
          PRAISE,
          ADULTS_MEETING,
        ],
        { lesson_scene: 'CLOSING', lesson_entry: 'EXIT_TREE' },
      ),
    ],
    [{ at_min: 55, kind: 'HUDDLE_PROMPT' }],
  );
}

type Part = Omit<PacingSegment, 'from_min'>;

/**
 * The tuple type makes the compiler ask for exactly three lines, one for each seat. Without a
 * lesson argument the empty default adds no fields, so the segments of firstAssessments and
 * saturdayClass carry no lesson_scene.
 */
function segment(
  to_min: number,
  [T1, T2, T3]: [string, string, string],
  lesson: Pick<PacingSegment, 'lesson_scene' | 'lesson_entry' | 'lesson_cue'> = {},
): Part {
  return { to_min, label_by_seat: { T1, T2, T3 }, ...lesson };
}

/** Each part starts where the one before it ends. */
function pacing(parts: readonly Part[], events: readonly PacingEvent[]): Pacing {
  // For ends 15, 50 and 60 the starts are 0, 15 and 50. The first part has none before it, so its
  // start falls back to 0.
  const segments = parts.map((part, i) => ({ from_min: parts[i - 1]?.to_min ?? 0, ...part }));
  // The total is the end of the last part, not a sum. The assertion relies on at least one part;
  // an empty list would throw here.
  return { minutes_total: segments.at(-1)!.to_min, segments, events };
}
