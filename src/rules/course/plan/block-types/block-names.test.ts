/*
 * Checks the names, colours and minutes shown for the parts of a session, and the groups of the
 * block picker. The cases pass a club's own types through `withTypes` and compare them with the
 * built-in fallbacks.
 */
import { describe, expect, test } from 'vitest';
import { aBlock, aBlockType, withTypes } from '../../../../testing/course/plans.ts';
import { gameTypeLabel } from '../../games/club-game/game-names.ts';
import { buildPacing } from '../../run/pacing.ts';
import { blockTypeGroups, durationText, phaseKind, phaseName, segmentName } from './block-names.ts';

// `constructor` and `toString` are names that plain objects inherit, so a lookup by bare property
// would find a function instead of falling back.
test('names of phases and games that nobody knows are still readable', () => {
  expect([null, 'constructor', 'PHASE_2_STORY'].map(phaseName)).toEqual([
    'Other',
    'Other',
    'Storytelling',
  ]);
  expect([undefined, 'toString', 'PHASE_2_STORY'].map(phaseKind)).toEqual([
    'grey',
    'grey',
    'story',
  ]);
  expect(['BINGO_3X3', 'ROUND_ROBIN', 'toString'].map(gameTypeLabel)).toEqual([
    'Bingo (3 × 3)',
    'Round robin',
    'Tostring',
  ]);
});

test('a part of the session has the name that the club gave its type', () => {
  const type = aBlockType({ id: 'bt-1', name: 'Drumming', min: 5, max: 12 });
  const config = withTypes({ break: { name: 'Snack' } }, [type]);
  const own = aBlock('typed', { type_id: 'bt-1', type_name: 'Drums' });
  const pacing = buildPacing([aBlock('break'), own]);
  expect(segmentName(pacing, 0, config)).toBe('Snack');
  // The type's present name in the club's list wins over `Drums`, the name kept in the block.
  // Without the blocks the pacing alone can't tell which club type it is, so the next case gets
  // the general name.
  expect(segmentName(pacing, 1, config, [own])).toBe('Drumming');
  expect(segmentName(pacing, 1, config)).toBe('Custom card');
  expect(segmentName(null, 0)).toBe('Part 1');
  expect(durationText(own, config)).toBe('5–12 min');
  expect(durationText('silent_signal')).toBe('4–8 min');
});

describe('the block picker', () => {
  test('follows the phases of the club’s types', () => {
    const own = aBlockType({ id: 'bt-1', phase: 'PHASE_2_STORY' });
    const groups = blockTypeGroups(
      withTypes({ learning_game: { phase: 'PHASE_1_PHONICS' } }, [own]),
    );
    // Groups follow the phase set by the club, while the types inside keep the picker's usual
    // order, so the moved game comes last.
    expect(groups[0]?.types).toEqual(['silent_signal', 'station_split', 'learning_game']);
    expect(groups[1]).toMatchObject({ types: ['storytelling'], yours: [{ id: 'bt-1' }] });
  });

  test('does not offer types that the club took off its list', () => {
    const removed = { removed_at: '2026-01-01T00:00:00Z' };
    const groups = blockTypeGroups(withTypes({ storytelling: removed, learning_game: removed }));
    // With storytelling gone its phase has no built-in type and none of the club's, so the whole
    // group disappears and three remain.
    expect(groups.map(({ types }) => types)).toEqual([
      ['silent_signal', 'station_split'],
      ['tiered_qa', 'fold_and_bookbank'],
      ['break', 'custom_card', 'one_to_one_tests'],
    ]);
  });
});
