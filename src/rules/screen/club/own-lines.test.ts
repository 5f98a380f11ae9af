/*
 * Checks the lines that tell all the adults what the club has set down about its block types,
 * books and games, and when there are none. The table compares two ways to the same lines: the
 * prompt of a phone, and the printed card without the start of its line. The later tests cover
 * long rules, games away from the big screen and titles that hold a child's name.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aBlockType, withTypes } from '../../../testing/course/plans.ts';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { BOOK_NOT_APPROVED_TEXT } from '../../course/story/library-stories.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { GAME_TYPE_DEFAULTS } from '../../planning/game-type-defaults.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { wantedStoryId } from './club-books.ts';
import { clubViewOf } from './club-day.ts';
import { clubPromptOf } from './club-notes.ts';
import { ownLinesOf, ownLinesOfParts } from './own-lines.ts';

const pack = aStoryPack({ story_id: 'goat', title: 'The Goat' });
/**
 * Both book cases use this story. The one whose type shows a book on the big screen expects the
 * text about approval as well, the other the title alone.
 */
const opened: OpenedStory = { pack, origin: 'IMPORTED', images: {} };

/**
 * The block knows its type only by this id. In a config without that type it is a block of a type
 * that is gone, for which no line is expected.
 */
const own = (values: PlanBlock['values'] = {}) =>
  aBlock('typed', { type_id: 'bt-1', type_name: 'Drumming', values });
const lesson = { kind: 'LESSON', label: 'Lesson' } as const;
const book = { kind: 'BOOK', label: 'Book' } as const;
const game = aBlock('learning_game', { content: { game: 'BINGO_3X3' } });
/**
 * Only the name differs from the defaults. The rules are still the usual ones, so this alone gives
 * no line.
 */
const bingo = { ...GAME_TYPE_DEFAULTS.BINGO_3X3, name: 'Word lotto' };

test.each<[string, Partial<ClubConfig>, PlanBlock, string[]]>([
  [
    'what the block is',
    withTypes({}, [aBlockType({ about: 'One beat each' })]),
    own(),
    ['One beat each'],
  ],
  [
    'what was chosen for it',
    withTypes({}, [
      aBlockType({ main: { kind: 'CHOICE', label: 'Drum', options: ['Big', 'Small'] } }),
    ]),
    own({ main: 'Small' }),
    ['Settings: Drum: Small'],
  ],
  [
    'the lesson that was picked',
    withTypes({}, [aBlockType({ main: lesson })]),
    own({ main: { pack: 'SEASON_A', lesson: 'L03' } }),
    ['Lesson: SA-L03'],
  ],
  [
    'the book that was picked, also where the big screen has a card',
    withTypes({}, [aBlockType({ main: book })]),
    own({ main: { src: 'LIBRARY', story_id: 'goat' } }),
    ['Book: “The Goat”'],
  ],
  [
    'why the big screen leaves out the book',
    withTypes({}, [aBlockType({ main: book, screen: 'BOOK' })]),
    own({ main: { src: 'LIBRARY', story_id: 'goat' } }),
    [`Book: “The Goat”. ${BOOK_NOT_APPROVED_TEXT}`],
  ],
  [
    'the rules of a game',
    { club_game_types: { games: { BINGO_3X3: { ...bingo, rules: 'Call a word.' } } } },
    game,
    ['“Word lotto”: Call a word.'],
  ],
  [
    'no rules that the club left as they are',
    { club_game_types: { games: { BINGO_3X3: bingo } } },
    game,
    [],
  ],
  [
    'what stands in for the big screen',
    withTypes({ station_split: { place: 'AWAY' } }),
    aBlock('station_split'),
    ['Away from the screen: where a task speaks of it, use sound cards, bottle caps and paper'],
  ],
  [
    'which words of a card the class does not see',
    {},
    aBlock('custom_card', { content: { card_title: 'Well done, Level 2' } }),
    ['Custom card, title: "Level" cannot go on the big screen (no scores, levels or rankings).'],
  ],
  ['nothing of a usual block', {}, aBlock('station_split'), []],
  ['nothing of a type that is gone', withTypes({}), own(), []],
])('phones and printed cards tell the adults %s', (_, config, block, lines) => {
  const day = aClubDay([block], { config });
  const shown = clubViewOf(day, day.run.stops[0]!);
  // The story is handed over only when the view asks for it, so the other cases run with no book
  // open.
  const book = wantedStoryId(day, shown) === 'goat' ? opened : null;
  // Lines that belong to an adult are the usual tasks. What is left is for everybody.
  const told = clubPromptOf(day, shown, book).lines.filter(({ adult }) => adult === null);
  expect(told.map(({ text }) => text)).toEqual(lines);
  // A printed line begins with the minutes and the name of the part. The pattern stops at the
  // first colon, so "Settings: Drum: Small" keeps its own.
  const printed = ownLinesOfParts(day, book).map(line => line.replace(/^[^:]+: /, ''));
  // A printed card joins the lines of a part with semicolons. This comparison holds because no
  // case here expects more than one line.
  expect(printed).toEqual(lines);
});

