import { signal } from '@preact/signals';
import { localDate } from '../../../base/dates.ts';
import { publicNameOf } from '../../../rules/model/public-name.ts';
import type { Student } from '../../../rules/model/student.ts';

const notes = signal(0);

/**
 * A child who has just read here may still look on. The window's history says so of the page in sight: a lock, a reload
 * and "Back" keep it until the next day, and a link to the same page doesn't have it.
 */
export function childLooksOn(): boolean {
  void notes.value;
  return history.state?.childLooksOn === localDate();
}

/** The child's name as it may be read there, and while the child reads: without what an adult has written beside it. */
export function nameInSight(child: Pick<Student, 'display_name'>, isReading = false): string {
  return isReading || childLooksOn() ? publicNameOf(child) : child.display_name;
}

export function noteChild(looksOn: boolean): void {
  const childLooksOn = looksOn ? localDate() : null;
  history.replaceState({ ...history.state, childLooksOn }, '');
  notes.value = notes.peek() + 1;
}
