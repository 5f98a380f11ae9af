/*
 * Covers the class and child screens: lists, menus, forms, problem messages and the dialogs for
 * moving or deleting. Some visits save changes, such as the class level, and later visits on the
 * same device find them.
 */
import { choose, enter, pin, press, pressId, type } from './steps.mjs';
import { ALL, CLUB, FILLED, LITTLE, visit } from './visit.mjs';

/**
 * The deletion visit stops at the question that follows the PIN and doesn't confirm it. child-002
 * has to survive, because the family card visit in home.mjs opens the same child later.
 */
export const CHILDREN_VISITS = [
  visit(ALL, '/groups', ['classes']),
  visit(CLUB, '/groups', ['class-new', pressId('team-new')]),
  visit(
    FILLED,
    '/groups',
    ['class-edit', pressId('team-edit')],
    ['class-level', choose('Advanced'), press('Save class')],
  ),
  visit(FILLED, '/groups?student=child-002', ['class-move']),

  visit(ALL, '/students', ['children']),
  visit(FILLED, '/students', ['children-menu', pressId('roster-menu')]),
  visit(LITTLE, '/students', ['children-none', type('Search by name or code', 'zzz')]),
  visit(FILLED, '/students', ['move-up', enter(page => page.locator('[data-kind=MOVE_UP]'))]),
  visit(['no-club', 'empty'], '/students/new', ['child-new']),
  visit(['empty'], '/students/new', ['child-new-problems', press('Add child')]),
  visit(FILLED, '/student?id=child-002', ['child']),
  visit(['year'], '/student?id=child-014&added=1', ['child-added']),
  visit(LITTLE, '/student?id=child-002', ['child-edit', press('Edit details')]),
  visit(
    LITTLE,
    '/student?id=child-002',
    ['child-delete', press('Delete this child')],
    ['child-delete-again', pin],
  ),
  visit(LITTLE, '/student?id=nobody', ['child-gone']),
];
