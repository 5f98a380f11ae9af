/*
 * Describes, as data, the pictures of the teacher's live log, sync and queue pages and of the
 * phone, remote and probe pages. Each visit pairs amounts of stored data with an address and its
 * shots. A shot's steps start from the page as the shot before it left it, so shots within a visit
 * can't be reordered.
 */
import { enter, press, pressId, runToday, type } from './steps.mjs';
import { ALL, LITTLE, visit } from './visit.mjs';

/**
 * The two shots named notes-queue don't collide: little reaches the queue by its link, empty and
 * year by its address.
 */
export const PHONE_VISITS = [
  visit(ALL, '/teacher/live-log', ['notes-log']),
  visit(
    LITTLE,
    '/teacher/live-log',
    // An earlier visit leaves a lesson running that has no blocks to choose from.
    ['notes-blocks', runToday('CLUB_120'), pressId('live-context')],
    ['notes-child', press('Station R1 · F1'), pressId('child-chip')],
    ['notes-tags', pressId('signal'), pressId('tag')],
    ['notes-own-words', pressId('add-note'), type('Note (optional)', 'Says “tin” for “thin”.')],
    ['notes-when', pressId('trigger-type2')],
    ['notes-saved', press('Next week')],
    ['notes-queue', enter(page => page.getByRole('link', { name: 'Queue' }))],
  ),
  visit(
    LITTLE,
    '/teacher/sync',
    ['notes-sync', enter(page => page.locator('summary'))],
    ['notes-codes', pressId('sync-qr')],
    ['notes-sent', pressId('qr-done')],
  ),
  visit(['empty', 'year'], '/teacher/queue', ['notes-queue']),
  visit(LITTLE, '/screen/phone-demo?room=demo', ['remote-demo']),
  visit(LITTLE, '/phone/scan', ['phone-scan']),
  visit(LITTLE, '/remote', [
    'remote',
    enter(page => page.getByText('Old way: no helper, two codes').locator('..')),
  ]),
  visit(LITTLE, '/phone/remote', ['remote-native']),
  visit(
    LITTLE,
    '/probe',
    ['probe'],
    [
      'probe-problems',
      press('Run the probe'),
      press('Read back'),
      page => page.locator('[data-testid=probe-read]:enabled').waitFor(),
    ],
  ),
];
