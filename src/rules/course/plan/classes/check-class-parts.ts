/*
 * Checks the parts of a plan that concern its adults, who leads what, and the parts that only one
 * class has. Adults and leaders are maps: each entry is judged alone, and a bad one is dropped
 * while its neighbours stay. Class-only parts are a list whose ids must also differ from the row
 * keys of the plan's blocks, so the blocks have to be checked first and passed in. A result with
 * nothing in it becomes undefined.
 */
import { isFields } from '../../../../base/fields.ts';
import { asText, isNameUpTo, isTextUpTo } from '../../../../base/typed-text.ts';
import { isSeat } from '../../../model/seats.ts';
import type { LessonPlan, PlanAdults, PlanBlock } from '../lesson-plan.ts';
import {
  CLASS_BLOCK_KINDS,
  CLASS_BLOCK_MINUTES,
  CLASS_BLOCK_TEXT_MAX,
  type ClassBlock,
  MAX_CLASS_BLOCKS,
} from './class-only-parts.ts';
import { allRowKeysOfBlock, isClassName, isWhoLeads } from './plan-classes.ts';

/*
 * Checks what a plan that was read says of its classes and adults. Each gives the sound part back,
 * or nothing, and leaves a line in `problems` for every fault.
 */

const WHO_KEY_MAX = 68;

export function checkAdults(raw: unknown, problems: string[]): PlanAdults | undefined {
  if (raw === undefined) return undefined;
  if (!isFields(raw)) {
    problems.push('adults: should be A1 to A3 with a teacher or nobody.');
    return undefined;
  }
  return soundEntries(raw, (seat, adult) => {
    if (!isSeat(seat)) problems.push(`adults.${seat}: unknown seat.`);
    // Null means that nobody has the seat and is kept; an empty string is a fault.
    const isAdult = adult === null || (isTextUpTo(adult, 60) && adult !== '');
    if (!isAdult) problems.push(`adults.${seat}: should be a teacher or nobody.`);
    return isSeat(seat) && isAdult;
  });
}

export function checkWho(raw: unknown, problems: string[]): LessonPlan['who'] {
  if (raw === undefined) return undefined;
  if (!isFields(raw)) {
    problems.push('who: should list who leads each part.');
    return undefined;
  }
  return soundEntries(raw, (key, who) => {
    // The class stands before the first colon, and the rest is joined again so that a row key may
    // contain colons itself. "B1:station_split-2" gives B1 and station_split-2; "B1" alone leaves
    // an empty row and is refused.
    const [className, ...row] = key.split(':');
    const isKey = isClassName(className) && row.join(':') !== '' && key.length <= WHO_KEY_MAX;
    if (!isKey) {
      problems.push(`who.${key}: should be a class and a part, like B1:station_split-2.`);
    }
    // The key and the leader are reported separately, so one entry can add two lines.
    if (!isWhoLeads(who)) problems.push(`who.${key}: should be T1, T2, T3, MENTOR or SELF.`);
    return isKey && isWhoLeads(who);
  });
}

export function checkClassBlocks(
  raw: unknown,
  problems: string[],
  blocks: readonly PlanBlock[],
): ClassBlock[] | undefined {
  if (raw === undefined) return undefined;
  // A list that is too long is refused whole, not shortened.
  if (!Array.isArray(raw) || raw.length > MAX_CLASS_BLOCKS) {
    problems.push('class_blocks: should be a list of up to 40 class-only parts.');
    return undefined;
  }
  // Starts with all row keys that the blocks can take, so that a class-only part cannot share a
  // key with one of them.
  const takenKeys = new Set(blocks.flatMap(allRowKeysOfBlock));
  const parts = raw.flatMap((entry: unknown, i) => {
    // The path uses the place in the raw list, so it still points to the right entry after earlier
    // ones were dropped.
    const part = checkClassBlock(entry, `class_blocks[${i}]`, problems, takenKeys);
    if (!part) return [];
    // Added only once the part has passed: the first sound part keeps the id, a later one with the
    // same id is reported, and a refused part does not block its id.
    takenKeys.add(part.id);
    return [part];
  });
  return parts.length > 0 ? parts : undefined;
}

function checkClassBlock(
  raw: unknown,
  path: string,
  problems: string[],
  takenKeys: ReadonlySet<unknown>,
): ClassBlock | undefined {
  const before = problems.length;
  const report = (problem: string) => problems.push(`${path}${problem}`);
  if (!isFields(raw)) {
    report(': should be a class-only part.');
    return undefined;
  }
  const { id, track, after, kind, title, where, minutes, who } = raw as Partial<ClassBlock>;
  const { min, max } = CLASS_BLOCK_MINUTES;
  const isKind = CLASS_BLOCK_KINDS.some(known => known === kind);
  // Number.isInteger comes first and rules out undefined, which is what makes the `!` after it
  // hold.
  const isMinutes = Number.isInteger(minutes) && minutes! >= min && minutes! <= max;

  if (!isNameUpTo(id, 60)) report('.id: should be a short name.');
  // A missing id is not called a duplicate, since undefined never enters the set.
  if (takenKeys.has(id)) report(`.id: "${asText(id)}" is used twice.`);
  if (!isClassName(track)) report('.track: should be a class, a level or MENTOR.');
  if (!isTextUpTo(after, 62)) report('.after: should name the part it comes after.');
  if (!isKind) report(`.kind: unknown kind "${asText(kind)}".`);
  if (!isNameUpTo(title, CLASS_BLOCK_TEXT_MAX)) {
    report('.title: should be a name up to 40 letters.');
  }
  if (!isTextUpTo(where, CLASS_BLOCK_TEXT_MAX)) {
    report('.where: should be a place up to 40 letters.');
  }
  if (!isMinutes) report('.minutes: should be a whole number from 1 to 60.');
  if (!isWhoLeads(who)) report('.who: should be T1, T2, T3, MENTOR or SELF.');
  // Unlike the maps above, a part with a single fault is dropped entirely.
  if (problems.length > before) return undefined;
  // Only these eight fields are carried over; other keys in the raw entry are left behind.
  const part = { id, track, after, kind, title, where, minutes, who } as ClassBlock;
  return { ...part, title: part.title.trim(), where: part.where.trim() };
}

function soundEntries<Result extends object>(
  raw: Readonly<Record<string, unknown>>,
  isSound: (key: string, value: unknown) => boolean,
): Result | undefined {
  // The callback also writes to `problems`, so it must run exactly once for each entry, as filter
  // does here.
  const sound = Object.entries(raw).filter(([key, value]) => isSound(key, value));
  return sound.length > 0 ? (Object.fromEntries(sound) as Result) : undefined;
}
