import { expect, test } from 'vitest';
import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { marks } from '../../../testing/club/club.ts';
import { aBlock, aBlockType, withTypes } from '../../../testing/course/plans.ts';
import { THEME_PACK_IDS } from '../../model/club-constants.ts';
import { LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import type { BlockType } from '../plan/block-types/block-type-record.ts';
import type { LessonPlan, PlanBlock } from '../plan/lesson-plan.ts';
import type { LessonRef } from '../plan/lessons/block-lessons.ts';
import { startRun } from '../run/session-clock.ts';
import {
  calendarStoryFor,
  nextStory,
  nextStoryLine,
  type StorySession,
  storyBlockBefore,
  storyKey,
  storyName,
} from './story-sequence.ts';

const library: PlanBlock['content'] = { book: { src: 'LIBRARY', story_id: 'hen' } };

function aStoryBlock(fields: Partial<PlanBlock> = {}): PlanBlock {
  return {
    instance_id: 'storytelling-1',
    block_type: 'storytelling',
    enabled: true,
    duration_min: 15,
    locked: false,
    ...fields,
  };
}

function aPlan(blocks: readonly PlanBlock[], lessons?: LessonPlan['lessons']): LessonPlan {
  return {
    schema_version: '1.7.0',
    schedule_name: 'Saturday',
    lesson: null,
    start_clock: '10:00',
    target_total_min: 120,
    staff_mode: '3_ADULTS',
    preset_id: null,
    blocks: [...blocks],
    ...(lessons && { lessons }),
  };
}

const sessionIn = (week: number, club_plan?: LessonPlan): StorySession => ({
  cohort_id: 'club-1',
  week_number: week,
  session_date: `2026-${String(week).padStart(2, '0')}-01`,
  ...(club_plan && { club_plan }),
});
/** Ben was absent; `marked_on` is the day before when his family has only sent word. */
const markedIn = (week: number, marked_on?: string): StorySession => {
  const session = sessionIn(week);
  const attendance_records = marks({ ben: 'A' }, marked_on ?? session.session_date);
  return { ...session, attendance_records };
};
const told = (lesson: LessonId) => aPlan([aStoryBlock({ content: { story: lesson } })]);

const packOf = () => 'SEASON_A' as const;
const calendar = calendarStoryFor(null, packOf);

test.each<[string, StorySession[], number, string]>([
  ['the story after last week’s', [sessionIn(2, told('L05'))], 3, 'SEASON_A L06'],
  ['the next pack after the last story', [sessionIn(2, told('L12'))], 3, 'SEASON_B L01'],
  [
    'the story after the last one also when a week fell out',
    [sessionIn(2, told('L05'))],
    4,
    'SEASON_A L06',
  ],
  ['the calendar’s story after a longer break', [sessionIn(2, told('L07'))], 5, 'SEASON_A L05'],
  [
    'the story after the last lesson’s, past a library book read this week',
    [sessionIn(2, told('L05')), sessionIn(3, aPlan([aStoryBlock({ content: library })]))],
    3,
    'SEASON_A L06',
  ],
  [
    'the story after the last one when the picture book was left out since',
    [sessionIn(1, told('L05')), sessionIn(2, aPlan([aStoryBlock({ enabled: false })]))],
    3,
    'SEASON_A L06',
  ],
  [
    'the story after the last one when nobody planned or held the session of last week',
    [sessionIn(1, told('L05')), sessionIn(2)],
    3,
    'SEASON_A L06',
  ],
  [
    'the story after the last one when the weeks since were only checked in',
    [sessionIn(2, told('L07')), markedIn(3), markedIn(4)],
    5,
    'SEASON_A L08',
  ],
  [
    'the calendar’s story when for the weeks since only word was sent',
    [sessionIn(2, told('L07')), markedIn(3, '2026-02-27'), markedIn(4, '2026-03-31')],
    5,
    'SEASON_A L05',
  ],
  [
    'the story of a day that was begun and ended though “everyone else” was absent and nobody came',
    [
      sessionIn(2, told('L05')),
      {
        ...markedIn(3, '2025-03-01'),
        club_plan: told('L06'),
        timeline_run: startRun('CLUB_120', '2026-03-01T09:00:00Z', null),
        ended_at: '2026-03-01T12:00:00Z',
      },
    ],
    4,
    'SEASON_A L06',
  ],
  [
    'the story planned for a day on which a phone marked “everyone else” absent in a session of its own',
    [sessionIn(2, told('L05')), sessionIn(3, told('L06')), markedIn(3, '2025-03-01')],
    4,
    'SEASON_A L06',
  ],
])('a session tells %s', (_, sessions, week, story) => {
  const now = { ...sessionIn(week), session_date: '2026-12-01' };
  const { pack, lesson } = nextStory(sessions, now, packOf, calendar);
  expect(`${pack} ${lesson}`).toBe(story);
});

/** `A7` is the story of Season A's lesson 7, which came next; `A7!` was picked. */
function refOf(code: string): LessonRef {
  const pack = THEME_PACK_IDS.find(id => id.endsWith(`_${code[0]}`))!;
  return { pack, lesson: LESSON_IDS[Number.parseInt(code.slice(1), 10) - 1]! };
}
const codeOf = ({ pack, lesson }: LessonRef) => `${pack.at(-1)}${Number(lesson.slice(1))}`;

/** `-` is a book from the shelf, `A5+A6` a day with two stories. */
function weeksThatTold(codes: readonly string[]): StorySession[] {
  return codes.map((week, i) => {
    const told = week.split('+').map((code, n) => ({ code, instance_id: `storytelling-${n + 1}` }));
    const blocks = told.map(({ code, instance_id }) =>
      aStoryBlock({ instance_id, ...(code === '-' && { content: library }) }),
    );
    const lessons = told.map(({ code, instance_id }) => {
      if (code === '-') return [instance_id, null];
      return [instance_id, { ...refOf(code), ...(!code.endsWith('!') && { suggested: true }) }];
    });
    const session_date = dateOfDay(dayNumberOf('2026-01-10') + 7 * i);
    return {
      ...sessionIn(i + 1),
      session_date,
      club_plan: aPlan(blocks, Object.fromEntries(lessons)),
    };
  });
}

test.each([
  ['A2 A3 A4 A2!', 'A6', 'A5', 'one story was told once more'],
  ['A2 A3 C10!', 'A5', 'A4', 'one of another season was picked'],
  ['A2 A3 A5!', 'A5', 'A4', 'a later one was picked'],
  ['A2 A3 A5! A4', 'A6', 'A6', 'one was picked before its turn'],
  ['A9 B5! A10 A11 A12', 'B1', 'B1', 'the next season begins, of which one was picked before'],
  ['A2 A3 - - -', 'A7', 'A4', 'the club read its own books for weeks'],
  ['A9 A10', 'A12', 'A12', 'the families come to the show'],
  ['A8 A9', 'A11', 'A11', 'the storytellers have their turn'],
  ['A3 A4 A5 A6 A7 A8 A9 A10', 'A9', 'A1', 'the storytellers still write'],
  ['A11 A12', 'B1', 'B1', 'the next season begins'],
  ['A9 A10', 'B1', 'B1', 'the classes begin the next season without a show'],
  ['A1 A2 A3 A6 A7 A8 A9 A10 A11', 'A10', 'A4', 'only the show’s is left, but two were left out'],
  ['A1 A2 A3 A4 A5 A6 A7 A8 A9 A10 A11', 'A9', 'B1', 'only the show’s is left'],
  [
    'A1 A2 A3+A4 A5 A6 A7 A8 A9 A10 A11',
    'A11',
    'B1',
    'a day with two stories told all but the show’s',
  ],
  ['A1 A2 A3 A4 A5 A6 A7 A8 A9 A10 A11 B1 A12', 'B1', 'B2', 'one of the season was told before'],
])('after %s, with most classes at %s, the club hears %s: %s', (codes, taught, story) => {
  const sessions = weeksThatTold(codes.split(' '));
  const [now] = weeksThatTold([...codes.split(' '), '-']).slice(-1);
  expect(codeOf(nextStory(sessions, now!, packOf, calendar, refOf(taught)))).toBe(story);
});

test.each([
  ['A4 A5', 8, 'A6', 'A8', 'the calendar says where to go on'],
  ['A4 A5 A8!', 8, 'A6', 'A9', 'its story was picked before'],
  ['A4 A5', 14, 'A6', 'A6', 'it is in the next season, and the classes are not'],
  ['A8 A9', 12, 'A10', 'A10', 'it has the show, and the classes do not'],
  ['A6 A7', 11, 'A8', 'A8', 'it has the storytellers, and the classes do not'],
  ['A8 A9', 14, 'A12', 'A12', 'the families come to the show'],
])(
  'after %s and a long break, in week %i with most classes at %s, the club hears %s: %s',
  (codes, week, taught, story) => {
    const seasonOf = ({ week_number }: StorySession) =>
      week_number > 12 ? 'SEASON_B' : 'SEASON_A';
    const sessions = weeksThatTold(codes.split(' '));
    const now = { ...sessionIn(week), session_date: '2026-12-01' };
    const ofCalendar = calendarStoryFor(null, seasonOf);
    expect(codeOf(nextStory(sessions, now, seasonOf, ofCalendar, refOf(taught)))).toBe(story);
  },
);

test('in a year without accidents every lesson has its own story, also when the seasons begin again', () => {
  const year = ['A', 'B', 'C', 'A'].flatMap(season =>
    LESSON_IDS.map((_, i) => `${season}${i + 1}`),
  );
  const sessions = weeksThatTold(year);
  const told = sessions.map((now, i) =>
    codeOf(nextStory(sessions, now, packOf, calendar, refOf(year[i]!))),
  );
  expect(told).toEqual(year);
});

test('where two devices each held a day, no story is told again', () => {
  const devices = [sessionIn(2, told('L04')), sessionIn(2, told('L05'))];
  for (const sessions of [devices, [...devices].reverse()]) {
    expect(nextStory(sessions, sessionIn(3), packOf, calendar).lesson).toBe('L06');
  }
});

test('a phone’s second session of the first day says nothing about the calendar', () => {
  const firstDay = { ...sessionIn(3), mode: 'WEEK1_BASELINE', ended_at: '2026-03-01' } as const;
  for (const sessions of [
    [firstDay, markedIn(3)],
    [markedIn(3), firstDay],
  ]) {
    expect(nextStory(sessions, sessionIn(4), packOf, calendar).lesson).toBe('L02');
  }
});

test('without a calendar the last story told leads on however long ago it was', () => {
  const sessions = [sessionIn(1, told('L03')), sessionIn(2)];
  expect(nextStory(sessions, sessionIn(9), packOf).lesson).toBe('L04');
  expect(nextStory([], sessionIn(9), packOf)).toEqual({ pack: 'SEASON_A', lesson: 'L01' });
  const otherClub = { ...sessionIn(1, told('L03')), cohort_id: 'club-2' };
  expect(nextStory([otherClub], sessionIn(9), packOf).lesson).toBe('L01');
});

test('the story of the plan’s own lesson counts, one for a single class does not', () => {
  const lessons = { 'storytelling-1': { pack: 'SEASON_B', lesson: 'L07' } } as const;
  const plan = aPlan(
    [aStoryBlock(), aStoryBlock({ instance_id: 'b', only: 'B1', content: { story: 'L02' } })],
    lessons,
  );
  expect(nextStory([sessionIn(1, plan)], sessionIn(2), packOf)).toEqual({
    pack: 'SEASON_B',
    lesson: 'L08',
  });
});

test.each([
  ['storytelling-1@B1', 'L08'],
  ['storytelling-1@sunrise', 'L08'],
  ['storytelling-10@B1', 'L03'],
])('a story planned class by class under %s is followed by %s', (key, next) => {
  const lessons = {
    [key]: { pack: 'SEASON_A', lesson: 'L07' },
    'storytelling-1@INT': null,
  } as const;
  const last = sessionIn(2, aPlan([aStoryBlock()], lessons));
  expect(nextStory([last], sessionIn(3), packOf, calendar).lesson).toBe(next);
});

test.each<[string, BlockType['screen'], boolean, LessonId]>([
  [
    'with its book on the big screen tells the story, as its questions name it',
    'BOOK',
    true,
    'L08',
  ],
  ['with its book on the big screen tells the story, also without questions', 'BOOK', false, 'L07'],
  ['with a card tells none', 'CARD', true, 'L06'],
])('a block of the club’s own %s', (_, screen, asks, next) => {
  const config = withTypes({}, [aBlockType({ screen })]);
  const own = aBlock('typed', { type_id: 'bt-1' });
  const lessons = { 'tiered_qa-1': { pack: 'SEASON_A', lesson: 'L07' } } as const;
  const plan = asks ? aPlan([own, aBlock('tiered_qa')], lessons) : aPlan([own]);
  const sessions = [sessionIn(5, told('L05')), sessionIn(6, plan)];
  expect(nextStory(sessions, sessionIn(7), packOf, calendar, null, config).lesson).toBe(next);
});

test.each<[string, string, LessonId]>([
  ['since', '2026-06-08T18:00:00.000Z', 'L07'],
  ['before that day', '2026-05-20T18:00:00.000Z', 'L06'],
])('a story told in a block of a type that the club has deleted %s', (_, deleted_at, next) => {
  const config = withTypes({}, [aBlockType({ screen: 'BOOK', deleted_at })]);
  const plan = aPlan([aBlock('typed', { type_id: 'bt-1' })]);
  const sessions = [sessionIn(5, told('L05')), sessionIn(6, plan)];
  expect(nextStory(sessions, sessionIn(7), packOf, calendar, null, config).lesson).toBe(next);
});

test('the first story of a season comes next when its picture book was hidden', () => {
  const lessons = { 'storytelling-1': { pack: 'SEASON_A', lesson: 'L01' } } as const;
  const hidden = sessionIn(2, aPlan([aStoryBlock({ enabled: false })], lessons));
  const taught = { pack: 'SEASON_A', lesson: 'L02' } as const;
  const next = nextStory([hidden], sessionIn(3), packOf, calendar, taught);
  expect(next.lesson).toBe('L01');
});

test('questions belong to the nearest story that the class heard', () => {
  const blocks = [
    aStoryBlock({ instance_id: 'all' }),
    aStoryBlock({ instance_id: 'b1', only: 'B1' }),
    aStoryBlock({ instance_id: 'off', enabled: false }),
    aStoryBlock({ instance_id: 'qa', block_type: 'tiered_qa' }),
    aStoryBlock({ instance_id: 'qa-b1', block_type: 'tiered_qa', only: 'B1' }),
  ];
  const before = ['qa', 'qa-b1', 'all', 'gone'].map(
    id => storyBlockBefore(blocks, id)?.instance_id,
  );
  expect(before).toEqual(['all', 'b1', undefined, undefined]);
});

test('stories have a short name for the adults', () => {
  expect([storyName('SEASON_B', 'L10'), storyKey('SEASON_B', 'L10')]).toEqual([
    'Story B10',
    'SB-L10',
  ]);
  const ref = { pack: 'SEASON_A', lesson: 'L03' } as const;
  expect(nextStoryLine(ref, ' The Hen ', true)).toBe(
    'Next story: Story A3 “The Hen” (after last time)',
  );
  expect(nextStoryLine(ref)).toBe('Next story: Story A3 (this week’s story)');
});
