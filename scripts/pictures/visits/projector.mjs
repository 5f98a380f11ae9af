import { fillShelf, press, pressId, shown } from './steps.mjs';
import { ALL, CLUB, FILLED, LITTLE, visit } from './visit.mjs';

const key = name => page => page.keyboard.press(name);
const CLUB_SCREEN = '/screen/club?session=session-2026-12-19';

/** What the class sees. `check-screens.mjs` draws every step of every lesson; these are the pages. */
export const PROJECTOR_VISITS = [
  visit(ALL, '/screen/groups', ['projector-groups']),
  visit(CLUB, '/screen/timer', ['projector-timer']),
  visit(
    CLUB,
    '/screen/lesson',
    ['projector-lesson'],
    ['projector-lesson-menu', pressId('shell-menu-button')],
  ),
  // The club's first weeks have a lesson pack; the 50th has none. Part 3 is a dark screen.
  visit(
    ['year'],
    '/screen/lesson?session=session-2026-02-14',
    ...[1, 2, 4, 5, 6, 7].map(part => [`projector-lesson-${part}`, key(`${part}`)]),
  ),
  visit(LITTLE, '/screen/story', ['projector-stories'], ['projector-shelf', fillShelf]),
  visit(['no-club', 'empty'], '/screen/club', ['projector-club']),
  ...[1, 2, 3, 4, 5, 6].map(block =>
    visit(FILLED, `${CLUB_SCREEN}&block=${block}`, [`projector-club-${block}`, shown('club')]),
  ),
  visit(
    LITTLE,
    CLUB_SCREEN,
    ['projector-club-menu', pressId('live-block')],
    ['projector-club-phone', key('Escape'), pressId('phone-pair')],
  ),
  visit(
    LITTLE,
    '/screen/club-preview?lesson=L10',
    ...[1, 2, 3, 4, 5, 6, 7, 8].map(view => [`projector-preview-${view}`, key(`${view}`)]),
    ['projector-preview-menu', pressId('live-block')],
  ),
  visit(
    LITTLE,
    '/cards?kind=big',
    ['projector-cards'],
    ['projector-cards-paragraph', press('Big form 1')],
  ),
];
