/*
 * Covers first setup, the dashboard, settings, songs and the page for an unknown address. The
 * setup visit is one continuous path from a new device to a locked one, entering the PIN twice on
 * the way. These visits come first in the combined list, so what they store is there for the later
 * ones.
 */
import { pin, press, pressId, shown, type } from './steps.mjs';
import { ALL, LITTLE, visit } from './visit.mjs';

const toCharts = page => page.getByTestId('dash-levels-chart').scrollIntoViewIfNeeded();
/**
 * evaluate runs its callback inside the browser, so globalThis is the page's window there and
 * pickSongPack must already exist on it.
 */
const installSongs = async page => {
  await page.getByTestId('song-folder').evaluate(picker => globalThis.pickSongPack(picker));
  // Focusing waits until a song is in the page, so the step doesn't end before the list has
  // filled. first() is needed because a locator matching several songs would be rejected.
  await page.getByTestId('song').first().focus();
};

/**
 * Deleting Obi is cancelled and the erase path ends at its confirmation, so the data stays for
 * later visits.
 */
export const DEVICE_VISITS = [
  visit(
    ['new'],
    '/',
    ['setup-device'],
    ['setup-device-problem', press('Next')],
    ['setup-teacher', type('Device name', 'Club laptop'), press('Next')],
    ['setup-pin', type('Name', 'Ngozi'), press('Next')],
    ['setup-pin-again', pin],
    ['setup-storage', pin],
    ['setup-club', press('Next')],
    ['setup-new-club', press('Start a new club')],
    ['setup-ready', type('Club name', 'Saturday readers'), press('Create club')],
    ['lock', press('Finish setup'), press('Lock')],
  ),

  visit(ALL, '/dashboard', ['dashboard']),
  visit(
    LITTLE,
    '/dashboard',
    ['dashboard-drawer', pressId('dash-todo-child'), shown('pupil-drawer')],
    ['dashboard-charts', pressId('drawer-close'), toCharts],
  ),
  visit(['no-club', 'little'], '/settings', ['settings']),
  visit(
    LITTLE,
    '/settings/cohort',
    ['settings-club'],
    [
      'settings-club-problem',
      type('Level size guide: smallest', '21'),
      press('Save club settings'),
    ],
  ),
  visit(
    LITTLE,
    '/settings/teachers',
    ['settings-teachers'],
    ['settings-teacher-delete', press('Delete Obi')],
    ['settings-teacher-new', press('Cancel'), press('Add a teacher')],
    ['settings-teacher-pin', type('Name', 'Amaka'), press('Next: PIN')],
    ['settings-teacher-added', pin, pin, page => page.getByText('can now unlock').waitFor()],
  ),
  visit(
    LITTLE,
    '/settings/offline',
    ['settings-offline', shown('asset-verdict')],
    ['settings-erase-review', pressId('erase-start')],
    ['settings-erase-pin', pressId('erase-continue')],
    ['settings-erase-confirm', pin, shown('erase-confirm')],
  ),
  visit(LITTLE, '/settings/recordings', ['settings-recordings']),
  visit(LITTLE, '/settings/audit', ['settings-audit']),
  visit(LITTLE, '/songs', ['songs', shown('songs-empty')], ['songs-installed', installSongs]),
  visit(LITTLE, '/nowhere', ['not-found']),
];
