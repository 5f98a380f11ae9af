/*
 * Checks the sentence that leftOutText writes when one plan takes the place of another. The tests
 * fill a plan with picked lessons, leaders, class parts, texts and settings, mostly switch it to
 * another preset, and compare the whole sentence, so wording and order count too.
 */
import { expect, test } from 'vitest';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { addClassBlock } from '../../course/plan/classes/class-part-edits.ts';
import { setWhoLeads } from '../../course/plan/classes/plan-classes.ts';
import { asSuggested } from '../../course/plan/lessons/lesson-entries.ts';
import { switchPreset } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { tellStory } from '../../course/plan/shared-stories.ts';
import { leftOutText } from './left-out.ts';

const groups = aBlock('station_split');
const plain = aPlan([groups, aBlock('learning_game')]);

test('whatever a new plan does without is named, and what it also has is not', () => {
  const song = aBlock('custom_card', { only: 'int' });
  // Switched off, so it must not be counted among the parts for one class.
  const hidden = aBlock('break', { only: 'gone', enabled: false });
  const noted = { ...groups, comment: 'Bring the drum' };
  // The leader is set on the row station_split-1-1, and leaders are compared row by row with the
  // new plan.
  const led = setWhoLeads(aPlan([noted, song, hidden]), 'int', 'station_split-1-1', 'SELF', 'INT');
  const picked = { pack: 'SEASON_A', lesson: 'L09' } as const;
  const full = {
    ...addClassBlock(led, 'int', 'station_split-1-1', 'HANDWRITING', 'INT'),
    lessons: { 'station_split-1@int': picked },
  };
  // The 2 parts are the song card and the added HANDWRITING block. The hidden break is not
  // counted, and the 1 comment is the drum note on the groups block.
  expect(leftOutText(full, switchPreset(full, 'compact_90'))).toBe(
    'Left out of the new plan: the picked lessons, the changed leaders, 2 parts for one class only and 1 comment.',
  );
  // A new name alone loses nothing, since the name is not compared.
  expect(leftOutText(full, { ...full, schedule_name: 'Saturday' })).toBeNull();
  // The same lesson marked as a suggestion is not somebody's pick, so losing it goes unmentioned.
  const usual = { ...plain, lessons: { 'station_split-1@int': asSuggested(picked) } };
  expect(leftOutText(usual, switchPreset(usual, 'compact_90'))).toBeNull();
});

const card = { card_title: 'The librarian', card_lines: ['Say your name'] };
// Each row has one block with one kind of choice and the words expected for it. Title and lines of
// a card count together as 1 card, not as 2 texts.
test.each([
  [aBlock('custom_card', { content: card }), 'the text of 1 card'],
  [aBlock('one_to_one_tests', { content: card }), 'the text of 1 card'],
  [
    aBlock('storytelling', { content: { book: { src: 'LIBRARY', story_id: 'hen' } } }),
    'the picked book',
  ],
  [aBlock('learning_game', { content: { game: 'BINGO' } }), 'the picked game'],
  [aBlock('typed', { type_id: 'drums', values: { main: 'Slowly' } }), 'the settings of 1 block'],
  [
    aBlock('tiered_qa', { content: { qa_text: { MORAL: 'Who helps?' } } }),
    'the settings of 1 block',
  ],
  [aBlock('station_split', { prompt_add: ['Practise b and d'] }), 'the applied suggestion'],
])('what was typed or picked in a block is named (%#)', (block, lost) => {
  const before = aPlan([block]);
  const after = switchPreset(before, 'extended_150');
  expect(leftOutText(before, after)).toBe(`Left out of the new plan: ${lost}.`);
  // With the same block added to the new plan, its choice is found there again and nothing is
  // reported.
  expect(leftOutText(before, { ...after, blocks: [...after.blocks, block] })).toBeNull();
});

test('the texts of a ready-made plan are not missed', () => {
  // A ready-made plan can bring its own card texts. They are compared with the blocks of the
  // preset that the old plan came from, so only texts that differ from these would count as lost.
  const firstDay = planFromPreset('week1_baseline', 'L01');
  expect(leftOutText(firstDay, switchPreset(firstDay, 'club_standard_120'))).toBeNull();
});

test('another lesson’s story is a picked book, not a picked lesson', () => {
  const story = aBlock('storytelling');
  const usual = aPlan([groups, story, aBlock('tiered_qa')]);
  const sunrise = { key: 'class-1', level: 'B1' } as const;
  const before = tellStory(usual, story, [sunrise], { pack: 'SEASON_A', lesson: 'L07' });
  const after = switchPreset(before, 'compact_90');
  // The story is kept as a lesson entry of the story block. Entries of storytelling and tiered_qa
  // blocks are named as the book, and the wording appears once even if both blocks lost theirs.
  expect(leftOutText(before, after)).toBe('Left out of the new plan: the picked book.');
});
