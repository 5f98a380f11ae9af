/*
 * Turns the figures of a class into short texts and links for the sounds views. The helpers take a
 * class model, its sound view or one box that others have worked out, and only choose the wording.
 * Where a figure has no meaning yet, secureText and checkedText give null instead of a misleading
 * number. None of them keeps state, so the order of calls is free.
 */
import { childrenText } from '../../../base/figure-text.ts';
import type { ClassModel } from '../../../rules/club/overview/class-model.ts';
import {
  type ClassSoundCell,
  type ClassSoundView,
  classSoundsLink,
  countOfText,
  isTeachAgainSound,
} from '../../../rules/club/overview/class-sounds.ts';
import { namesAmong } from '../../../rules/model/child-names.ts';
import { href } from '../../../shell/routing/router.ts';

export const TOO_FEW_TEXT = 'Too few children checked to say what to teach again.';
export const NOT_COUNTED_TEXT = 'th and er are not counted.';

/** One class with how it stands with the sounds. */
export interface ClassWithSounds {
  model: ClassModel;
  view: ClassSoundView;
}

export function secureText({ secure }: ClassSoundView): string | null {
  // A pct of 0 is a real figure and gives “0%”, so null is tested for by itself.
  return secure && secure.pct !== null ? `${secure.pct}%` : null;
}

export function classLine({ model, view }: ClassWithSounds): string {
  return `${childrenText(view.children)} · ${model.now.slot ? `now ${model.nowText}` : 'no lesson yet'}`;
}

/** Whether there is anything to check: a class with children and a lesson. */
export function isTaught({ slot, children }: ClassSoundView): boolean {
  return slot !== null && children > 0;
}

export function checkedText(view: ClassSoundView): string | null {
  return isTaught(view) ? `Checked ${countOfText(view.checkedChildren, view.children)}` : null;
}

/** What a box says to those who can't see its shade. */
export function boxText(cell: ClassSoundCell, children: number): string {
  const { sound, taught, band, secure, needsWork, skip } = cell;
  if (!taught) return `${sound}: not taught yet`;
  if (band === 'EMPTY') return `${sound}: not checked`;
  // Conditions that fail leave false in the list, which the filter drops before joining. With
  // needsWork 3 and neither flag set, two parts remain, the second being “3 need work”.
  return [
    `${sound}: ${countOfText(secure, children)} secure`,
    needsWork > 0 && `${needsWork} need work`,
    isTeachAgainSound(cell, children) && 'teach the class again',
    skip && 'not counted',
  ]
    .filter(Boolean)
    .join(', ');
}

export function soundsHref(model: ClassModel): string {
  const { path, query } = classSoundsLink(model);
  return href(path, query);
}

export function nameIn({ roster }: ClassModel, studentId: string): string {
  const child = roster.find(({ student_id }) => student_id === studentId);
  // The whole roster goes along, since the name is chosen among its children. An id that is not in
  // the roster gives an empty text.
  return child ? namesAmong(roster)(child) : '';
}
