/*
 * Checks `rowCues` on real presets: `blockCueCards` makes the cards of one block, and `rowCues`
 * picks and words those that one timeline row shows. A row of the whole club lists the adults of
 * the day, while a row of one class keeps the card of its leader. Passing null as the day leaves
 * the cards as the plan has them, without the day's names.
 */
import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import type { PlanAdults } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { blockCueCards } from '../../course/run/adult-cue-cards.ts';
import { rowCues } from './row-cues.ts';

const TESTS = 'Baseline tests one by one';
const REST = 'Rest of the class: quiet drawing or bingo';

// With one adult both tasks land on a single card: `rowCues` keeps the first card and joins the
// texts of T1 and T2, hence the ` · `. In the case of A1 and A3, the task that A2 has in a pair
// goes to A3.
test.each<[string, PlanAdults, string[]]>([
  ['three adults', { T1: 'a', T2: 'b', T3: 'c' }, [`A1 ${TESTS}`, `A2 ${TESTS}`, `A3 ${REST}`]],
  ['two adults', { T1: 'a', T2: 'b', T3: null }, [`A1 ${TESTS}`, `A2 ${REST}`]],
  ['A1 and A3', { T1: 'a', T2: null, T3: 'c' }, [`A1 ${TESTS}`, `A3 ${REST}`]],
  ['one adult', { T1: 'a', T2: null, T3: null }, [`A1 ${TESTS} · ${REST}`]],
])('with %s a row of the whole club names the task of each', (_, adults, expected) => {
  // Any empty seat gives 2_ADULTS, so one adult runs under that mode too. Only `adults` tells
  // those cases apart, since the records list the same three teachers each time.
  const isFull = Object.values(adults).every(id => id !== null);
  const staff_mode = isFull ? '3_ADULTS' : '2_ADULTS';
  const plan = { ...planFromPreset('week1_baseline', null, '10:00', staff_mode), adults };
  const block = plan.blocks.find(({ block_type }) => block_type === 'one_to_one_tests')!;
  const { cards } = blockCueCards(null, plan, block.instance_id)!;
  const seats = ['T1', 'T2', 'T3'] as const;
  const teachers = ['a', 'b', 'c'].map((id, i) => ({
    teacher_id: id,
    display_name: id,
    seat: seats[i]!,
  }));
  const session = aSession({ mode: 'WEEK1_BASELINE' });
  const day = { records: { teachers }, session, timeline: { plan, staff_mode } } as const;
  const cuesOf = (whole: boolean) =>
    rowCues(cards, { whole, who: 'T1', default_who: 'T1', half: null }, block, day).map(
      ({ adult, text }) => `${adult} ${text}`,
    );
  expect(cuesOf(true)).toEqual(expected);
  // T1 leads and usually does, so the text stays A1's own. Even a lone adult doesn't get the
  // joined text here, because that is made for whole rows only.
  expect(cuesOf(false)).toEqual([`A1 ${TESTS}`]);
});

// The seat of A2 is empty, so A3 takes over its card. Choosing either T2 or T3 as leader must end
// at the same single cue.
test.each(['T2', 'T3'] as const)('on a day without A2 a class led by %s has A3', who => {
  const plan = {
    ...planFromPreset('club_standard_120', null, '10:00', '2_ADULTS'),
    adults: { T1: 'a', T2: null, T3: 'c' },
  };
  const groups = plan.blocks[1]!;
  const { cards } = blockCueCards(null, plan, groups.instance_id)!;
  const timeline = { plan, staff_mode: '2_ADULTS' } as const;
  const day = { records: { teachers: [] }, session: aSession(), timeline };
  const row = { whole: false, who, default_who: 'T2', half: null } as const;
  expect(rowCues(cards, row, groups, day)).toMatchObject([
    { adult: 'A3', text: expect.stringMatching(/^Off-screen corner/) },
  ]);
});

// A row with `half` takes the task of T3, whatever `default_who` says; otherwise the task is that
// of `default_who`. So T3 instead of T2 reads T2's text under the name A3, and MENTOR, who has no
// card, gets an empty list.
test.each([
  ['T3', 'T2', null, ['A3 Off-screen corner']],
  ['T2', 'SELF', 2, ['A2 The older groups']],
  ['T2', 'T2', null, ['A2 Off-screen corner']],
  ['T1', 'T1', 1, ['A1 The older groups']],
  ['MENTOR', 'T2', null, []],
] as const)(
  '%s instead of %s has the task that goes with the class',
  (who, default_who, half, expected) => {
    const plan = planFromPreset('club_standard_120', null);
    const groups = plan.blocks[1]!;
    const { cards } = blockCueCards(null, plan, groups.instance_id)!;
    const cues = rowCues(cards, { whole: false, who, default_who, half }, groups, null);
    // Only the label before the first colon is compared.
    expect(cues.map(({ adult, text }) => `${adult} ${text.split(':')[0]}`)).toEqual(expected);
  },
);
