/*
 * Sorts the club's sounds for each class by how many of its children are secure, need work or have
 * no result. `classSoundInput` takes members and latest lesson from the class model, and
 * `classSoundViews` counts them against one shared matrix. The list functions then pick from a
 * finished view, and count only sounds that are taught and not skipped. `soundCellRecords` goes
 * back to the single answers behind one sound.
 */
import { compareEvidence, type SoundEvidenceItem } from '../../assessment/sounds/sound-evidence.ts';
import type { SoundCellState, SoundMatrix } from '../../assessment/sounds/sound-matrix.ts';
import { soundsHadBy } from '../../assessment/sounds/sounds-had.ts';
import type { LessonSlot } from '../../course/calendar/lesson-slots.ts';
import type { Track } from '../../model/tracks.ts';
import {
  SECURE_SKIP_SOUNDS,
  type SoundsSecure,
  taughtSoundsSecure,
  tooFewChecked,
} from '../figures/class-figures.ts';
import type { ClassModel } from './class-model.ts';

/**
 * The share decides in larger classes and the least in small ones, so that one child alone never
 * makes the whole class repeat a sound.
 */
const TEACH_AGAIN_PCT = 30;
const TEACH_AGAIN_LEAST = 2;

/** The club's sounds over 24 weeks, and the answers of those weeks that they rest on. */
export interface ClassSoundMatrix {
  matrix: SoundMatrix;
  evidence: SoundEvidenceItem[];
}

export interface ClassSoundInput {
  id: string;
  level: Track;
  members: readonly string[];
  /** The latest lesson that the class has had: nothing is taught again before it was taught. */
  slot: Pick<LessonSlot, 'lesson'> | null;
}

/** Quarters of the class that are secure; `EMPTY` while nobody is checked. */
export type SoundBand = 'EMPTY' | 0 | 1 | 2 | 3 | 4;

/**
 * The four counts add up to the number of children in the class, as each member falls under
 * exactly one state.
 */
export interface ClassSoundCell {
  sound: string;
  group: number;
  order: number;
  taught: boolean;
  /** Shown, but never counted or suggested. */
  skip: boolean;
  secure: number;
  seenOnce: number;
  needsWork: number;
  notChecked: number;
  needsWorkIds: string[];
  band: SoundBand;
}

export interface ClassSoundView extends Omit<ClassSoundInput, 'members'> {
  children: number;
  sounds: ClassSoundCell[];
  secure: SoundsSecure | null;
  /** Children with a result on a sound that is taught and counted. */
  checkedChildren: number;
  tooFew: boolean;
}

/**
 * A class that has had no lesson yet gets a null slot, and with it no taught sounds.
 */
export function classSoundInput({ team, roster, had }: ClassModel): ClassSoundInput {
  const members = roster.map(child => child.student_id);
  return { id: team.team_id, level: team.level, members, slot: had && { lesson: had } };
}

export function classSoundViews(
  inputs: readonly ClassSoundInput[],
  matrix: SoundMatrix,
): ClassSoundView[] {
  return inputs.map(input => classSoundView(input, matrix));
}

function classSoundView(input: ClassSoundInput, matrix: SoundMatrix): ClassSoundView {
  const { id, level, members, slot } = input;
  // Stays null without a slot, and then `taught` is false for every sound.
  const haveHad = slot && soundsHadBy(level, slot.lesson, matrix);
  // Each member's place in the matrix is looked up once for all rows. A child that the matrix
  // doesn't know gets -1, finds no cell there and so counts as `NONE`.
  const columns = members.map(member => matrix.students.indexOf(member));
  const children = members.length;
  // A set, so a child with results on five sounds still counts as one checked child.
  const checked = new Set<string>();
  const sounds = matrix.rows.map(({ sound, group, order, cells }): ClassSoundCell => {
    const ids: Record<SoundCellState, string[]> = {
      SECURE: [],
      SEEN_ONCE: [],
      NEEDS_WORK: [],
      NONE: [],
    };
    const taught = haveHad?.(sound, members) ?? false;
    const standing = { taught, skip: SECURE_SKIP_SOUNDS.includes(sound) };
    // Every member is put under a state, also for sounds that aren't taught or are skipped, as
    // these are shown too. Only counted sounds make a child a checked one.
    for (const [i, member] of members.entries()) {
      const state = cells[columns[i]!] ?? 'NONE';
      ids[state].push(member);
      if (state !== 'NONE' && isCounted(standing)) checked.add(member);
    }
    return {
      sound,
      group,
      order,
      ...standing,
      secure: ids.SECURE.length,
      seenOnce: ids.SEEN_ONCE.length,
      needsWork: ids.NEEDS_WORK.length,
      notChecked: ids.NONE.length,
      needsWorkIds: ids.NEEDS_WORK,
      band: soundBand(ids.SECURE.length, ids.NONE.length, children),
    };
  });
  // `tooFew` stays false without a slot: where nothing was taught, missing results are no sign of
  // too little checking.
  return {
    id,
    level,
    slot,
    children,
    sounds,
    secure: taughtSoundsSecure(level, slot, members, matrix),
    checkedChildren: checked.size,
    tooFew: slot !== null && tooFewChecked(checked.size, children),
  };
}

