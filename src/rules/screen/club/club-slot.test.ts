/*
 * Builds club days from fixtures and checks what the class sees against what the adults read. A
 * test picks a stop of the day's run by its position, turns it into a view and then the view into
 * a slot, so the order of the blocks in a fixture decides which index means what. The cue cards
 * for the phone, the menu heading and the label come from the same views, which lets a test hold
 * the screen and the adults' text side by side. A library book is not looked up along the way: it
 * is handed in already opened, or as null. Expected titles and names are mostly read from the
 * season registry or the game defaults rather than spelled out.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aChild, aClass, marks } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { aBlock, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import { bingoBoard, tierCards } from '../../course/games/club-game/club-game-cards.ts';
import { dealtGame, wordsOnBoard } from '../../course/games/club-game/dealt-game.ts';
import type { GameTypeId } from '../../course/games/club-game/game-type-record.ts';
import { screenOf } from '../../course/lesson/lesson-script.ts';
import type { BlockView } from '../../course/plan/block-types/block-catalogue.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { snapshotPacing } from '../../course/run/pacing.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import { startRun } from '../../course/run/session-clock.ts';
import { viewStops } from '../../course/run/stop-navigation.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { BAND_SHAPES } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { TRACKS } from '../../model/tracks.ts';
import { GAME_TYPE_DEFAULTS } from '../../planning/game-type-defaults.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { setStoryReview } from '../../stories/story-reviews.ts';
import { adultsLessonOf } from './adults-lesson.ts';
import { wantedStoryId } from './club-books.ts';
import { type ClubDay, clubViewOf, viewsInPlace } from './club-day.ts';
import { clubPromptOf, menuHeadingOf } from './club-notes.ts';
import { pickerPlanOf } from './club-run.ts';
import { clubSlotOf } from './club-slot.ts';
import { shownLabelOf } from './shown-label.ts';
import type { BuddySlot, GameSlot, WarmUpSlot } from './stage-slot.ts';

/**
 * `place` must be a valid index into the stops, as the assertion hides a missing one. `led` asks
 * for another view within the same stop; without it the stop's own view is used.
 */
const viewAt = (day: ClubDay, place: number, led?: BlockView) =>
  clubViewOf(day, day.run.stops[place]!, led);
/**
 * Covers the stop's own view and no other. Tests that need a view further on within the stop call
 * `clubSlotOf` themselves with `viewAt(day, place, led)`.
 */
const slotAt = (day: ClubDay, place: number, book: OpenedStory | null = null) =>
  clubSlotOf(day, viewAt(day, place), book);

const PACK = aStoryPack();
const BOOK: OpenedStory = { pack: PACK, origin: 'IMPORTED', images: {} };
/**
 * The questions block names no book of its own, so whatever story stop 1 shows must have been
 * taken over from the storytelling block at stop 0.
 */
const LIBRARY_PLAN = [
  aBlock('storytelling', { content: { book: { src: 'LIBRARY', story_id: PACK.story_id } } }),
  aBlock('tiered_qa'),
];
/**
 * The review starts from an empty record, so the config holds this one verdict. Passing a changed
 * `pack` records the verdict for other content, while `BOOK` still carries the content of `PACK`.
 */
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
  // Relies on each of these blocks making exactly one stop. A block with no stop or with two would
  // shift the list and fail the comparison of kinds below.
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
  // Searching the serialised slots finds these field names at any depth, so a lesson object passed
  // on whole inside a slot fails here as well.
  expect(JSON.stringify(slots)).not.toMatch(/teacher_|student_actions|listen_for/);
});

test('an approved library book is shown with its own questions', () => {
  const day = aClubDay(LIBRARY_PLAN, { config: reviewed('APPROVED') });
  // Stop 1 has to ask for the same book as stop 0, or the questions would be opened without their
  // story.
  expect([0, 1].map(place => wantedStoryId(day, viewAt(day, place)))).toEqual([
    PACK.story_id,
    PACK.story_id,
  ]);
  expect(slotAt(day, 0, BOOK)).toMatchObject({ kind: 'STORY', story: { title: PACK.title } });
  // Pins that a B1 card is among the questions and leaves the other cards open.
  expect(slotAt(day, 1, BOOK)).toMatchObject({
    board: {
      story_title: PACK.title,
      cards: expect.arrayContaining([expect.objectContaining({ id: 'B1' })]),
    },
  });
});

