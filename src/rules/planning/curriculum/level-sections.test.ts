/*
 * Runs levelSections and its helpers over the real season packs, so the expectations depend on the
 * written content as well as on the code. The page tests ask sectionsOf or keysOf for a page and
 * look at its keys, titles or items; altered packs are spread from season A, which itself stays
 * unchanged. Headlines, sound labels and recordings are checked through their own functions.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import type { SeasonPack } from '../../course/lesson/season-pack.ts';
import { CHECKER_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import { LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import { focusHeadline } from './focus-headline.ts';
import { pairRecordings, recordingsChecklist } from './lesson-recordings.ts';
import { levelPageTitle, levelSubtitle } from './level-page.ts';
import { levelSections } from './level-sections.ts';
import { PAGE_LEVELS, type PageLevel } from './page-levels.ts';
import { seasonGames } from './season-games.ts';
import { newSoundLabels } from './sound-labels.ts';

const seasonA = seasonRegistry.seasonOf('SEASON_A');
/**
 * With the default empty pages the teaching notes are left out, so a test that needs them passes
 * its own.
 */
const sectionsOf = (
  lesson: LessonId,
  level: PageLevel,
  season: SeasonPack = seasonA,
  pages: string[] = [],
) => levelSections(season, lesson, level, { lexicon: CHECKER_LEXICON, pages });
const keysOf = (...page: Parameters<typeof sectionsOf>) =>
  sectionsOf(...page).map(({ key }) => key);

test.each(seasonRegistry.written)('every page of %s has something to prepare from', pack => {
  const season = seasonRegistry.seasonOf(pack);
  for (const lesson of LESSON_IDS) {
    for (const level of PAGE_LEVELS) {
      const keys = keysOf(lesson, level, season);
      expect(keys).toEqual(
        expect.arrayContaining(level === 'SHARED' ? ['story', 'qa'] : ['focus', 'game']),
      );
      // A repeated key would make the Set smaller than the list.
      expect(new Set(keys).size).toBe(keys.length);
      expect(levelSubtitle(season, lesson, level, PHONEMES)).not.toBe('');
    }
  }
});

test('while it meets new sounds, Fundamental 1 has its teaching notes', () => {
  const groupTitles = (lesson: LessonId) =>
    sectionsOf(lesson, 'B1', seasonA, ['s · 1 Story'])
      .map(({ title }) => title)
      .filter(title => title.startsWith('Big screen') && !title.endsWith('Sentences'));
  // At L04 the group's widgets are cut down to sentences, which the filter above removes, so only
  // the teaching notes remain; at L08 the dictations are there.
  expect(groupTitles('L04')).toEqual(['Big screen pages · how to teach each']);
  expect(groupTitles('L08')).toContain('Big screen group · Stage review dictation');
});

test('the offline corner of a group is what A2 does while the other group is at the screen', () => {
  const { screens } = seasonA.lessons[1]!;
  const offline = (level: PageLevel) =>
    sectionsOf('L02', level).find(({ key }) => key === 'offline');
  // B1 takes its cue from the fourth screen and B2 from the third, because each is offline on the
  // screen that shows the other group.
  expect(offline('B1')).toMatchObject({ items: [screens[3]!.teacher_cues!.A2] });
  expect(offline('B2')).toMatchObject({ items: [screens[2]!.teacher_cues!.A2] });
});

test('an upper level reads its mission card, and a card without materials brings nothing', () => {
  const card = seasonA.mission_cards.find(
    ({ lesson, track }) => lesson === 'L01' && track === 'INT',
  )!;
  // Index 1 is the card, since the focus comes first on an upper page; the empty rule_note leaves
  // just the task, materials and next lines.
  const linesWith = (materials: string[]) =>
    sectionsOf('L01', 'INT', {
      ...seasonA,
      mission_cards: [{ ...card, rule_note: [], materials }],
    })[1];
  expect(linesWith([])).toMatchObject({ items: [card.task_line, `Then: ${card.next}`] });
  expect(linesWith(['chalk', 'caps'])).toMatchObject({
    key: `card-INT-${card.number}`,
    items: [card.task_line, 'Bring: chalk, caps', `Then: ${card.next}`],
  });
});

