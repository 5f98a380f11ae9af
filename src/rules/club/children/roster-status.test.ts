/*
 * Checks the roster's status rules: counting and filtering by enrolment, when a child counts as
 * new, which actions the menu offers, and what a promotion gives back.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import {
  applyStatusAction,
  filterByStatus,
  isNewChild,
  statusActionsFor,
  statusCounts,
} from './roster-status.ts';

const ALL_RIGHTS = { promote: true, edit: true };
const active = aChild({ current_group: 'ENYI_C' });
/**
 * Like an older record it has no stored status, only `active: false`, which has to be read as
 * PAUSED.
 */
const paused = aChild({ active: false, enrollment_status: undefined });
const alumna = aChild({ active: false, enrollment_status: 'ALUMNI', current_group: 'ENYI_C' });

test('children are counted by status; an older record that is not active counts as paused', () => {
  // The same active child is listed twice, which makes ACTIVE 2 and ALL 4.
  const children = [active, active, paused, alumna];
  expect(statusCounts(children)).toEqual({ ACTIVE: 2, PAUSED: 1, ALUMNI: 1, ALL: 4 });
  expect(filterByStatus(children, 'PAUSED')).toEqual([paused]);
});

// Today is 2026-02-28 throughout: 1 February lies 27 days back and is still new, 31 January lies
// 28 days back and isn't, and 1 March gives -1.
test.each([
  ['27 days ago', '2026-02-01', true],
  ['28 days ago', '2026-01-31', false],
  ['tomorrow', '2026-03-01', false],
])('a child added %s', (_, added, isNew) => {
  const child = { created_at: `${added}T12:00:00` };
  expect(isNewChild(child, '2026-02-28', '2026-01-05')).toBe(isNew);
});

test('nobody is new in the club’s first week', () => {
  // One day after joining the child would be new by age alone, but 10 January falls in week 1 of a
  // club that starts on 5 January.
  expect(isNewChild({ created_at: '2026-01-10T12:00:00' }, '2026-01-11', '2026-01-05')).toBe(false);
});

test.each([
  ['an ADV child', active, ['PROMOTE', 'PAUSE', 'ALUMNI']],
  ['a mentor', aChild({ mentor_since: '2026-01-10' }), ['STEP_BACK', 'PAUSE', 'ALUMNI']],
  ['a paused child', paused, ['ALUMNI', 'ACTIVATE']],
  ['an alumna from ADV', alumna, ['ACTIVATE']],
])('%s can be changed in these ways', (_, child, actions) => {
  expect(statusActionsFor(child, ALL_RIGHTS)).toEqual(actions);
});

test('only an ADV child becomes a mentor, and only once', () => {
  const promoted = applyStatusAction(active, 'PROMOTE', '2026-02-28', 'Ada');
  expect(promoted).toMatchObject({ ok: true, student: { mentor_since: '2026-02-28' } });
  expect(
    applyStatusAction({ ...active, mentor_since: '2026-01-10' }, 'PROMOTE', '', 'Ada'),
  ).toEqual({
    ok: false,
    message: 'Ada is already a MENTOR.',
  });
  expect(applyStatusAction(aChild({ current_group: 'ODUM_B' }), 'PROMOTE', '', 'Ada')).toEqual({
    ok: false,
    message: 'Only an ADV child can become a MENTOR.',
  });
});