// The first row has the approval but no opened book; the others have the book but no approval that
// counts. In the last row the approval was given to a pack whose hash is `other`, so it does not
// carry over to the pages of `BOOK`.
test.each([
  ['is not on this device', reviewed('APPROVED'), null],
  ['was never reviewed', {}, BOOK],
  ['was rejected', reviewed('REJECTED'), BOOK],
  [
    'has other pages than were approved',
    reviewed('APPROVED', { ...PACK, content_sha256: 'other' }),
    BOOK,
  ],
])('a library book that %s stays off the screen, and the adults read why', (_, config, book) => {
  const day = aClubDay(LIBRARY_PLAN, { config });
  // Compares the whole slot, not a part of it: an extra line giving the reason on the class's
  // screen would fail.
  expect(slotAt(day, 0, book)).toEqual({
    kind: 'CARD',
    card: { title: 'Picture book', lines: [] },
    quiet: true,
  });
  // The board itself stays up, with a neutral title and no cards, so neither the book's title nor
  // its questions reach the class.
  expect(slotAt(day, 1, book)).toMatchObject({ board: { story_title: 'Picture book', cards: [] } });
  // The reason is read from the lesson as the adults get it, in what A1 does on screen P2. A null
  // book gives the text about the device, and the three rows with a book give the text about
  // approval.
  const adults = screenOf(adultsLessonOf(day, viewAt(day, 0), book), 'P2')!.teacher_actions;
  expect(adults.A1).toContain(book ? 'not approved for class' : 'not on this device');
});

test('a picture-book type that the club has edited shows its own screen', () => {
  // The two days differ in `screen` alone. For a card the text is split at the line break: the
  // first line becomes the title and the rest become the lines.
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
  // The block has a single stop, yet the questions can be reached inside it by leading on to the
  // view `QA`.
  expect(clubSlotOf(day, viewAt(day, 0, 'QA'), null).kind).toBe('QUESTIONS');
});

test('the card that ends the first day leads on to the lesson of the groups that have children', () => {
  const club_plan = planFromPreset('week1_baseline', null);
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-01-17T10:00:00.000Z', null);
  // One B2 class with one child makes B2 the one group with children. That is why P4 is reachable
  // in the last card's stop below and P3 is not.
  const records = {
    teams: [aClass({ level: 'B2' })],
    students: [aChild({ team_id: 'class-1' })],
  };
  // The block list can stay empty because the session brings its own plan and run, and the stops
  // come from the pacing of that run.
  const day = aClubDay([], { session: { club_plan, timeline_run }, records });
  const slotsOf = (place: number) => {
    const views = viewsInPlace(day, day.run.stops[place]!);
    return views.map(view => clubSlotOf(day, viewAt(day, place, view), null));
  };
  // Matching against an array also checks its length, so the card leads to exactly two more views
  // and the split belongs to B2.
  expect(slotsOf(4)).toMatchObject([
    { kind: 'CARD', card: { title: 'Our first lesson' } },
    { kind: 'WARM_UP' },
    { kind: 'SPLIT', left: { track: 'B2' }, classes: [{ name: expect.any(String) }] },
  ]);
  expect(slotsOf(0)).toHaveLength(1);
  // Whoever was at the pages of a group without children is back at the card.
  expect(viewAt(day, 4, 'P3').view).toBe('CUSTOM');
  // A1 teaches what is up; the others' tasks stay those of the card.
  const [ofCard, ofLesson] = [viewAt(day, 4), viewAt(day, 4, 'P4')].map(
    view => clubPromptOf(day, view, null).lines,
  );
  const { teacher_cues } = screenOf(viewAt(day, 4, 'P4').content.lesson, 'P4')!;
  // The first line comes from the lesson's cue for A1 and all later lines from the card's prompt.
  // This mirrors how `adultCardsOf` joins the first card of one list to the rest of the other, and
  // it needs A1 to come first in both.
  expect(ofLesson).toEqual([{ adult: 'A1', text: teacher_cues!.A1 }, ...ofCard!.slice(1)]);
});

