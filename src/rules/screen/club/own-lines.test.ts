import { expect, test } from 'vitest';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { aBlock, aBlockType, withTypes } from '../../../testing/course/plans.ts';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { GAME_TYPE_DEFAULTS } from '../../planning/game-type-defaults.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { wantedStoryId } from './club-books.ts';
import { clubViewOf } from './club-day.ts';
import { clubPromptOf } from './club-notes.ts';
import { ownLinesOfParts } from './own-lines.ts';

const pack = aStoryPack({ story_id: 'goat', title: 'The Goat' });
const opened: OpenedStory = { pack, origin: 'IMPORTED', images: {} };

const own = (values: PlanBlock['values'] = {}) =>
  aBlock('typed', { type_id: 'bt-1', type_name: 'Drumming', values });
const lesson = { kind: 'LESSON', label: 'Lesson' } as const;
const book = { kind: 'BOOK', label: 'Book' } as const;
const game = aBlock('learning_game', { content: { game: 'BINGO_3X3' } });
const bingo = { ...GAME_TYPE_DEFAULTS.BINGO_3X3, name: 'Word lotto' };

test.each<[string, Partial<ClubConfig>, PlanBlock, string[]]>([
  [
    'what the block is',
    withTypes({}, [aBlockType({ about: 'One beat each' })]),
    own(),
    ['One beat each'],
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
  ['nothing of a usual block', {}, aBlock('station_split'), []],
  ['nothing of a type that is gone', withTypes({}), own(), []],
])('phones and printed cards tell the adults %s', (_, config, block, lines) => {
  const day = aClubDay([block], { config });
  const shown = clubViewOf(day, day.run.stops[0]!);
  const book = wantedStoryId(day, shown) === 'goat' ? opened : null;
  const told = clubPromptOf(day, shown, book).lines.filter(({ adult }) => adult === null);
  expect(told.map(({ text }) => text)).toEqual(lines);
  const printed = ownLinesOfParts(day, book).map(line => line.replace(/^[^:]+: /, ''));
  expect(printed).toEqual(lines);
});
