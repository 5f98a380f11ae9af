/*
 * Pins how answers on sounds become the lists of a class: to teach again, to watch, secure and not
 * checked. Most cases go from short strings of right and wrong answers through a real sound matrix
 * to the view of one class of seven. The thresholds for bands and for teaching again are also
 * tried on their own, with values just below and at each limit. The last case starts from club
 * sessions, to show that each class is measured by its own latest lesson.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { SoundEvidenceItem } from '../../assessment/sounds/sound-evidence.ts';
import { soundMatrix, soundRows } from '../../assessment/sounds/sound-matrix.ts';
import { classesContext, classModel } from './class-model.ts';
import {
  type ClassSoundInput,
  classSoundInput,
  classSoundViews,
  isTeachAgain,
  secureSounds,
  soundBand,
  soundCellRecords,
  teachAgainSounds,
  uncheckedSounds,
  watchSounds,
} from './class-sounds.ts';

const MEMBERS = [...'abcdefg'];
/**
 * A class on B1 with this slot is asked only for what was taught up to L02.
 */
const SLOT = { season: 1, lesson: 'L02', lesson_no: 2 } as const;

/** Each of the children (a letter each) answers in turn as `marks` says: `+` right, `-` wrong. */
const answers = (sound: string, children: string, marks: string): SoundEvidenceItem[] =>
  [...children].flatMap(student_id =>
    [...marks].map((mark, i) => ({
      student_id,
      sound,
      correct: mark === '+',
      at: `2026-01-1${i}T10:00:00.000Z`,
      week: 2,
      source: 'QUIZ' as const,
      ref: `${student_id}${i}`,
    })),
  );

/**
 * Builds the view of one class. The matrix always holds the seven members, so a member given
 * through `input` can be one that it doesn't know.
 */
function viewOf(evidence: SoundEvidenceItem[], input: Partial<ClassSoundInput> = {}) {
  const matrix = soundMatrix(evidence, MEMBERS, soundRows(), null);
  const own = { id: 'class-1', level: 'ADV', members: MEMBERS, slot: SLOT, ...input } as const;
  const view = classSoundViews([own], matrix)[0]!;
  const [again, watch, secure, unchecked] = [
    teachAgainSounds,
    watchSounds,
    secureSounds,
    uncheckedSounds,
  ].map(list => list(view).map(({ sound }) => sound));
  return { ...view, lists: { again, watch, secure, unchecked } };
}

/**
 * Later marks are later answers. The sound a was right and then wrong, so it needs work, while s
 * was wrong and then right twice, so it is secure.
 */
const EVIDENCE = [
  ...answers('t', 'abc', '-'),
  ...answers('a', 'abc', '+-'),
  ...answers('m', 'abcd', '-'),
  ...answers('i', 'ab', '-'),
  ...answers('s', 'abcdefg', '-++'),
  ...answers('er', 'abcdefg', '-'),
];

// For seven children the limit is 30 percent, 2.1, rounded up to 3. So m with 4 comes first, a and
// t with 3 each follow in teaching order, and i with 2 is only watched. All seven need work on er,
// yet it is in no list.
test('three of seven children make a sound one to teach again, two one to watch', () => {
  const { lists, sounds, secure } = viewOf(EVIDENCE);
  expect(lists).toMatchObject({ again: ['m', 'a', 't'], watch: ['i'], secure: ['s'] });
  expect(lists.unchecked).toHaveLength(40 - 5 - 2);
  expect(sounds.find(({ sound }) => sound === 'er')).toMatchObject({ needsWork: 7, band: 0 });
  expect(sounds.find(({ sound }) => sound === 'i')?.needsWorkIds).toEqual(['a', 'b']);
  expect(secure).toBeNull();
});