/** The share is of the whole class: one secure child of eight doesn't make a sound safe. */
export function soundBand(secure: number, notChecked: number, children: number): SoundBand {
  // Also catches a class without children, 0 of 0, before the division by zero below.
  if (notChecked >= children) return 'EMPTY';
  // Rounded down, so band 4 needs the whole class: 7 of 8 gives 3.5 and so 3.
  return Math.min(4, Math.floor((4 * secure) / children)) as SoundBand;
}

export function isTeachAgain(needsWork: number, children: number): boolean {
  // Rounded up: 30 percent of 7 is 2.1, so 3 children are needed. For 3 children the share gives
  // 1, and the least of 2 holds.
  return needsWork >= Math.max(TEACH_AGAIN_LEAST, Math.ceil((TEACH_AGAIN_PCT * children) / 100));
}

const isCounted = ({ taught, skip }: Pick<ClassSoundCell, 'taught' | 'skip'>) => taught && !skip;

export function isTeachAgainSound(cell: ClassSoundCell, children: number): boolean {
  return isCounted(cell) && isTeachAgain(cell.needsWork, children);
}

/** First the sound that most children need. */
export function teachAgainSounds({ sounds, children }: ClassSoundView): ClassSoundCell[] {
  // Filtering makes a new array, so sorting it leaves the order of the sounds in the view as it
  // was. Equal needs fall back on the order of the matrix rows' `order`.
  return sounds
    .filter(cell => isTeachAgainSound(cell, children))
    .sort((a, b) => b.needsWork - a.needsWork || a.order - b.order);
}

/** Sounds that too few children need to teach them to the class again. */
export function watchSounds({ sounds, children }: ClassSoundView): ClassSoundCell[] {
  // Uses the same limit as the sounds to teach again, so a sound can't be in both lists.
  return sounds.filter(
    cell => isCounted(cell) && cell.needsWork > 0 && !isTeachAgain(cell.needsWork, children),
  );
}

export function secureSounds({ sounds, children }: ClassSoundView): ClassSoundCell[] {
  // One child who isn't checked is enough to keep a sound out. The test for children stops 0 of 0
  // from counting as secure.
  return sounds.filter(cell => isCounted(cell) && children > 0 && cell.secure === children);
}

export function uncheckedSounds({ sounds, children }: ClassSoundView): ClassSoundCell[] {
  // A single result takes the sound off this list, whatever the result was.
  return sounds.filter(cell => isCounted(cell) && children > 0 && cell.notChecked === children);
}

export interface SoundCellRecord {
  id: string;
  state: SoundCellState;
  /** The two answers that decide the state, newest first. */
  records: Pick<SoundEvidenceItem, 'source' | 'at' | 'correct'>[];
}

/**
 * State and answers come from two sources, so matrix and evidence must belong together, or the
 * answers shown won't explain the state.
 */
export function soundCellRecords(
  members: readonly string[],
  sound: string,
  matrix: SoundMatrix,
  evidence: readonly SoundEvidenceItem[],
): SoundCellRecord[] {
  const row = matrix.rows.find(candidate => candidate.sound === sound);
  // The filter copies first, so neither the sort nor the reverse touches the caller's evidence.
  const newestFirst = evidence
    .filter(item => item.sound === sound)
    .sort(compareEvidence)
    .reverse();
  // Keeps the order of the members. A child or a sound that the matrix lacks gives `NONE`, and a
  // child without answers gets an empty list.
  return members.map(id => ({
    id,
    state: row?.cells[matrix.students.indexOf(id)] ?? 'NONE',
    records: newestFirst
      .filter(item => item.student_id === id)
      .slice(0, 2)
      .map(({ source, at, correct }) => ({ source, at, correct })),
  }));
}

/** The sounds of each child at the class's level. */
export function classSoundsLink({ team }: Pick<ClassModel, 'team'>) {
  return { path: '/sounds', query: { level: team.level } };
}

export function countOfText(count: number, of: number): string {
  return `${count} of ${of}`;
}
