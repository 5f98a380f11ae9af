import type { Seat } from '../../../model/club-constants.ts';
import type { LessonId } from '../../../model/lesson-ids.ts';
import type { PlannedLesson } from '../lesson-plan.ts';
import type { ClassBlock } from './class-only-parts.ts';
import type { WhoLeads } from './plan-classes.ts';

export interface ClassTimelineRow {
  readonly key: string;
  /** Null for a class-only part. */
  readonly block_index: number | null;
  readonly class_block: ClassBlock | null;
  readonly half: 1 | 2 | null;
  /** The whole minutes of a halved group split. */
  readonly half_of: number | null;
  readonly label: string;
  readonly where: string;
  readonly what: string;
  readonly who: WhoLeads;
  /** Who leads when the plan names nobody. */
  readonly default_who: WhoLeads;
  readonly from_lesson: LessonId | null;
  /** Left out for parts without a lesson; null is no lesson on purpose. */
  readonly lesson?: PlannedLesson | null;
  /** The plan chose the lesson. */
  readonly lesson_set: boolean;
  /** The whole club does this together. */
  readonly whole: boolean;
  readonly on_screen: boolean;
  readonly enabled: boolean;
  readonly minutes: number;
  readonly start_min: number | null;
  readonly start_clock: string | null;
  readonly problems: readonly RowProblem[];
}

export type RowProblem =
  | {
      readonly kind: 'OVER';
      readonly over_min: number;
      /** The block it runs into; null at the end of the session. */
      readonly next_index: number | null;
      readonly text: string;
    }
  | ({ readonly kind: 'SCREEN' } & Overlap)
  | ({ readonly kind: 'ADULT'; readonly seat: Seat } & Overlap)
  | { readonly kind: 'LESSON'; readonly with: string; readonly text: string };

interface Overlap {
  /** Key of the other class. */
  readonly with: string;
  readonly from_min: number;
  readonly to_min: number;
  readonly text: string;
}

/** By class key, in the order of the classes. */
export type ClassTimelines = ReadonlyMap<string, readonly ClassTimelineRow[]>;
