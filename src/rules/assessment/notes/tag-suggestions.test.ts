/*
 * Checks which tags are offered for a suspected gap in different blocks, and which sounds are
 * gathered for a set of tracks.
 */
import { expect, test } from 'vitest';
import type { PlanBlockType } from '../../course/plan/block-types/block-catalogue.ts';
import { lessonSoundsForTracks, suggestTags } from './tag-suggestions.ts';

/**
 * The taught sound is the variant 'th_voiced', while the trap table lists 'th', so `th_to_t_d`
 * appears only if sounds are normalised first.
 */
const CONTEXT = { sounds: ['ai'], taught: ['th_voiced'], words: ['ship'], older: true };
const gapsIn = (block: PlanBlockType | null) =>
  suggestTags('SUSPECTED_GAP', { ...CONTEXT, block }).map(({ id }) => id);

test('in the groups, gaps of the sounds and words that were taught are offered', () => {
  const ids = gapsIn('station_split');
  expect(ids[0]).toBe('th_to_t_d');
  expect(ids.slice(-3)).toEqual(['capital_letters', 'sound:ai', 'word:ship']);
});

test('with the story questions only gaps in understanding are offered', () => {
  expect(gapsIn('tiered_qa')).toEqual(['literal_gap', 'inferential_gap', 'retell_gap']);
});

test('outside a block a tag comes once, without sounds and words', () => {
  const ids = gapsIn(null);
  // 'capital_letters' comes from the general list here, although `older` is set as well.
  expect(ids[0]).toBe('th_to_t_d');
  expect(ids.filter(id => id === 'capital_letters' || id.includes(':'))).toEqual([
    'capital_letters',
  ]);
});

test('a class’s own lesson counts before the common one', () => {
  // B1 uses its own L02 and INT falls back to L05. INT adds to `taught` but not to `sounds`, which
  // therefore equal those of B1 alone.
  const { sounds, taught } = lessonSoundsForTracks(['B1', 'INT'], 'L05', { B1: 'L02' });
  expect(sounds).toEqual(expect.arrayContaining(lessonSoundsForTracks(['B1'], 'L01').sounds));
  expect(sounds).toEqual(lessonSoundsForTracks(['B1'], 'L02').sounds);
  expect(taught).toHaveLength(40);
});
