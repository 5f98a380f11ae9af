import { signal } from '@preact/signals';
import { localDate } from '../../../base/dates.ts';

const notes = signal(0);

/**
 * A child who has just read here may still look on. The window's history says so of the page in sight: a lock, a reload
 * and "Back" keep it until the next day, and a link to the same page doesn't have it.
 */
export function childLooksOn(): boolean {
  void notes.value;
  return history.state?.childLooksOn === localDate();
}

export function noteChild(looksOn: boolean): void {
  const childLooksOn = looksOn ? localDate() : null;
  history.replaceState({ ...history.state, childLooksOn }, '');
  notes.value = notes.peek() + 1;
}
