/*
 * Pictures sessions from the list through check-in, weekly review and class overview to a running
 * lesson. The same session, session-2026-12-19, is opened by several visits and is also the one
 * that `runToday` starts a run of, so they all depend on its being there.
 */
import { enter, press, pressId, runToday, shown } from './steps.mjs';
import { ALL, CLUB, FILLED, LITTLE, visit } from './visit.mjs';

/**
 * The run is started by a script in the page, which moves no focus; focusing the button first
 * fixes where the keyboard is in the picture. It also waits until the timeline is there.
 */
const startRun = template => async page => {
  await page.getByTestId('timeline-open-screen').focus();
  await runToday(template)(page);
};

/**
 * The delete visit must stop before the session is really gone, because visits further down open
 * it again.
 */
export const SESSION_VISITS = [
  visit(ALL, '/sessions', ['sessions']),
  visit(CLUB, '/sessions/new', ['session-new']),
  visit(
    FILLED,
    '/session?id=session-2026-12-19',
    ['session-edit'],
    ['session-delete', press('Delete')],
    ['session-delete-again', press('Yes, delete')],
  ),
  visit(FILLED, '/checkin?id=session-2026-12-19', ['session-check-in']),
  visit(ALL, '/phone/checkin', ['check-in']),
  visit(LITTLE, '/phone/checkin', ['check-in-new-child', press('+ New child')]),
  visit(ALL, '/week?n=50', ['week']),
  visit(ALL, '/huddle', ['review']),
  visit(FILLED, '/huddle', [
    'review-approve',
    enter(page => page.getByTestId('promo-row').getByRole('button', { name: /^Approve/ })),
  ]),

  visit(ALL, '/classes?class=ALL', ['overview']),
  visit(
    FILLED,
    '/classes?class=class-1',
    ['overview-class'],
    ['overview-done', enter(page => page.locator('[data-testid=attendance-col]:visible'))],
  ),
  visit(LITTLE, '/classes?class=class-1&session=session-2026-12-19', ['overview-today']),
  visit(LITTLE, '/classes?class=class-1&session=next-new', ['overview-not-created']),

  visit(['no-club', 'empty'], '/class', ['run-nothing']),
  visit(
    LITTLE,
    '/class?session=session-2026-12-19',
    ['run-start'],
    ['run-warm-up', startRun('CLUB_120')],
    ['run-groups', pressId('timeline-next-block')],
    ['run-questions', enter(page => page.getByRole('button', { name: 'Go here: block 5' }))],
    ['run-last', pressId('timeline-next-block')],
    ['run-first-week', startRun('CLUB_BASELINE')],
    ['run-lesson', startRun('BIGSCREEN_90')],
  ),
  visit(['empty'], '/buddies', ['buddies-nothing']),
  visit(LITTLE, '/buddies', ['buddies', shown('buddy-session')]),
];
