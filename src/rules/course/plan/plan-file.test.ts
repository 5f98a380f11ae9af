/*
 * Checks how plans are written to a file, read back and refused. Plans go out through
 * writePlanFile and return through parsePlanFile, while raw objects go straight to
 * parseLessonPlan, so that a single field can be broken without building JSON text. Problems are
 * compared as whole lists, which fixes their wording and their order as well as their number.
 * Stored plans and files are held apart, because minutes outside the limits are treated
 * differently in each.
 */
import { expect, test } from 'vitest';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { addClassBlock } from './classes/class-part-edits.ts';
import { PLAN_CLASSES, setWhoLeads } from './classes/plan-classes.ts';
import { fillPlanLessons } from './fill-plan-lessons.ts';
import type { LessonPlan } from './lesson-plan.ts';
import {
  addBlock,
  addTypedBlock,
  setBlockComment,
  setBlockContent,
  setBlockValue,
  setStoryBook,
} from './plan-edits.ts';
import {
  mergePlanBlockTypes,
  parseLessonPlan,
  parsePlanFile,
  parseStoredPlan,
  planCardProblems,
  planFileName,
  writePlanFile,
} from './plan-file.ts';
import { planFromPreset } from './plan-from-preset.ts';
import { PRESET_IDS } from './session-presets.ts';

const TYPE = aBlockType({
  fields: [{ id: 'loud', label: 'Loud', kind: 'TOGGLE', value: false }],
});
/**
 * A club that knows TYPE, so that a typed block and its loud setting can be checked against a real
 * definition.
 */
const CLUB = withTypes({}, [TYPE]);

/**
 * An accepted plan gives an empty list, so one comparison covers both outcomes and a failure shows
 * the actual problems.
 */
function problemsOf(raw: unknown, config?: typeof CLUB): string[] {
  const parsed = parseLessonPlan(raw, config);
  return parsed.ok ? [] : parsed.problems;
}

/** A ready-made session after every kind of edit that a file can carry. */
function editedPlan(preset: (typeof PRESET_IDS)[number]): LessonPlan {
  // The order matters, as most edits name a block by its place. The story added at 1 gets its book
  // while it still stands there; the typed block then goes in at 0 and is edited there; the split
  // goes in at 2 just before its content is set at 2. Moving one line would aim a later edit at
  // another block.
  const edits: ((plan: LessonPlan) => LessonPlan)[] = [
    plan => addBlock(plan, 'storytelling', 1, 'INT'),
    plan => setStoryBook(plan, 1, { src: 'LIBRARY', story_id: 'hen' }),
    plan => addTypedBlock(plan, TYPE, 0),
    plan => setBlockValue(plan, 0, 'loud', true, TYPE),
    plan => setBlockComment(plan, 0, 'Bring the drums'),
    plan => addBlock(plan, 'station_split', 2),
    plan => setBlockContent(plan, 2, { tools_off: ['SENTENCES'], a3_first: 'ADV' }),
    plan => addClassBlock(plan, 'INT', 'station_split-1-1', 'CATCH_UP'),
    plan => setWhoLeads(plan, 'B1', 'station_split-1', 'T3'),
    plan => fillPlanLessons(plan, PLAN_CLASSES, () => ({ pack: 'SEASON_B', lesson: 'L02' })),
  ];
  // Each edit receives the result of the one before, starting from the untouched preset.
  return edits.reduce((plan, edit) => edit(plan), planFromPreset(preset, 'L03'));
}

test.each(PRESET_IDS)('%s, edited in every way, comes back from a file as it was', preset => {
  const plan = editedPlan(preset);
  expect(problemsOf(plan, CLUB)).toEqual([]);
  // Reading gets no config on purpose: the type of the typed block has to come out of the file
  // itself, which is why block_types appears in the result.
  const read = parsePlanFile(writePlanFile(plan, CLUB));
  expect(read).toEqual({ ok: true, schedule: { ...plan, block_types: [TYPE] } });
});

test('a file leaves this club’s adults and decisions at home', () => {
  // The version is set to 1.5.0 along with adults and adapt. When the writer leaves both out, the
  // version has to fall back as well, or the plan read would not equal the plain one.
  const plan = aPlan([aBlock('break')], {
    schema_version: '1.5.0',
    adults: { T1: 'ada' },
    adapt: [{ id: 'x', decision: 'DISMISSED' }],
  });
  const text = writePlanFile(plan);
  expect(text.endsWith('}\n')).toBe(true);
  expect(parsePlanFile(text)).toEqual({ ok: true, schedule: aPlan([aBlock('break')]) });
});

// Characters outside plain letters and digits turn into single hyphens, and none are left at the
// ends. The dotted vowels of the second name are lost, leaving "t-t"; the third name leaves
// nothing, so its hyphen goes, too. A null lesson adds no part to the name.
test.each([
  ['Standard (120 minutes)', 'L03', 'lesson-plan-L03-standard-120-minutes.json'],
  ['Ụtụtụ', null, 'lesson-plan-t-t.json'],
  ['…', null, 'lesson-plan.json'],
] as const)('the plan "%s" is saved under a plain file name', (schedule_name, lesson, name) => {
  expect(planFileName({ schedule_name, lesson })).toBe(name);
});