test('the questions are about the story that was told before them', () => {
  // Lesson L07 is set on the storytelling block alone; the questions block has to pick it up from
  // there.
  const day = aClubDay([
    aBlock('storytelling', { content: { story: 'L07' } }),
    aBlock('tiered_qa'),
  ]);
  const title = seasonRegistry.lessonOf('SEASON_A', 'L07')!.tiered_qa.story_title;
  expect(slotAt(day, 0)).toMatchObject({ story: { title } });
  expect(slotAt(day, 1)).toMatchObject({ board: { story_title: title } });
});

test('a class at another lesson has its own board, and its sounds join the warm-up', () => {
  // Moves B2 to lesson 7 from week 2 on, while the other levels keep the lesson of the calendar.
  const config = { club_track_lesson_jumps: { B2: [{ week: 2, season: 1, lesson_no: 7 }] } };
  const teams = [aClass({ level: 'B2', name: 'Kingfishers' })];
  const blocks = [
    aBlock('silent_signal'),
    aBlock('station_split', { content: { left_group: 'B2' } }),
  ];
  const day = aClubDay(blocks, { config, records: { teams } });
  const [newSound] = lessonOutline('B2', 'L07').sounds!;

  const warmUp = slotAt(day, 0) as WarmUpSlot;
  // `owners` runs parallel to the flashcards, so the position of a sound gives its owners. If the
  // sound were not in the warm-up, the index would be -1, the lookup undefined and the match would
  // fail.
  expect(warmUp.owners[warmUp.ui.flashcards.indexOf(newSound!)]).toMatchObject([
    { band: 'B2', classes: [{ name: 'Kingfishers' }] },
  ]);
  expect(slotAt(day, 1)).toMatchObject({
    kind: 'SPLIT',
    lesson: 'L07',
    classes: [{ name: 'Kingfishers' }],
  });
});

test('the big screen calls no class that nobody is in', () => {
  // Two classes share level B1, so a filter by level alone would still call the empty Zebras.
  const teams = [
    aClass({ team_id: 'kites', name: 'Kites', level: 'B1' }),
    aClass({ team_id: 'empty', name: 'Zebras', level: 'B1' }),
    aClass({ team_id: 'new', name: 'Comets', level: 'B2' }),
    aClass({ team_id: 'left', name: 'Drums', level: 'INT' }),
  ];
  const namesFor = (students: Student[]) => {
    const day = aClubDay([aBlock('tiered_qa')], { records: { teams, students } });
    const slot = slotAt(day, 0);
    const cards = slot.kind === 'QUESTIONS' ? slot.board.cards : [];
    const asked = cards.flatMap(({ classes }) => classes.map(({ name }) => name));
    // Sits inside the helper so that both calls check it: the day's bands and the question cards
    // must agree on the classes and on their order.
    expect(day.bands.flatMap(({ classes }) => classes.map(({ name }) => name))).toEqual(asked);
    return asked;
  };
  // Kites has a child of its own. The second child has no class, but its group belongs to B2,
  // which keeps Comets. The child in Drums is not active and so does not count, which leaves Kites
  // and Comets.
  const placed = [
    aChild({ student_id: 'a', team_id: 'kites' }),
    aChild({ student_id: 'b', current_group: 'UGO_A2' }),
    aChild({ student_id: 'c', team_id: 'left', active: false }),
  ];
  expect(namesFor(placed)).toEqual(['Kites', 'Comets']);
  // With one child who has neither a class nor a group, nothing tells which classes are empty, so
  // all four are called.
  expect(namesFor([aChild()])).toEqual(['Kites', 'Zebras', 'Comets', 'Drums']);
});

test('children whose level has no class yet have their own story question and place in the game', () => {
  const teams = [aClass({ team_id: 'rays', name: 'Rays', level: 'B1' })];
  const shapesFor = (students: Student[]) => {
    const day = aClubDay([aBlock('tiered_qa'), aBlock('learning_game')], {
      records: { teams, students },
    });
    const [questions, game] = [slotAt(day, 0), slotAt(day, 1) as GameSlot];
    const asked = questions.kind === 'QUESTIONS' ? questions.board.cards : [];
    // The game lists the tracks it leaves out, the questions list those they ask. Taking the first
    // from all tracks must give the second, in the same order, or a group would have a question
    // but no place in the game.
    expect(TRACKS.filter(track => !game.empty!.includes(track))).toEqual(asked.map(c => c.band));
    // A card without a class is known by the shape of its band, so the result shows class names
    // and shapes in one list.
    return asked.map(({ shape, classes }) => classes[0]?.name ?? shape);
  };
  const ada = aChild({ student_id: 'ada', team_id: 'rays' });
  const waiting = aChild({ student_id: 'obi', current_group: 'UGO_A2' });
  const untested = ['c', 'd', 'e'].map(student_id => aChild({ student_id }));
  expect(shapesFor([ada, waiting])).toEqual(['Rays', BAND_SHAPES.B2]);
  // Children without a class or a group could belong to any level, so all four bands are asked: B1
  // under its class name and the other three by shape.
  expect(shapesFor([ada, ...untested])).toEqual([
    'Rays',
    ...[BAND_SHAPES.B2, BAND_SHAPES.INT, BAND_SHAPES.ADV],
  ]);
});

