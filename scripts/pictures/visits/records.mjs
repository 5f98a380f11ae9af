/*
 * Pictures a child's record, adding a child, and the VRNH forms from creation to print. The visits
 * store what they do, and the last one adds a child with a long history, so it has to stay at the
 * end.
 */
import { enter, press, pressId, tick, type } from './steps.mjs';
import { FILLED, LITTLE, visit } from './visit.mjs';

/**
 * Spread into one shot, so only the page after the last press is pictured; the fields must be
 * filled before that press.
 */
const ADD_CHILD = [
  type('Name', 'Adaeze'),
  type('Age', '7'),
  tick,
  type('Consent form number', 'F-1'),
  type('Date on the consent form', '2026-12-19'),
  press('Add child'),
];
const addLongTimeChild = page =>
  page.evaluate(async () => {
    await globalThis.addLongTimeChild();
    // Sent only after the records are written, so that whatever listens for the window's focus
    // finds them.
    dispatchEvent(new Event('focus'));
  });

export const RECORD_VISITS = [
  visit(FILLED, '/student/record?id=child-008', ['record']),
  visit(
    ['empty'],
    '/students/new',
    ['child-added', ...ADD_CHILD],
    ['record-new-child', pressId('tab-record')],
  ),
  visit(
    LITTLE,
    '/vrnh?student=child-003',
    ['vrnh-child'],
    ['vrnh-form', press('Create form')],
    ['vrnh-form-missing', press('Use suggestion'), press('Finish form')],
    ['vrnh-child-started', enter(page => page.getByRole('link', { name: /^← VRNH forms/ }))],
    ['vrnh-print', enter(page => page.getByRole('link', { name: 'Print', exact: true }))],
  ),
  visit(LITTLE, '/vrnh/compare?student=child-003', ['vrnh-compare']),
  // From here on the club has two years of sessions.
  visit(
    LITTLE,
    '/students',
    [
      'record-two-years',
      addLongTimeChild,
      enter(page => page.getByRole('link', { name: /^Ọnyedịkachukwu/ })),
    ],
    ['record-checks', pressId('record-chip-SKILL_CHECK'), pressId('record-more')],
  ),
];
