import type { Signal } from '@preact/signals';
import type { PlanClass } from '../../rules/course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../../rules/course/plan/classes/timeline-rows.ts';
import type { LessonPlan, PlanBlock } from '../../rules/course/plan/lesson-plan.ts';
import type { ClassSummary } from '../../rules/planning/builder/class-summaries.ts';
import type { PlanDay } from '../../rules/planning/builder/plan-day.ts';
import type { StoryList } from './books/story-list.ts';
import type { Planner } from './planner.ts';

/** The plan as one class sees it: what every part of its rows works with. */
export interface ClassView {
  readonly planner: Planner;
  readonly day: PlanDay;
  /** During a drag, the plan as it would be after it. */
  readonly plan: LessonPlan;
  readonly cls: PlanClass;
  readonly summaries: readonly ClassSummary[];
  readonly stories: StoryList;
  readonly openRow: Signal<string | null>;
  /** What the big screen shows of a plan may name none of them. */
  readonly childNames: readonly string[];
}

export interface RowProps {
  view: ClassView;
  row: ClassTimelineRow;
}

/** A row that is no class-only part. */
export interface BlockRowProps extends RowProps {
  block: PlanBlock;
}