// The sound m drops out as not yet taught. Answers that count are 7 on s, 3 each on t and a and 2
// on i, so 15, of which 7 are secure: 47 percent. The added child keeps s at 7 of 8, which is band
// 3 and not secure.
test('only what the class was taught counts, and a child added since counts as not checked', () => {
  const view = viewOf(EVIDENCE, { level: 'B1', members: [...MEMBERS, 'new'] });
  expect(view.lists).toMatchObject({ again: ['a', 't'], secure: [] });
  expect(view).toMatchObject({ children: 8, checkedChildren: 7, tooFew: false });
  expect(view.sounds[0]).toMatchObject({ sound: 's', secure: 7, notChecked: 1, band: 3 });
  expect(view.secure).toMatchObject({ secure: 7, checked: 15, pct: 47 });
});

// Three of seven children have a result that counts. The other four answered only er, which is not
// counted, so they don't lift the class over half.
test('results of under half the children are too few; those on er are none', () => {
  const view = viewOf([...answers('s', 'abc', '+'), ...answers('er', 'defg', '+')]);
  expect(view).toMatchObject({ checkedChildren: 3, tooFew: true });
});

// Without a slot no sound is taught. Without members, zero secure of zero children would otherwise
// pass as the whole class.
test.each([{ slot: null }, { members: [] }])('a class with %o has nothing listed', input => {
  const view = viewOf(EVIDENCE, input);
  expect(Object.values(view.lists).flat()).toEqual([]);
  expect(view.tooFew).toBe(false);
});

// The columns are secure, not checked, children and band. Bands round down: 5 of 8 is 2.5 quarters
// and gives 2, 7 of 8 is 3.5 and gives 3, so only a full class reaches 4.
test.each([
  [0, 0, 0, 'EMPTY'],
  [0, 8, 8, 'EMPTY'],
  [1, 7, 8, 0],
  [2, 0, 8, 1],
  [5, 0, 8, 2],
  [6, 2, 8, 3],
  [7, 0, 8, 3],
  [8, 0, 8, 4],
])('%i secure and %i not checked of %i children is band %s', (secure, unchecked, of, band) => {
  expect(soundBand(secure, unchecked, of)).toBe(band);
});

// From 1 to 6 children the least of 2 holds; at 7 the share takes over, and 11 children give 3.3,
// so 4.
test.each([
  [1, 2],
  [6, 2],
  [7, 3],
  [10, 3],
  [11, 4],
  [20, 6],
  [30, 9],
])('a class of %i is taught a sound again from %i children on', (children, least) => {
  expect([isTeachAgain(least - 1, children), isTeachAgain(least, children)]).toEqual([false, true]);
});

// The child has three answers on s, of which the oldest was wrong. Only the two newest are shown,
// newest first, and both are right. A child without answers still gets an entry.
test('a child’s state comes with its two newest answers', () => {
  const matrix = soundMatrix(EVIDENCE, MEMBERS, soundRows(), null);
  expect(soundCellRecords(['new', 'a'], 's', matrix, EVIDENCE)).toEqual([
    { id: 'new', state: 'NONE', records: [] },
    {
      id: 'a',
      state: 'SECURE',
      records: [2, 1].map(i => ({
        source: 'QUIZ',
        at: `2026-01-1${i}T10:00:00.000Z`,
        correct: true,
      })),
    },
  ]);
});

// Both classes were in the same session of week 6 and share a level, so only the class part of the
// lesson key can tell them apart.
test('of two classes on one level each is asked for the sounds that it has had itself', () => {
  const teams = [aClass(), aClass({ team_id: 'boats', name: 'Boats' })];
  const club_plan = aPlan([aBlock('station_split')], {
    lessons: {
      'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L05' },
      'station_split-1@boats': { pack: 'SEASON_A', lesson: 'L03' },
    },
  });
  const sessions = [sessionOfWeek(6, { ada: 'P' }, { club_plan })];
  const records = { students: [], assessments: [], diagnostics: [], plans: [], observations: [] };
  const data = { ...records, teams, sessions };
  const read = { data, teachers: [], seasons: seasonRegistry, catchUp: null };
  const context = classesContext(aClub(), saturdayOf(7), read);
  const slots = teams.map(team => classSoundInput(classModel(context, team)).slot);
  expect(slots).toEqual([{ lesson: 'L05' }, { lesson: 'L03' }]);
});
