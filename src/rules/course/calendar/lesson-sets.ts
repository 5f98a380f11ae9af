import type { ThemePackId } from '../../model/club-constants.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { type ClubTier, lessonTrackOfTier } from '../../model/tiers.ts';
import { forEachSlotKey, SLOT_KEYS, SLOT_NAMES, type SlotKey, TRACKS } from '../../model/tracks.ts';
import type { LessonScript } from '../lesson/lesson-script.ts';
import {
  type CalendarConfig,
  type LessonKey,
  type LessonSlot,
  lessonSlot,
  slotIndex,
} from './lesson-slots.ts';

export type LessonSlots = Readonly<Record<SlotKey, LessonSlot | null>>;

/** The lessons of one week, for the whole class and for each track. */
export interface LessonSet {
  readonly week: number;
  /** One pack for everybody, whatever lesson a track has jumped to. */
  readonly pack: ThemePackId;
  readonly slots: LessonSlots;
  readonly lessons: Readonly<Record<SlotKey, LessonScript | null>>;
}

export interface LessonGroup {
  readonly lesson: LessonId;
  readonly tracks: readonly SlotKey[];
}

export function buildLessonSet(
  config: CalendarConfig,
  week: number,
  pack: ThemePackId,
  lessonOf: (pack: ThemePackId, lesson: LessonId) => LessonScript | null | undefined,
): LessonSet {
  const slots = trackSlots(config, week);
  const lessons = forEachSlotKey(key => {
    const slot = slots[key];
    return slot && (lessonOf(pack, slot.lesson) ?? null);
  });
  return { week, pack, slots, lessons };
}

export function trackSlots(config: CalendarConfig, week: number): LessonSlots {
  return forEachSlotKey(key => lessonSlot(config, week, key));
}

export function lessonForTier(
  set: Pick<LessonSet, 'lessons'>,
  tier: LessonKey,
): LessonScript | null {
  return set.lessons[slotKeyOf(tier)];
}

export function slotForTier(set: Pick<LessonSet, 'slots'>, tier: LessonKey): LessonSlot | null {
  return set.slots[slotKeyOf(tier)];
}

/** The lesson of a class; without one, that of the whole class. */
export function lessonOfTier(slots: LessonSlots, tier: LessonKey | null): LessonId | null {
  return slots[slotKeyOf(tier ?? 'WHOLE')]?.lesson ?? null;
}

/** Whether some track takes another lesson than the whole class. */
export function isSplitWeek(slots: LessonSlots): boolean {
  return TRACKS.some(track => !isSameLesson(slots[track], slots.WHOLE));
}

/** Who takes which lesson, the whole class first. */
export function lessonGroups(slots: LessonSlots): LessonGroup[] {
  const groups = new Map<number, { lesson: LessonId; tracks: SlotKey[] }>();
  for (const key of SLOT_KEYS) {
    const slot = slots[key];
    if (!slot) continue;
    const group = groups.get(slotIndex(slot));
    if (group) group.tracks.push(key);
    else groups.set(slotIndex(slot), { lesson: slot.lesson, tracks: [key] });
  }
  return [...groups.values()];
}

/** The lesson codes of a split week in one line; null when everybody takes the same lesson. */
export function lessonGroupsLine(slots: LessonSlots, pack: ThemePackId): string | null {
  if (!isSplitWeek(slots)) return null;
  return TRACKS.flatMap(track => {
    const slot = slots[track];
    return slot ? [lessonCode(pack, track, slot.lesson)] : [];
  }).join(' · ');
}

export function trackListText(keys: readonly SlotKey[]): string {
  return keys.map(key => SLOT_NAMES[key]).join(', ');
}

export function tracksTeaching(slots: LessonSlots, lesson: LessonId): SlotKey[] {
  return SLOT_KEYS.filter(key => slots[key]?.lesson === lesson);
}

function isSameLesson(a: LessonSlot | null, b: LessonSlot | null): boolean {
  return a && b ? slotIndex(a) === slotIndex(b) : a === b;
}

function slotKeyOf(tier: 'WHOLE' | ClubTier): SlotKey {
  return tier === 'WHOLE' ? tier : lessonTrackOfTier(tier);
}