test('made-up game words say so', () => {
  // The lesson is searched for and not named, so the test needs only some game in season A with
  // alien words.
  const { lesson_id, words, alien } = seasonGames(seasonA).find(game => game.alien.length > 0)!;
  // The game is the last section of a Fundamental page.
  const game = sectionsOf(lesson_id, 'B2').at(-1);
  const [madeUp, real] = [true, false].map(isAlien =>
    words.B2.find(word => alien.includes(word) === isAlien),
  );
  expect(game).toMatchObject({ items: expect.arrayContaining([`${madeUp} (alien)`, real]) });
});

test('what a script lacks leaves its sections out; a lesson that a pack lacks is an error', () => {
  const script = seasonA.lessons[0]!;
  const B1 = { title: 'Sat', warmup: [], pages: ['One.', 'Two.'], pictures: ['p1'] };
  const bare = { ...seasonA, lessons: [{ ...script, screens: [], minibooks: { B1, B2: B1 } }] };
  // Without screen P2 the story has no pages and is dropped, which leaves the questions.
  expect(keysOf('L01', 'SHARED', bare)).toEqual(['qa']);
  expect(levelPageTitle(bare, 'L01', 'SHARED')).toBe(script.theme.en);
  // With the screens gone there is no game either, so the little book comes last; its second page
  // has no picture to match.
  expect(sectionsOf('L01', 'B1', bare).at(-1)).toMatchObject({
    pages: [{ picture: 'p1' }, { picture: null }],
  });
  expect(() => sectionsOf('L02', 'B1', bare)).toThrow('Lesson L02 is not in this season');
});

test('two sounds that are spelled alike are told apart', () => {
  const lesson = LESSON_IDS.find(id =>
    newSoundLabels(id, PHONEMES).some(sound => sound.id === 'oo_long'),
  )!;
  const labels = newSoundLabels(lesson, PHONEMES).map(({ label }) => label);
  expect(new Set(labels).size).toBe(labels.length);
  expect(labels).toContain('v');
  // If both sounds were labelled by spelling alone, the Set in levelSubtitle would merge them into
  // one.
  expect(levelSubtitle(seasonA, lesson, 'B2', PHONEMES)).toContain('oo (long) · oo (short)');
});

// The dot in 1.5 has no space after it and so does not end the sentence; the bracket does.
test.each([
  ['Group 1: s, a, t. Pure sounds', 'Group 1: s, a, t'],
  ['Read 1.5 pages (aloud); then rest.', 'Read 1.5 pages'],
  [' Fluency ', 'Fluency'],
])('the headline of "%s" is "%s"', (focus, headline) => {
  expect(focusHeadline(focus)).toBe(headline);
});

test('the audio check lists each word once, and a pair needs both its clips', () => {
  const pair = (left: string, right: string) => ({ left, right, focus: 'CLUSTER' }) as const;
  const alert = {
    pairs: [pair('Cat', 'cap'), pair('cap', 'cab')],
    model_pairs: [pair('thin', 'cat')],
  };
  const clips = {
    sound: (id: string) => id === 's',
    word: (word: string) => /^ca[tp]$/.test(word),
  };
  // Cat is looked up in lower case and found, as is cap; the second pair fails because cab has no
  // clip.
  expect(pairRecordings(alert, clips).map(({ recorded }) => recorded)).toEqual([true, false]);
  const { items, recorded, missing } = recordingsChecklist('L01', alert, PHONEMES, clips);
  // Words come in order of first use, with model pairs last, and Cat and cat count as one.
  expect(items.filter(({ kind }) => kind === 'WORD').map(({ key }) => key)).toEqual([
    'cat',
    'cap',
    'cab',
    'thin',
  ]);
  // The three recorded clips are s, cat and cap.
  expect([recorded, missing]).toEqual([3, items.length - 3]);
});
