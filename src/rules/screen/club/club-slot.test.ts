import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aChild, aClass, marks } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { aBlock, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import { snapshotPacing } from '../../course/run/pacing.ts';
import { startRun } from '../../course/run/session-clock.ts';
import { viewStops } from '../../course/run/stop-navigation.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { setStoryReview } from '../../stories/story-reviews.ts';
import { wantedStoryId } from './club-books.ts';
import { type ClubDay, clubViewOf } from './club-day.ts';
import { clubPromptOf } from './club-notes.ts';
import { pickerPlanOf } from './club-run.ts';
import { clubSlotOf } from './club-slot.ts';
import type { BuddySlot, WarmUpSlot } from './stage-slot.ts';

const viewAt = (day: ClubDay, place: number, inPlace = false) =>
  clubViewOf(day, day.run.stops[place]!, inPlace);
const slotAt = (day: ClubDay, place: number, book: OpenedStory | null = null) =>
  clubSlotOf(day, viewAt(day, place), book);

const PACK = aStoryPack();
const BOOK: OpenedStory = { pack: PACK, origin: 'IMPORTED', images: {} };
const LIBRARY_PLAN = [
  aBlock('storytelling', { content: { book: { src: 'LIBRARY', story_id: PACK.story_id } } }),
  aBlock('tiered_qa'),
];
const reviewed = (status: 'APPROVED' | 'REJECTED', pack = PACK) => ({
  story_reviews: setStoryReview({}, pack, status, 'T1', '2026-01-10T10:00:00.000Z', 'Read.'),
});

test('every kind of block has its slot, and nothing that the adults do is in it', () => {
  const types = [
    'silent_signal',
    'station_split',
    'storytelling',
    'tiered_qa',
    'buddy_reading',
    'break',
    'learning_game',
    'fold_and_bookbank',
    'one_to_one_tests',
  ] as const;
  const day = aClubDay(types.map(type => aBlock(type)));
  const slots = day.run.stops.map((_, place) => slotAt(day, place));
  expect(slots.map(({ kind }) => kind)).toEqual([
    'WARM_UP',
    'SPLIT',
    'STORY',
    'QUESTIONS',
    'BUDDY',
    'BREAK',
    'GAME',
    'FOLD',
    'CARD',
  ]);
  expect(JSON.stringify(slots)).not.toMatch(/teacher_|student_actions|listen_for/);
});

test('an approved library book is shown with its own questions', () => {
  const day = aClubDay(LIBRARY_PLAN, { config: reviewed('APPROVED') });
  expect([0, 1].map(place => wantedStoryId(day, viewAt(day, place)))).toEqual([
    PACK.story_id,
    PACK.story_id,
  ]);
  expect(slotAt(day, 0, BOOK)).toMatchObject({ kind: 'STORY', story: { title: PACK.title } });
  expect(slotAt(day, 1, BOOK)).toMatchObject({
    board: {
      story_title: PACK.title,
      cards: expect.arrayContaining([expect.objectContaining({ id: 'B1' })]),
    },
  });
});

test.each([
  ['is not on this laptop', reviewed('APPROVED'), null],
  ['was never reviewed', {}, BOOK],
  ['was rejected', reviewed('REJECTED'), BOOK],
  [
    'has other pages than were approved',
    reviewed('APPROVED', { ...PACK, content_sha256: 'other' }),
    BOOK,
  ],
])('a library book that %s stays off the screen', (_, config, book) => {
  const day = aClubDay(LIBRARY_PLAN, { config });
  expect(slotAt(day, 0, book)).toEqual({
    kind: 'CARD',
    card: { title: 'Picture book', lines: [] },
    quiet: true,
  });
  expect(slotAt(day, 1, book)).toMatchObject({ board: { story_title: 'Picture book', cards: [] } });
});

test('a picture-book type that the club has edited shows its own screen, but not over the questions', () => {
  const edited = (screen: 'CARD' | 'BOOK') =>
    aClubDay([aBlock('storytelling')], {
      config: withTypes({ storytelling: { screen, screen_text: 'Story time\nSit down.' } }),
    });
  expect(slotAt(edited('CARD'), 0)).toMatchObject({
    kind: 'CARD',
    card: { title: 'Story time', lines: ['Sit down.'] },
  });
  const day = edited('BOOK');
  expect(slotAt(day, 0).kind).toBe('STORY');
  expect(clubSlotOf(day, viewAt(day, 0, true), null).kind).toBe('QUESTIONS');
});

test('the questions are about the story that was told before them', () => {
  const day = aClubDay([
    aBlock('storytelling', { content: { story: 'L07' } }),
    aBlock('tiered_qa'),
  ]);
  const title = seasonRegistry.lessonOf('SEASON_A', 'L07')!.tiered_qa.story_title;
  expect(slotAt(day, 0)).toMatchObject({ story: { title } });
  expect(slotAt(day, 1)).toMatchObject({ board: { story_title: title } });
});

test('a class at another lesson has its own board and story, and its sounds join the warm-up', () => {
  const config = { club_track_lesson_jumps: { B2: [{ week: 2, season: 1, lesson_no: 7 }] } };
  const teams = [aClass({ level: 'B2', name: 'Kingfishers' })];
  const blocks = [
    aBlock('silent_signal'),
    aBlock('station_split', { content: { left_group: 'B2' } }),
    aBlock('storytelling'),
  ];
  const day = aClubDay(blocks, { config, records: { teams }, chosenClass: 'B2' });
  const [newSound] = lessonOutline('B2', 'L07').sounds!;

  const warmUp = slotAt(day, 0) as WarmUpSlot;
  expect(warmUp.owners[warmUp.ui.flashcards.indexOf(newSound!)]).toMatchObject([
    { band: 'B2', classes: [{ name: 'Kingfishers' }] },
  ]);
  expect(slotAt(day, 1)).toMatchObject({
    kind: 'SPLIT',
    lesson: 'L07',
    classes: [{ name: 'Kingfishers' }],
  });
  expect(slotAt(day, 2)).toMatchObject({
    story: { title: seasonRegistry.lessonOf('SEASON_A', 'L07')!.tiered_qa.story_title },
  });
});

test('the buddy board has shapes for seats, and first names only in the quiet corner', () => {
  const students = [
    aChild({
      student_id: 'ada',
      display_name: 'Ada Obi',
      current_group: 'ENYI_C',
    }),
    aChild({
      student_id: 'uche',
      display_name: 'Uche Eze',
      current_group: 'UGO_A1',
    }),
  ];
  const noted = aNote(
    {},
    {
      student_ids: ['uche'],
      trigger: { type: 'TYPE1_TARL', mode: 'QUEUE_FOR_BUDDY' },
    },
  );
  const day = aClubDay([aBlock('buddy_reading')], {
    session: {
      attendance_records: marks({ ada: 'P', uche: 'P' }),
      scheduled_assessment_queue: ['ada'],
    },
    records: { students, observations: [noted] },
  });
  const { checkin, ...board } = slotAt(day, 0) as BuddySlot;
  expect(checkin).toEqual({ A1: ['Uche'], A2: ['Ada'] });
  expect(board.seats).toEqual([{ buddy: 'ADV', readers: ['B1'] }]);
  expect(JSON.stringify(board)).not.toMatch(/\bada\b|uche/i);
});

test('a note that names a child who has left the club does not go to the phone', () => {
  const students = [aChild({ display_name: 'Nkechi Eze', active: false })];
  const day = aClubDay([aBlock('silent_signal', { staff_notes: { T2: 'Ask after Nkechi.' } })], {
    records: { students },
  });
  const { lines, hidden } = clubPromptOf(day, viewAt(day, 0));
  expect([lines.map(({ adult }) => adult), hidden]).toEqual([['A1', 'A3'], 1]);
});

test.each([
  ['its own run', {}],
  ['no run yet', { timeline_run: undefined }],
  ['another timeline', { timeline_run: startRun('BIGSCREEN_60', '2026-01-17T10:00:00.000Z') }],
])('with %s the menu lists the very blocks that are the stops', (_, session) => {
  const blocks = [aBlock('break'), aBlock('learning_game')];
  const day = aClubDay(blocks, {
    session: { club_plan: aPlan(blocks), ...session } as Partial<ClassSession>,
  });
  const plan = pickerPlanOf(day.run, day.session, [], 'L02');
  expect(viewStops(snapshotPacing(plan))).toEqual(day.run.stops);
});
