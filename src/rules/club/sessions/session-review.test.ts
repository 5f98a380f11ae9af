/*
 * Checks what a week's review gathers from assessments, how decisions are stored in a session, and
 * how the chosen focus reaches the next week's session. Most tests go through the same steps:
 * `huddleWeekInputs` collects the week, `huddleSummaryBasis` reduces it to a summary, and
 * `setPromotionDecision` writes that into a session together with a decision. The last test finds
 * the session in which an assessment is reviewed.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aSession } from '../../../testing/club/club.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { SPLIT_BASE_4_TRACKS } from './seat-layouts.ts';
import {
  huddleSummaryBasis,
  huddleWeekInputs,
  reviewSessionFor,
  setPromotionDecision,
} from './session-review.ts';
import { carrySpotlightTags } from './spotlight-tags.ts';

const rote = { diagnostic_flags: ['FLAG_ROTE_MEMORIZER' as const] };
const children = ['ada', 'obi'].map(id => aChild({ student_id: id, learner_code: id }));

/**
 * Only the week and the assessments vary between tests; the children and the layout stay the same.
 */
const inputsOf = (week: number, assessments: ReturnType<typeof aPlacement>[]) =>
  huddleWeekInputs({
    week,
    students: children,
    assessments,
    sessions: [],
    layout: SPLIT_BASE_4_TRACKS,
  });

test('a week names the children who newly read from memory', () => {
  const assessments = [
    aPlacement({ assessment_id: 'a1', student_id: 'ada', week_number: 1, result: rote }),
    aPlacement({
      assessment_id: 'a2',
      student_id: 'ada',
      week_number: 2,
      assessed_on: '2026-01-18',
      result: rote,
    }),
    aPlacement({ assessment_id: 'o2', student_id: 'obi', week_number: 2, result: rote }),
  ];
  // Ada has the flag in both weeks, so in week 2 it is new for Obi alone.
  expect(inputsOf(2, assessments).newRoteIds).toEqual(['obi']);
  // Week 1 is judged without the later assessments.
  expect(inputsOf(1, assessments).newRoteIds).toEqual(['ada']);
});

test('a session keeps the week’s two most frequent mistakes of each kind', () => {
  // Over both children, E-cd comes to 1 + 2 = 3, while E-ep and E-nm have 2 each. One place is
  // left for those two, and E-ep gets it. A-vf is counted among the accent tags, so it takes no
  // place from the errors.
  const inputs = inputsOf(2, [
    aPlacement({ student_id: 'ada', tags: { 'E-cd': 1, 'E-ep': 2, 'E-nm': 2, 'A-vf': 1 } }),
    aPlacement({ student_id: 'obi', tags: { 'E-cd': 2 } }),
  ]);
  const decision: PromotionDecision = {
    student_id: 'ada',
    decision: 'APPROVED',
    kind: 'WATCH',
    assessment_id: null,
    decided_at: '2026-01-17T12:00:00.000Z',
  };
  const basis = huddleSummaryBasis(inputs);
  const once = setPromotionDecision(aSession(), decision, basis);
  // A second decision on the same child replaces the first, so the list keeps one entry and Ada
  // leaves the promoted ones.
  const twice = setPromotionDecision(once, { ...decision, decision: 'REJECTED' }, basis);
  expect(once.huddle_summary).toEqual({
    promotion_decisions: [decision],
    promoted_student_ids: ['ada'],
    top_accent_tags: ['A-vf'],
    top_error_tags: ['E-cd', 'E-ep'],
    new_rote_memorizer_ids: [],
    parity_check_passed: true,
  });
  expect(twice.huddle_summary).toMatchObject({
    promotion_decisions: [{ decision: 'REJECTED' }],
    promoted_student_ids: [],
  });
});

test('a new session starts with the focus that the last week chose latest', () => {
  const reviewed = (tags: string[], at: string) => {
    // The empty decision is only there to give the session a summary, to which the focus is then
    // added.
    const session = setPromotionDecision(
      aSession(),
      {} as PromotionDecision,
      huddleSummaryBasis(inputsOf(2, [])),
    );
    return {
      ...session,
      huddle_summary: { ...session.huddle_summary!, next_week_focus: tags, next_week_focus_at: at },
    };
  };
  const sessions = [reviewed(['E-cd'], '2026-01-17T12'), reviewed(['A-th'], '2026-01-16T12')];
  const next = aSession({ week_number: 3 });
  // Both sessions chose a focus; the one from the 17th is later than the one from the 16th.
  expect(carrySpotlightTags(next, sessions).spotlight_contrast_tags).toEqual(['E-cd']);
  const own = aSession({ week_number: 3, spotlight_contrast_tags: ['E-nm'] });
  // A session with tags of its own comes back as the very same object.
  expect(carrySpotlightTags(own, sessions)).toBe(own);
  // The choice carries over one week only: week 4 gets nothing from these sessions.
  expect(carrySpotlightTags(aSession({ week_number: 4 }), sessions)).toMatchObject({
    spotlight_contrast_tags: [],
  });
});

test('an assessment is reviewed in its own session, else in the last one of its week', () => {
  const friday = aSession({ class_session_id: 'fri', session_date: '2026-01-16' });
  const saturday = aSession({ class_session_id: 'sat', session_date: '2026-01-17' });
  const sessionOf = (class_session_id: string | null, week_number = 2) =>
    reviewSessionFor([saturday, friday], { class_session_id, week_number });
  expect(sessionOf('fri')).toBe(friday);
  // Without a session of its own, the assessment goes to Saturday, the later day of the week.
  expect(sessionOf(null)).toBe(saturday);
  // The week has to match too: the id of Friday's session doesn't help in week 3.
  expect(sessionOf('fri', 3)).toBeNull();
});
