import { phonemeCardLabel } from '../../course/board/sound-cards.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { ClassTimelines } from '../../course/plan/classes/timeline-rows.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { type LessonRef, planLessonsOfClass } from '../../course/plan/lessons/block-lessons.ts';
import { isBaselinePlan } from '../../course/plan/session-presets.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import type { Student } from '../../model/student.ts';
import { tierOf } from '../../model/tiers.ts';
import { problemCount } from '../schedule-builder.ts';
import { trackShortLabel } from '../track-short-label.ts';
import { lessonCodeOf } from './lesson-choices.ts';
import type { PlanDay } from './plan-day.ts';

/** What a class's card in the class bar says. */
export interface ClassSummary {
  readonly cls: PlanClass;
  readonly kids: number;
  readonly problems: number;
  readonly lessons: readonly LessonRef[];
  /** The new sounds of its lessons; empty for the classes that are past them. */
  readonly sounds: string;
}

/** The choice that stands for all classes side by side. */
export const ALL_CLASSES = 'ALL';

/**
 * The class that a remembered key or level names; null for all classes. Until somebody has picked one,
 * it is the first that has children.
 */
export function selectedClass(
  summaries: readonly Pick<ClassSummary, 'cls' | 'kids'>[],
  choice: string | null,
): PlanClass | null {
  if (choice === ALL_CLASSES) return null;
  const selected =
    summaries.find(({ cls }) => cls.key === choice) ??
    summaries.find(({ cls }) => cls.level === choice) ??
    summaries.find(({ kids }) => kids > 0) ??
    summaries[0];
  return selected?.cls ?? null;
}

export function shortClassName({ name, level }: PlanClass): string {
  return name ?? trackShortLabel(level);
}

export function classSummaries(
  day: PlanDay,
  plan: LessonPlan,
  timelines: ClassTimelines,
  children: readonly Student[],
): ClassSummary[] {
  const active = children.filter(child => child.active);
  const classKeys = new Set(day.classes.map(cls => cls.key));
  const classKeyOf = (child: Student) =>
    child.team_id && classKeys.has(child.team_id) ? child.team_id : tierOf(child);
  return day.classes.map(cls => {
    const rows = timelines.get(cls.key) ?? [];
    const lessons = day.session ? planLessonsOfClass(plan, cls.key, cls.level).lessons : [];
    return {
      cls,
      kids: active.filter(child => classKeyOf(child) === cls.key).length,
      problems: problemCount(rows),
      lessons,
      sounds: soundsText(cls, lessons),
    };
  });
}

/** The line under the class head: which lessons the class takes, or why it has none. */
export function lessonLine(
  day: PlanDay,
  plan: LessonPlan,
  summary: ClassSummary | null,
): string | null {
  const { pack, lessonOf } = day.options;
  const level = summary?.cls.level ?? 'B1';
  const themeOf = (ref: LessonRef) => lessonOf(ref.pack, ref.lesson)?.theme.en ?? '';
  if (!day.session) {
    const { lesson } = plan;
    return lesson
      ? `Lesson ${lessonCode(pack, level, lesson)} · ${themeOf({ pack, lesson })}: no session teaches it yet, so this plan is not saved. Keep it with Plan file, or add the session first.`
      : 'Template: not tied to a session. Save it in Plan file; pick it under Preset on the day.';
  }
  if (!summary) return 'Each class picks the lessons of its own level: pick a class above.';
  const textOf = (ref: LessonRef) => `${lessonCodeOf(ref, level)} ${themeOf(ref)}`;
  if (summary.lessons.length > 0) return summary.lessons.map(textOf).join(' · ');
  // No row of that day has a Lesson list.
  if (isBaselinePlan(plan)) return null;
  return 'No lesson in this plan yet: pick one in a block’s Lesson list.';
}

function soundsText({ level }: PlanClass, lessons: readonly LessonRef[]): string {
  if ((level !== 'B1' && level !== 'B2') || lessons.length === 0) return '';
  const sounds = new Set(
    lessons.flatMap(({ lesson }) => lessonOutline(level, lesson).sounds ?? []),
  );
  return [...sounds].map(id => phonemeCardLabel(id, PHONEMES)).join(' · ') || 'Review';
}
