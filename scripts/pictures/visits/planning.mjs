/*
 * Covers the planner, the curriculum map, games, block types and the lesson page. Query parameters
 * in the address choose what a visit opens on, and keyboard steps lead from there to the next
 * picture. Where content may come after the press, a `shown` step holds the picture back until it
 * is visible.
 */
import { enter, press, pressId, shown, tick, type } from './steps.mjs';
import { ALL, FILLED, LITTLE, visit } from './visit.mjs';

/**
 * `nth` counts from 0, so `nth(1)` is the second row or game and `nth(3)` the fourth; the
 * `first()` inside `enter` leaves such a single match as it is. The planner visit for both filled
 * amounts stays short, while the long walk through its rows and books runs for little alone. The
 * quiz tab is only given the focus, not pressed. Typing an empty block name clears the field,
 * since `type` replaces what is there.
 */
export const PLANNING_VISITS = [
  visit(ALL, '/schedule', ['planner-template']),
  visit(LITTLE, '/schedule/templates', ['planner-templates']),
  visit(
    LITTLE,
    '/curriculum?season=A&level=B1&lesson=L01',
    ['teach-map', shown('map-detail')],
    ['teach-map-audio', pressId('audio-check'), pressId('audio-check-item')],
    ['teach-map-large', pressId('audio-check-close'), pressId('preview-open')],
  ),
  visit(LITTLE, '/curriculum?level=B2', ['teach-map-now']),
  visit(LITTLE, '/curriculum?level=INT&lesson=L12', ['teach-map-cards']),
  visit(['no-club'], '/curriculum?level=SHARED', ['teach-map-shared']),
  visit(
    LITTLE,
    '/games',
    ['teach-games'],
    ['teach-games-alien', enter(page => page.getByTestId('game-item').nth(1))],
    [
      'teach-games-changed',
      enter(page => page.getByTestId('game-item').last()),
      type('Game name', 'Wụọ aka ekpe'),
      shown('game-reset'),
    ],
  ),
  visit(
    LITTLE,
    '/blocks?type=station_split',
    ['teach-blocks'],
    ['teach-blocks-own', pressId('new-block-type'), pressId('add-setting'), type('Block name', '')],
    ['teach-blocks-delete', pressId('block-delete')],
  ),
  visit(
    LITTLE,
    '/lesson?session=session-2026-12-19',
    ['teach-lesson', press('All'), pressId('call-child')],
    ['teach-lesson-saved', pressId('rating'), shown('score-undo')],
  ),
  visit(['year'], '/lesson?session=session-2026-02-14', [
    'teach-lesson-quiz',
    page => page.getByTestId('tab-quiz').focus(),
  ]),
  visit(
    FILLED,
    '/schedule?session=session-2026-12-19',
    ['planner'],
    ['planner-all', pressId('plan-class-all')],
  ),
  visit(
    LITTLE,
    '/schedule?session=session-2026-12-19',
    ['planner-warm-up', pressId('plan-class'), pressId('row-toggle')],
    ['planner-groups', enter(page => page.getByTestId('row-toggle').nth(1))],
    ['planner-story', enter(page => page.getByTestId('row-toggle').nth(3))],
    ['planner-add', pressId('add-only')],
    ['planner-card', pressId('add-custom_card')],
    ['planner-books', pressId('row-book')],
    ['planner-library', pressId('book-tab-library'), tick],
  ),
  visit(
    LITTLE,
    '/schedule?session=session-2026-12-19',
    ['planner-file', pressId('plan-menu')],
    ['planner-adults', pressId('plan-menu'), pressId('plan-adults')],
  ),
];