// Reading stops at the first step that fails: JSON, then an object, then a known version. That is
// why {} gets one line about its version and none about its many absent fields.
test.each([
  ['{', 'This is not a lesson plan file (it is not JSON).'],
  ['[]', 'This file does not hold a lesson plan.'],
  ['{"schema_version":"2.0.0"}', 'Unknown plan version "2.0.0". This app reads version 1.7.0.'],
  ['{}', 'Unknown plan version "undefined". This app reads version 1.7.0.'],
])('a file with %s is refused with one line', (text, problem) => {
  expect(parsePlanFile(text)).toEqual({ ok: false, problems: [problem] });
});

test('an empty plan is told everything that it lacks, in order', () => {
  // Version 1.4.0 is still readable, so the check goes on to the fields and collects all the
  // problems instead of stopping at the first.
  expect(problemsOf({ schema_version: '1.4.0' })).toEqual([
    'schedule_name: should be a name up to 60 letters.',
    'lesson: should be L01 to L12, or null.',
    'start_clock: should be a time like 10:00.',
    'target_total_min: should be a whole number from 10 to 300.',
    'staff_mode: should be 3_ADULTS or 2_ADULTS.',
    'preset_id: unknown preset "undefined".',
    'blocks: should be a list of 1 to 40 blocks.',
  ]);
});

const split = aBlock('station_split');
// Each row holds a label, the blocks and the expected problems. The 41 splits also share one id,
// but a list of the wrong size is refused before its blocks are looked at. In the last row the
// block type is an object whose toString is not a function, so turning it into text the usual way
// would throw; the message shows it as JSON. The banner has 121 letters, one over the limit, and
// locked is reported because it is absent.
test.each<[string, unknown[], string[]]>([
  ['too many', Array(41).fill(split), ['blocks: should be a list of 1 to 40 blocks.']],
  ['used twice', [split, split], ['blocks[1].instance_id: "station_split-1" is used twice.']],
  ['all off', [{ ...split, enabled: false }], ['blocks: at least one block must be on.']],
  [
    'without a group',
    [{ ...split, content: undefined }],
    ['blocks[0].content.left_group: a split block needs B1 or B2 on the left.'],
  ],
  [
    'with an unknown group',
    [{ ...split, content: { left_group: 'B3' } }],
    ['blocks[0].content.left_group: should be B1 or B2.'],
  ],
  [
    'too long',
    [aBlock('typed', { type_id: 'bt-1', duration_min: 95 })],
    ['blocks[0].duration_min: should be a whole number from 1 to 90.'],
  ],
  [
    'wrong in every field',
    [
      {
        instance_id: ' ',
        block_type: { toString: 1 },
        enabled: 1,
        content: 1,
        chime: { midpoint: 1, midpoint_banner: 'x'.repeat(121) },
        staff_notes: { T2: 1 },
        comment: 1,
        only: 'a:b',
        values: { x: { y: 1 } },
        type_id: 'drums',
        type_name: '',
      },
    ],
    [
      'blocks[0].instance_id: should be a short name.',
      'blocks[0].block_type: unknown block "{"toString":1}".',
      'blocks[0].enabled: should be true or false.',
      'blocks[0].locked: should be true or false.',
      'blocks[0].content: should be an object.',
      'blocks[0].chime.midpoint: should be true or false.',
      'blocks[0].chime.midpoint_banner: should be text up to 120 letters.',
      'blocks[0].staff_notes.T2 (A2): should be text up to 160 letters.',
      'blocks[0].comment: should be text up to 160 letters.',
      'blocks[0].only: should be a class.',
      "blocks[0].values.x: should be a setting's value.",
      'blocks[0].type_id: should be a block type id.',
      'blocks[0].type_name: should be a name up to 30 letters.',
    ],
  ],
])('blocks that are %s are refused', (_, blocks, problems) => {
  // The rest of the plan comes from aPlan and is valid, so each reported line stems from the
  // blocks.
  expect(problemsOf({ ...aPlan([]), blocks })).toEqual(problems);
});

test('what a plan says of classes and adults is checked line by line', () => {
  // This id is already taken by the split in the plan, although it equals neither the split's own
  // id nor that of the other class part: a split counts as parts with numbered ids.
  const part = {
    id: 'station_split-1-2',
    track: 'INT',
    after: '',
    kind: 'NAP',
    title: 'Nap',
    where: '',
    minutes: 0,
    who: 'T1',
  };
  const raw = {
    ...aPlan([split]),
    adults: { T4: 'ada', T1: '' },
    who: { 'B1:': 'T1', [`B1:${'x'.repeat(66)}`]: 'T1', 'B1:x': 'T9' },
    class_blocks: [part, { ...part, id: 'a', kind: 'CUSTOM', minutes: 5, who: 'ME' }],
  };
  // The long run of letters is shortened to keep the expected line readable; the single x in
  // "B1:x" is too short to match.
  expect(problemsOf(raw).map(problem => problem.replace(/x{9,}/, 'x…'))).toEqual([
    'adults.T4: unknown seat.',
    'adults.T1: should be a teacher or nobody.',
    'who.B1:: should be a class and a part, like B1:station_split-2.',
    'who.B1:x…: should be a class and a part, like B1:station_split-2.',
    'who.B1:x: should be T1, T2, T3, MENTOR or SELF.',
    'class_blocks[0].id: "station_split-1-2" is used twice.',
    'class_blocks[0].kind: unknown kind "NAP".',
    'class_blocks[0].minutes: should be a whole number from 1 to 60.',
    'class_blocks[1].who: should be T1, T2, T3, MENTOR or SELF.',
  ]);
});

