/*
 * Narrows a list of children to those whose learner code or name contains the typed text, and
 * splits a list by the `active` flag.
 */
import { searchKey } from '../../../base/search-key.ts';
import { compareByCode } from '../../model/child-names.ts';
import type { Student } from '../../model/student.ts';

export function searchRoster(children: readonly Student[], query: string): Student[] {
  const key = searchKey(query);
  // An empty key keeps the whole list. It is copied because `sort` below works in place and must
  // not reorder the caller's array.
  const found = key
    ? children.filter(child =>
        [child.learner_code, child.display_name].some(text => searchKey(text).includes(key)),
      )
    : [...children];
  return found.sort(compareByCode);
}

export function splitByActive(children: readonly Student[]): {
  active: Student[];
  inactive: Student[];
} {
  return {
    active: children.filter(child => child.active),
    inactive: children.filter(child => !child.active),
  };
}
