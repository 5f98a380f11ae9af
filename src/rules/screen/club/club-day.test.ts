import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { aBlock, aBlockType, withTypes } from '../../../testing/course/plans.ts';
import { questionsBeside, viewsInPlace } from './club-day.ts';

test('on a past day a class that has got its level since has none of the children who joined it', () => {
  const earlier_levels = [{ level: 'B1', until: '2026-02-07T10:00:00.000Z' }] as const;
  const teams = [
    aClass({ team_id: 'raised', level: 'B2', earlier_levels }),
    aClass({ team_id: 'comets', name: 'Comets', level: 'B2' }),
  ];
  const group_assigned_at = '2026-01-10T10:00:00.000Z';
  const child = aChild({ team_id: 'raised', current_group: 'UGO_A2', group_assigned_at });
  const day = aClubDay([aBlock('station_split')], {
    session: { ended_at: '2026-01-17T12:00:00.000Z' },
    records: { teams, students: [child] },
  });
  const taken = day.classes.filter(({ is_empty }) => !is_empty).map(({ key }) => key);
  expect(taken).toContain('comets');
  expect(taken).not.toContain('raised');
});

test.each([
  ['nothing', [], 2, 1, ['P2']],
  ['a group round', [aBlock('station_split')], null, null, ['P2']],
  ['a card', [aBlock('typed', { type_id: 'card' })], null, null, ['P2']],
  ['another book', [aBlock('typed', { type_id: 'book' })], null, null, ['P2', 'QA']],
] as const)(
  'with %s between them, a step from the picture book leads to stop %s and from its questions to %s',
  (_between, blocks, questions, book, views) => {
    const types = [
      aBlockType({ id: 'card', screen: 'CARD', screen_text: 'Drums' }),
      aBlockType({ id: 'book', screen: 'BOOK' }),
    ];
    const day = aClubDay([aBlock('storytelling'), ...blocks, aBlock('tiered_qa')], {
      config: withTypes({}, types),
    });
    const { stops } = day.run;
    expect(stops).toHaveLength(blocks.length + 2);
    expect(questionsBeside(day, 1, stops[0]!)).toBe(questions);
    expect(questionsBeside(day, -1, stops.at(-1)!)).toBe(book);
    expect(viewsInPlace(day, stops[0]!)).toEqual(views);
  },
);