test('decisions on suggestions never stop a plan: the readable ones stay, the newest last', () => {
  // The first entry for a gives way to the later one, and b is dropped for its unknown decision.
  // In c the line is trimmed, and the repeated x and the number leave prompt_in.
  const adapt = [
    { id: 'a', decision: 'DISMISSED' },
    { id: 'b', decision: 'MAYBE' },
    { id: 'c', decision: 'APPLIED', prompt_line: ' Slow down ', prompt_in: ['x', 'x', 1] },
    {
      id: 'a',
      decision: 'APPLIED',
      undo: [
        { instance_id: 'x', tools_on: ['SENTENCES', 'DRUMS', 'ARM_TAP'] },
        { instance_id: 'y' },
      ],
      prompt_line: 'No block has it',
    },
  ];
  const parsed = parseLessonPlan({ ...aPlan([split]), adapt });
  // The last entry loses its prompt_line, as it names no block that holds it. In undo, DRUMS is
  // unknown and dropped, the remaining tools are put in a fixed order, and y disappears because it
  // lists no tools.
  expect(parsed.ok && parsed.schedule.adapt).toEqual([
    { id: 'c', decision: 'APPLIED', prompt_line: 'Slow down', prompt_in: ['x'] },
    {
      id: 'a',
      decision: 'APPLIED',
      undo: [{ instance_id: 'x', tools_on: ['ARM_TAP', 'SENTENCES'] }],
    },
  ]);
});

test('a stored plan survives a change of the club’s limits; a file with such minutes is refused', () => {
  const long = aPlan([aBlock('break', { duration_min: 25 })]);
  const minutes = (config: typeof CLUB) => {
    const parsed = parseStoredPlan(long, config);
    return parsed.ok && parsed.schedule.blocks[0]?.duration_min;
  };
  // A stored break of 25 minutes stays as it is under a maximum of 30 and is cut to 20 under a
  // maximum of 20, so the plan still opens.
  expect(minutes(withTypes({ break: { max: 30 } }))).toBe(25);
  expect(minutes(withTypes({ break: { max: 20 } }))).toBe(20);
  // Without a config the break is held to its usual 8 to 15 minutes, and 25 is refused rather than
  // cut.
  expect(parsePlanFile(writePlanFile(long))).toEqual({
    ok: false,
    problems: ['blocks[0].duration_min: should be a whole number from 8 to 15.'],
  });
});

test('a file from a club with other minutes opens within this club’s own', () => {
  const file = (duration_min: number) =>
    writePlanFile(aPlan([aBlock('break', { duration_min }), aBlock('storytelling')]));
  // Just the story has limits of its own here, 12 at most; the break keeps the usual 15. The
  // file's 25 therefore becomes 15, and the story is brought down to 12.
  const narrow = withTypes({ storytelling: { min: 5, minutes: 10, max: 12 } });
  const opened = parsePlanFile(file(25), narrow);
  expect(opened.ok && opened.schedule.blocks.map(block => block.duration_min)).toEqual([15, 12]);
  // Fitting has its bounds: 95 lies beyond the 1 to 90 allowed for any block, so the file is
  // refused instead of being cut to 15.
  expect(parsePlanFile(file(95), narrow)).toEqual({
    ok: false,
    problems: ['blocks[0].duration_min: should be a whole number from 1 to 90.'],
  });
});

test('cards that rank children or name their level are reported by their place in the plan', () => {
  const plan = aPlan([
    aBlock('break'),
    aBlock('custom_card', { content: { card_title: 'Our winners' } }),
    aBlock('one_to_one_tests', { content: { card_lines: ['Draw', 'Level 2 first'] } }),
  ]);
  // Parts and lines are counted from 1, so the block at index 1 is part 2. Cutting at the first
  // quotation mark keeps the place and leaves the quoted words and the reason out of the
  // comparison.
  expect(planCardProblems(plan).map(problem => problem.split('"')[0])).toEqual([
    'Part 2 (custom card), title: ',
    'Part 3 (quiet activity card), line 2: ',
  ]);
});

test('types that a file brings join the club’s own; known ones change nothing', () => {
  const own = { custom: [TYPE] };
  // When nothing is new the same object must come back, which tells the caller that there is
  // nothing to save. Without a config of its own, the club gets a new one holding just the types
  // from the file.
  expect(mergePlanBlockTypes(own, [TYPE])).toBe(own);
  expect(mergePlanBlockTypes(own, undefined)).toBe(own);
  expect(mergePlanBlockTypes(undefined, [TYPE])).toEqual(own);
});
