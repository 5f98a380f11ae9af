/*
 * Merges the lessons of a club's classes into one script. Empty slots are first filled from the
 * first lesson found, and if all slots then hold the same object, the merge is skipped. Otherwise
 * each screen gets a leading slot and a slot for each adult, and blendScreen puts its parts
 * together. For a block, the settings go on each class's lesson before the merge, and the report
 * on them is drawn from the classes that share the screen.
 */
import { lessonTrackOfTier } from '../../../model/tiers.ts';
import { forEachSlotKey, SLOT_KEYS, type SlotKey } from '../../../model/tracks.ts';
import { TAKE_HOME_REMINDER } from '../../lesson/lesson-builders.ts';
import {
  type LessonScreen,
  type LessonScript,
  type ScreenId,
  screenOf,
} from '../../lesson/lesson-script.ts';
import { type BlockView, isScreenId } from '../block-types/block-catalogue.ts';
import type { SeatClasses } from '../classes/seat-classes.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import { applyBlockSettings, screenOfBlock, twoAdultLesson } from './applied-lesson.ts';
import { type AdultSlots, blendScreen } from './blended-screen.ts';
import { firstLesson, firstLessonTrack, type LessonsBySlot } from './lessons-by-slot.ts';
import type { AppliedBlock, SettingsContext } from './setting-effects.ts';

/*
 * The classes of a club may be at different lessons, but the big screen shows one. The blended
 * lesson has everybody's own track, book, cards and words in it.
 */

/** The classes whose lessons a screen shows. */
export const VIEW_SHARING_CLASSES: Readonly<Partial<Record<ScreenId, readonly SlotKey[]>>> = {
  P3: ['B1', 'INT', 'ADV'],
  P4: ['B2', 'INT', 'ADV'],
  P5: ['B1', 'B2'],
  P6: ['B1', 'B2', 'INT'],
};

/** Null when no class has a lesson. */
export function blendedLesson(
  lessons: LessonsBySlot,
  seatClasses: Readonly<Partial<Record<ScreenId, SeatClasses>>> = {},
): LessonScript | null {
  const first = firstLesson(lessons);
  if (!first) return null;
  const full = withoutGaps(lessons, first);
  if (isOneLesson(full, first)) return withUsualReminder(first);

  // The first lesson decides which screens there are and in what order; the others just supply
  // content for them.
  const screens = first.screens.map(screen => {
    const lead = leadSlotOf(screen.screen_id, lessons);
    const adults = adultSlots(screen, lead, full, seatClasses[screen.screen_id]);
    return blendScreen(screen, full, lead, adults);
  });
  const { B1, B2, INT, ADV } = full;
  // Whatever isn't replaced below, such as the lesson's id, stays that of the first lesson.
  return withUsualReminder({
    ...first,
    tracks: { B1: B1.tracks.B1, B2: B2.tracks.B2, INT: INT.tracks.INT, ADV: ADV.tracks.ADV },
    minibooks: { B1: B1.minibooks.B1, B2: B2.minibooks.B2 },
    screens,
  });
}

