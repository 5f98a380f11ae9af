/*
 * Checks how an adult's choice of view on a screen is laid over the running session. The first
 * groups feed a place and an action to `stepStopNav` or `resolveStop`, along with the followed
 * stop and the list of stops, and look at where that leads. The later ones cover the jump between
 * book and questions and the state after the session's end. Many use `toBe`, since an action
 * without effect must return the same object, not an equal copy.
 */
import { describe, expect, test } from 'vitest';
import { aBlock } from '../../../testing/course/plans.ts';
import type { BlockView } from '../plan/block-types/block-catalogue.ts';
import { fixedPacings } from '../plan/fixed-pacings.ts';
import { buildPacing, type Pacing } from './pacing.ts';
import {
  currentStop,
  planBlockForView,
  resolveStop,
  shownStop,
  stepStopNav,
  storyQuestionsJump,
  type ViewStop,
  viewStops,
} from './stop-navigation.ts';
import {
  currentViewOf,
  resetViewNavOnPart,
  STANDARD_PACING,
  VIEW_NAV_START,
} from './view-navigation.ts';

const next = { type: 'STEP', delta: 1 } as const;
const back = { type: 'STEP', delta: -1 } as const;

test('a session without views of its own has those of the standard session', () => {
  // `viewStops` falls back to `STANDARD_PACING` when a pacing has no views, hence these six.
  const [, modeA] = fixedPacings().find(([template]) => template === 'MODE_A')!;
  expect(viewStops(modeA).map(({ view }) => view)).toEqual(['P1', 'P3', 'P4', 'P2', 'QA', 'P6']);
});

describe('the adults’ prompts', () => {
  const stops = viewStops(STANDARD_PACING);
  const followed = stops.find(({ view }) => view === 'P3')!;

  test('an adult may turn to another view and comes back to following the session', () => {
    const ahead = stepStopNav(VIEW_NAV_START, next, followed, stops);
    expect(shownStop(ahead, followed, stops)?.view).toBe('P4');
    // Stepping back from P4 lands on the followed P3, which clears the choice instead of pinning
    // P3. The result also carries `segment: null`, so only a partial match holds.
    expect(stepStopNav(ahead, back, followed, stops)).toMatchObject(VIEW_NAV_START);
    expect(stepStopNav(ahead, { type: 'FOLLOW' }, followed, stops).manual).toBeNull();
    expect(resetViewNavOnPart(ahead, 3)).toEqual({ manual: null, part: 3 });
  });

  test('what changes nothing gives back the very same place', () => {
    const { view, segment } = stops.at(-1)!;
    const atEnd = { manual: view, part: null, segment };
    expect(stepStopNav(atEnd, next, followed, stops)).toBe(atEnd);
    // With six stops, `stops[8]` is undefined, which leaves the place alone; the step above is
    // instead clamped to the last stop.
    expect(stepStopNav(atEnd, { type: 'NTH', n: 9 }, followed, stops)).toBe(atEnd);
    const goto = { type: 'GOTO', view: 'P3' } as const;
    expect(stepStopNav(VIEW_NAV_START, goto, followed, stops)).toBe(VIEW_NAV_START);
    expect(resetViewNavOnPart(atEnd, null)).toBe(atEnd);
  });
});

describe('the club’s big screen', () => {
  const stops = [
    { view: 'P3', segment: 0 },
    { view: 'P2', segment: 1 },
    { view: 'P3', segment: 2 },
    { view: 'QA', segment: 3 },
  ] satisfies ViewStop[];
  // `second` is the later P3, at segment 2.
  const [first, , second] = stops;

  test('a view that comes up twice means the one that runs now', () => {
    const follow = { manual: null, part: null };
    // The followed stop is tried before the first stop with that view; otherwise this would jump
    // back to segment 0.
    expect(stepStopNav(follow, { type: 'GOTO', view: 'P3' }, second!, stops)).toBe(follow);
    const atFirst = stepStopNav(follow, { type: 'NTH', n: 1 }, second!, stops);
    expect(atFirst).toMatchObject({ manual: 'P3', segment: 0 });
    expect(stepStopNav(atFirst, { type: 'BLOCK', segment: 2 }, second!, stops)).toMatchObject({
      manual: null,
      segment: null,
    });
  });

  test('when the screen moves the session, an action that leads nowhere moves nothing', () => {
    expect(resolveStop(next, first!, stops)).toBe(stops[1]);
    expect(resolveStop(back, first!, stops)).toBeNull();
    // `stepStopNav` would show P7 without a segment, but a session can only move to a listed stop.
    expect(resolveStop({ type: 'GOTO', view: 'P7' }, first!, stops)).toBeNull();
    expect(resolveStop({ type: 'FOLLOW' }, first!, stops)).toBeNull();
  });

  // Columns: views, index from 0, direction, expected stop from 1. Only the nearest P2 or QA
  // counts, so a second P2 blocks the jump while BREAK is passed over.
  test.each<[BlockView[], number, number, number | null]>([
    [['P2', 'P2', 'QA'], 0, 1, null],
    [['P2', 'P2', 'QA'], 1, 1, 3],
    [['P2', 'BREAK', 'QA'], 0, 1, 3],
    [['P2', 'QA', 'QA'], 2, -1, null],
    [['P2', 'QA', 'QA'], 1, -1, 1],
    [['P2', 'QA'], 1, 1, null],
  ])(
    'with the stops %j, from stop %i by %i the questions or the book are stop %s',
    (views, at, delta, to) => {
      const ofStory = views.map((view, segment) => ({ view, segment }));
      expect(storyQuestionsJump(delta, ofStory[at] ?? null, ofStory)).toBe(to);
    },
  );
});

test('after the end the last part stays in view, with its own block', () => {
  const blocks = [
    aBlock('storytelling'),
    aBlock('storytelling', { instance_id: 'storytelling-2' }),
  ];
  // The blocks need different ids, because the plan's block is looked up by `instance_id` and the
  // first match wins.
  const pacing = buildPacing(blocks) as Pacing;
  const over = { current: null };
  expect(currentViewOf(pacing, over)).toBe('P2');
  expect(currentStop(pacing, over)).toEqual({ view: 'P2', segment: 1 });
  expect(planBlockForView(blocks, pacing, 'P2', 1)).toBe(blocks[1]);
  expect(planBlockForView(blocks, pacing, 'P2', null)).toBe(blocks[0]);
  expect(planBlockForView(blocks, pacing, 'P5', 1)).toBeNull();
});