test('a phone gets all of a game’s long rules, in lines of whole words', () => {
  // Fourteen times 41 characters, less the last space, makes 573, more than a phone takes as one
  // line.
  const rules = 'Call a word and wait for the last child. '.repeat(14).trim();
  const config = { club_game_types: { games: { BINGO_3X3: { ...bingo, rules } } } };
  const day = aClubDay([game], { config });
  const { lines } = clubPromptOf(day, clubViewOf(day, day.run.stops[0]!), null);
  const told = lines.filter(({ adult }) => adult === null).map(({ text }) => text);
  expect(told.length).toBeGreaterThan(1);
  // Joined by single spaces the lines give back the whole text, which fails if a word is cut in
  // two or left out.
  expect(told.join(' ')).toBe(`“Word lotto”: ${rules}`);
});

test('a game away from the big screen keeps its name, how it goes and its words', () => {
  const away = withTypes({ learning_game: { place: 'AWAY' } });
  // The week picks the lesson and with it the game: Bingo in week 2, "Stand or squat" in week 4.
  const told = (week: number, config: Partial<ClubConfig> = away) => {
    const block = aBlock('learning_game');
    const day = aClubDay([block], { config, session: sessionOfWeek(week) });
    return ownLinesOf(day, clubViewOf(day, day.run.stops[0]!), null);
  };
  // The cue of the lesson begins with "Spin", which needs the board, so gameText puts "Draw nine
  // squares" there. The second line has the words that the children would otherwise read on the
  // big screen.
  expect(told(2)).toEqual([
    '“Bingo”: Draw nine squares. Each group reads its word. Tick the square.',
    expect.stringMatching(/^Game words: F1 sat, .* · F2 feet, .* · INT and ADV trip, /),
  ]);
  expect(told(4)[0]).toMatch(/^“Stand or squat”: Two sounds at the end: stand\./);
  expect(told(12)[0]).toContain('End: certificates');
  // With nothing changed by the club the game stays at the big screen under its usual rules, and
  // neither its cue nor its words are repeated.
  expect(told(2, {})).toEqual([]);
});

test.each([
  [
    'Praise song',
    ['Praise song, title: "Praise" cannot go on the big screen (no children’s names).'],
  ],
  // She has left.
  ['Gift time', []],
])('a block type called "%s" in a club with a child called Praise: %j', (name, lines) => {
  // One word of a display name is enough to keep a title off the big screen. The name of a child
  // who is no longer active may be used.
  const students = [
    aChild({ display_name: 'Praise Okafor' }),
    aChild({ display_name: 'Gift', active: false, enrollment_status: 'ALUMNI' }),
  ];
  const config = withTypes({}, [aBlockType({ name })]);
  const day = aClubDay([own()], { config, records: { students } });
  // The type has no text about itself, no setting and no book, so a warning about the title is the
  // only line that can come.
  expect(ownLinesOf(day, clubViewOf(day, day.run.stops[0]!), null)).toEqual(lines);
});

test('a game that bears a child’s name is said to go by its usual one', () => {
  // The rules stay as they were, so the new name has to bring up the warning by itself.
  const config = { club_game_types: { games: { BINGO_3X3: { ...bingo, name: 'Joy bingo' } } } };
  const day = aClubDay([game], {
    config,
    records: { students: [aChild({ display_name: 'Joy' })] },
  });
  // The warning speaks of "Class game" and not of a custom card, because hiddenTexts looks at the
  // name of the game before it looks at the block's card.
  expect(ownLinesOf(day, clubViewOf(day, day.run.stops[0]!), null)).toEqual([
    'Class game, title: "Joy" cannot go on the big screen (no children’s names).',
  ]);
});