/** A block's settings on the lessons of all its classes. */
export function blendedBlockContent(
  lessons: LessonsBySlot,
  block: PlanBlock | null,
  context: SettingsContext,
  view: BlockView,
  seatClasses: SeatClasses = {},
): AppliedBlock | null {
  const first = firstLesson(lessons);
  if (!first) return null;
  const full = withoutGaps(lessons, first);
  if (isOneLesson(full, first)) {
    // A lesson that isn't one of the season's own objects is looked up under the id from the
    // context.
    const isOfSeason = context.season.includes(first);
    const lesson_id = isOfSeason ? first.lesson_id : context.lesson_id;
    const applied = applyBlockSettings(first, block, { ...context, lesson_id }, view);
    return { ...applied, lesson: withUsualReminder(applied.lesson) };
  }

  // The block's own screen goes before the view; a view that is no screen gives null, and WHOLE
  // then leads.
  const screen = block ? screenOfBlock(block) : isScreenId(view) ? view : null;
  const lead = screen ? leadSlotOf(screen, lessons) : 'WHOLE';
  const apply = (lesson: LessonScript, staff_mode: SettingsContext['staff_mode']) =>
    applyBlockSettings(
      lesson,
      block,
      { ...context, lesson_id: lesson.lesson_id, staff_mode },
      view,
    );

  // The full three adults are kept until after the merge, so that A3's actions can come from A3's
  // own class. The map is keyed by the lesson object: classes at one lesson share one result.
  const appliedTo = new Map(
    Object.values(full).map(lesson => [lesson, apply(lesson, '3_ADULTS')] as const),
  );
  const appliedSlot = (slot: SlotKey) => appliedTo.get(full[slot])!;
  const appliedLessons = forEachSlotKey(slot => appliedSlot(slot).lesson);
  const blended = blendedLesson(appliedLessons, screen ? { [screen]: seatClasses } : {})!;
  // P3 gives B1, INT and ADV; a screen without an entry, or no screen, leaves the leading slot
  // alone.
  const sharing = (screen && VIEW_SHARING_CLASSES[screen]) ?? [lead];
  // The order matters: the leading lesson's result comes first, and the blended fields below
  // replace its own.
  return {
    ...apply(full[lead], context.staff_mode),
    lesson: context.staff_mode === '2_ADULTS' ? twoAdultLesson(blended) : blended,
    // What is left out of the groups goes by the class at the big screen.
    ...(block?.block_type === 'station_split' && { notes: appliedSlot(sharing[0]!).notes }),
    fallbacks: [...new Set(sharing.flatMap(slot => appliedSlot(slot).fallbacks))],
  };
}

type FullLessons = Readonly<Record<SlotKey, LessonScript>>;

/**
 * With INT alone at L02, all five slots become L02.
 */
function withoutGaps(lessons: LessonsBySlot, first: LessonScript): FullLessons {
  return forEachSlotKey(slot => lessons[slot] ?? first);
}

/**
 * Compares objects, not ids: a changed copy with the same id still counts as another lesson.
 */
function isOneLesson(lessons: FullLessons, lesson: LessonScript): boolean {
  return SLOT_KEYS.every(slot => lessons[slot] === lesson);
}

function leadSlotOf(screen: ScreenId, lessons: LessonsBySlot): SlotKey {
  return screen === 'P1' ? firstLessonTrack(lessons) : 'WHOLE';
}

/** Whose lesson each adult follows: that of the class the adult leads on this screen. */
function adultSlots(
  { screen_id }: LessonScreen,
  lead: SlotKey,
  lessons: FullLessons,
  { T1, T2, T3 }: SeatClasses = {},
): AdultSlots {
  const usual = usualAdultSlots(screen_id, lead, lessons);
  // Just the first class in an adult's list counts; an adult with an empty list or none keeps the
  // usual slot.
  return {
    A1: T1?.[0] ? lessonTrackOfTier(T1[0]) : usual.A1,
    A2: T2?.[0] ? lessonTrackOfTier(T2[0]) : usual.A2,
    A3: T3?.[0] ? lessonTrackOfTier(T3[0]) : usual.A3,
  };
}

function usualAdultSlots(id: ScreenId, lead: SlotKey, lessons: FullLessons): AdultSlots {
  if (id !== 'P3' && id !== 'P4') return { A1: lead, A2: lead, A3: lead };
  // A3 starts with the group that isn't working alone. If the first half isn't marked SELF_PACED
  // for INT, that is INT.
  const firstHalf = screenOf(lessons.INT, id)?.big_screen_ui.right.INT.first_half;
  const A3 = firstHalf === 'SELF_PACED' ? 'ADV' : 'INT';
  return id === 'P3' ? { A1: 'B1', A2: 'B2', A3 } : { A1: 'B2', A2: 'B1', A3 };
}

/** A show day's reminder belongs to one lesson; a blend and a plain day have the usual one. */
function withUsualReminder(lesson: LessonScript): LessonScript {
  const fold = screenOf(lesson, 'P7');
  // Returning the same object lets callers compare by identity.
  if (!fold || fold.big_screen_ui.reminder === TAKE_HOME_REMINDER) return lesson;
  const big_screen_ui = { ...fold.big_screen_ui, reminder: TAKE_HOME_REMINDER };
  const screens = lesson.screens.map(screen =>
    screen === fold ? { ...fold, big_screen_ui } : screen,
  );
  return { ...lesson, screens };
}
