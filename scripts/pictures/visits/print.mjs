/*
 * Pictures the pages meant for paper, along with the mini-book shelf and the mission cards they
 * belong to. Most visits are a single shot; the catch-up sheet takes its sounds, children and week
 * from the address.
 */
import { pressId, shown } from './steps.mjs';
import { CLUB, LITTLE, visit } from './visit.mjs';

export const PRINT_VISITS = [
  visit(LITTLE, '/print/club-script', ['kit-script', shown('script-lesson')]),
  visit(CLUB, '/print/certificates', ['kit-certificates']),
  visit(LITTLE, '/print/catch-up?sounds=b,g&kids=child-001,child-002&week=11', ['kit-catch-up']),
  visit(LITTLE, '/print/club-cards', ['kit-mission-sheets']),
  visit(LITTLE, '/mini-books', ['kit-book-shelf'], ['kit-book-reader', pressId('mini-book')]),
  visit(LITTLE, '/print/mini-books', ['kit-book-sheet']),
  visit(
    LITTLE,
    '/club/cards',
    ['kit-mission-list'],
    ['kit-mission-card', pressId('mission-open')],
    ['kit-mission-pages', pressId('mission-print'), shown('print-one-card')],
  ),
];