test('everybody hears one story, unless the club has every class read a book of its own', () => {
  const blocks = [aBlock('storytelling'), aBlock('tiered_qa')];
  const L07 = { pack: 'SEASON_A', lesson: 'L07' } as const;
  // The key joins a block instance to a track. It gives B2 lesson L07 for the storytelling, which
  // must stay without effect as long as the story is shared.
  const club_plan = aPlan(blocks, { lessons: { 'storytelling-1@B2': L07 } });
  const slotsFor = (config: object) => {
    const day = aClubDay(blocks, { config, session: { club_plan }, chosenClass: 'B2' });
    return [slotAt(day, 0), slotAt(day, 1)];
  };
  const told = (id: 'L02' | 'L07') => {
    const title = seasonRegistry.lessonOf('SEASON_A', id)!.tiered_qa.story_title;
    return [{ story: { title } }, { board: { story_title: title } }];
  };
  // The plan and the chosen class are the same in both calls. The scope of the block type alone
  // decides between the shared L02 and B2's L07, and the questions follow the story each time.
  expect(slotsFor({})).toMatchObject(told('L02'));
  expect(slotsFor(withTypes({ storytelling: { scope: 'CLASS' } }))).toMatchObject(told('L07'));
});

test('before the course starts a lesson picked by hand is shown, and else the sample lesson', () => {
  const blocks = [aBlock('station_split'), aBlock('storytelling')];
  const config = { club_season_start_week: 5 };
  const lessons = { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L02' } } as const;
  // Just the groups block has a lesson picked by hand. The storytelling has none, so it falls back
  // to the story of L01.
  const picked = aClubDay(blocks, { config, session: { club_plan: aPlan(blocks, { lessons }) } });
  expect(slotAt(picked, 0)).toMatchObject({ kind: 'SPLIT', lesson: 'L02' });
  const title = seasonRegistry.lessonOf('SEASON_A', 'L01')!.tiered_qa.story_title;
  expect(slotAt(picked, 1)).toMatchObject({ story: { title } });
  // Without a pick the day has no set, which is what makes `menuHeadingOf` say that this is a
  // sample lesson.
  expect(aClubDay(blocks, { config }).set).toBeNull();
});

test('a groups block without a lesson on purpose shows its name', () => {
  const blocks = [aBlock('station_split')];
  // A null entry is a choice of no lesson and differs from a missing key, which would let the
  // block find a lesson by itself.
  const lessons = { 'station_split-1@B1': null };
  const day = aClubDay(blocks, { session: { club_plan: aPlan(blocks, { lessons }) } });
  expect(slotAt(day, 0)).toMatchObject({ kind: 'CARD', card: { title: 'Groups, round 1' } });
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
  // Uche comes to the check-in through a note that queues him for buddy time, and Ada through the
  // session's assessment queue, so both sources are covered.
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
  // Takes the quiet corner off first, so that the search for names below looks at the rest of the
  // board.
  const { checkin, ...board } = slotAt(day, 0) as BuddySlot;
  expect(checkin).toEqual({ A1: ['Uche'], A2: ['Ada'] });
  expect(board.seats).toEqual([{ buddy: 'ADV', readers: ['B1'] }]);
  // Ada is matched as a whole word, since the three letters may turn up inside another word. Case
  // is ignored for both names.
  expect(JSON.stringify(board)).not.toMatch(/\bada\b|uche/i);
});

test.each([
  ['3_ADULTS', 'A3'],
  ['2_ADULTS', 'A2'],
] as const)('with %s the youngest sit with %s', (staff_mode, keeper) => {
  const club_plan = aPlan([aBlock('buddy_reading')], { staff_mode });
  // The staff mode is set on the plan, but with a run it is read from the snapshot that the run
  // takes of that plan.
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-01-17T10:00:00.000Z', null);
  const day = aClubDay([], {
    session: { club_plan, timeline_run, attendance_records: marks({ uche: 'P' }) },
    records: { students: [aChild({ student_id: 'uche', age_years: 5 })] },
  });
  // `withA3` stays true with two adults too; `standsInForA3` then names A2 as the one who sits
  // there.
  expect(slotAt(day, 0)).toMatchObject({ withA3: true, standsInForA3: keeper });
});

test('until the Monday of an approved move a child reads with the buddies as one of its class', () => {
  const ada = aChild({ student_id: 'ada', learner_code: 'ZLM-002', current_group: 'ENYI_C' });
  // The group and the class disagree on purpose: the class is B2, and the seat below must follow
  // the class, not the group.
  const moving = aChild({ student_id: 'uche', current_group: 'ODUM_B', team_id: 'f2' });
  const day = aClubDay([aBlock('buddy_reading')], {
    session: { attendance_records: marks({ ada: 'P', uche: 'P' }) },
    records: { students: [ada, moving], teams: [aClass({ team_id: 'f2', level: 'B2' })] },
  });
  expect(slotAt(day, 0)).toMatchObject({ seats: [{ buddy: 'ADV', readers: ['B2'] }] });
});

test('what adults have typed reaches the class without levels, scores and names', () => {
  const card = (card_title: string, ...card_lines: string[]) =>
    aBlock('custom_card', { content: { card_title, card_lines } });
  const day = aClubDay(
    [
      card('Chidi reads first', 'Welcome!', 'F1 stays, F2 goes', 'nkechi scored 3 of 24'),
      aBlock('learning_game'),
    ],
    { records: { students: ['Chidi N.', 'Nkechi'].map(display_name => aChild({ display_name })) } },
  );
  // The title and the last line name a child, the last one in small letters and with a score, and
  // the middle line gives levels. Each of them is dropped whole, not shortened, which leaves an
  // empty title and one line.
  expect(slotAt(day, 0)).toMatchObject({ card: { title: '', lines: ['Welcome!'] } });

  const games = Object.keys(GAME_TYPE_DEFAULTS) as GameTypeId[];
  // Gives the same name to every game, so the test does not depend on which game the day deals.
  const named = (name: string) => ({
    club_game_types: {
      games: Object.fromEntries(games.map(id => [id, { ...GAME_TYPE_DEFAULTS[id], name }])),
    },
  });
  const gameName = (name: string) => {
    const slot = slotAt({ ...day, config: { ...day.config, ...named(name) } }, 1);
    return slot.kind === 'GAME' && slot.name;
  };
  const usual = GAME_TYPE_DEFAULTS[(slotAt(day, 1) as GameSlot).ui.game_id as GameTypeId].name;
  // The first name is kept. The second mentions a level and the third a child, so both fall back
  // to the game's usual name.
  expect(['Our Friday game', 'Level 2 winners’ bingo', 'Chidi’s game'].map(gameName)).toEqual([
    'Our Friday game',
    usual,
    usual,
  ]);
});

test('only classes with children play the class game', () => {
  const students = (['UGO_A1', 'ENYI_C'] as const).map(current_group =>
    aChild({ student_id: current_group, current_group }),
  );
  const day = aClubDay([aBlock('learning_game')], { records: { students } });
  const slot = slotAt(day, 0) as GameSlot;
  const ui = wordsOnBoard(slot, dealtGame(slot, null, 1));
  // Goes through the cards and the bingo squares alike, because a word for an absent tier could
  // slip into either. The two children stand for B1 and ADV.
  for (const row of [...tierCards(ui, 1), ...bingoBoard(ui, 1).cells]) {
    expect(row.map(({ tier }) => tier)).toEqual(['B1', 'ADV']);
    expect(row.every(({ text }) => text !== '')).toBe(true);
  }
});

test('a level that nobody is in changes nothing in what all do together', () => {
  const blocks = [aBlock('silent_signal'), aBlock('station_split'), aBlock('learning_game')];
  // Changes the lesson of ADV alone; the other tracks stay at L04. None of the three children
  // below is in ADV.
  const saidWith = (lesson: LessonId) => {
    const lessons = TRACKS.map(track => [
      `station_split-1@${track}`,
      { pack: 'SEASON_A', lesson: track === 'ADV' ? lesson : 'L04' },
    ]);
    const plan = aPlan(blocks, { lessons: Object.fromEntries(lessons) });
    const students = (['UGO_A1', 'UGO_A2', 'ODUM_B'] as const).map(current_group =>
      aChild({ student_id: current_group, current_group }),
    );
    const day = aClubDay([], {
      session: {
        club_plan: plan,
        timeline_run: startPlanRunAtSegment(plan, 0, '2026-01-17T10:00:00Z', null),
      },
      records: { students },
    });
    // Stops 0 and 2 are the warm-up and the game, which all do together. The group round at stop 1
    // is left out, as its lesson may differ by group.
    return [0, 2].map(stop => adultsLessonOf(day, viewAt(day, stop), null));
  };
  expect(saidWith('L02')).toEqual(saidWith('L04'));
});

test('a block that is named after a child goes by its usual name', () => {
  const day = aClubDay([aBlock('learning_game')], {
    config: withTypes({ learning_game: { name: 'Nkechi’s game' } }),
    records: { students: [aChild({ display_name: 'Nkechi Eze' })] },
  });
  // The first name alone is enough to reject the block's name, although the record holds the full
  // name.
  expect(shownLabelOf(day, viewAt(day, 0))).toBe('Class game');
});

test('the menu names the lesson of a group round, but no level', () => {
  const day = aClubDay([aBlock('station_split', { content: { left_group: 'B2' } })]);
  const heading = menuHeadingOf(day, viewAt(day, 0), slotAt(day, 0));
  // Requires the theme and nothing more, so a lesson code added before or after it would fail.
  expect(heading).toBe(viewAt(day, 0).atScreen.lesson.theme.en);
});

test('the phone gets the adults’ notes, but none that names a child, also one who has left', () => {
  const students = [aChild({ display_name: 'Nkechi Eze', active: false })];
  const blocks = [aBlock('silent_signal', { staff_notes: { T2: 'Ask after Nkechi.' } })];
  const day = aClubDay(blocks, { records: { students } });
  const { lines, hidden } = clubPromptOf(day, viewAt(day, 0), null);
  // The note for T2 would be the line of A2. It is held back and counted as hidden, although the
  // child it names is no longer active.
  expect([lines.map(({ adult }) => adult), hidden]).toEqual([['A1', 'A3'], 1]);
});

test('a child called like somebody in the story hides no note about the story', () => {
  const students = [aChild({ display_name: 'Chidi' })];
  const promptWith = (fields: Partial<PlanBlock>) => {
    const day = aClubDay([aBlock('storytelling', fields)], {
      session: { week_number: 2 },
      records: { students },
    });
    return clubPromptOf(day, viewAt(day, 0), null);
  };
  const told = promptWith({});
  // Makes sure that the story's text does name Chidi; without this, a hidden count of zero would
  // prove nothing.
  expect(told.lines.map(({ text }) => text).join()).toContain('Chidi');
  expect(told.hidden).toBe(0);
  const staff_notes = { T2: 'Sit with Chidi.' };
  // One note by an adult makes the whole part count as written by adults, so its lines are checked
  // against the names again and this one drops out.
  expect(promptWith({ staff_notes }).lines.map(({ text }) => text)).not.toContain(staff_notes.T2);
});

test('before the session the phone has the tasks of the card that is shown', () => {
  // Both cards are the same view, so their instance ids are what tells them apart when
  // `seatTasksOf` looks for the segment.
  const cards = ['Song', 'Show day'].map((card_title, i) =>
    aBlock('custom_card', { instance_id: `card-${i}`, content: { card_title } }),
  );
  // With no run there is no followed stop to fall back on, so the tasks must be found through the
  // block that is shown.
  const notStarted = { club_plan: aPlan(cards), timeline_run: undefined };
  const day = aClubDay(cards, { session: notStarted as Partial<ClassSession> });
  expect(clubPromptOf(day, viewAt(day, 1), null).lines[0]?.text).toContain('Show day');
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
  const plan = pickerPlanOf(day.run, day.session, []);
  // Sends the listed plan through the same steps that make the stops of a run. Equal stops mean
  // that an entry in the menu and the stop at its position are the same block.
  expect(viewStops(snapshotPacing(plan))).toEqual(day.run.stops);
});
