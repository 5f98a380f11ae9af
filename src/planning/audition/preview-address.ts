import type { ThemePackId } from '../../rules/model/club-constants.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import type { PageLevel } from '../../rules/planning/curriculum/page-levels.ts';
import { href } from '../../shell/routing/router.ts';

export interface PreviewedLesson {
  pack: ThemePackId;
  lesson: LessonId;
  level: PageLevel | 'MENTOR';
  /** The view to start on, such as `P6`; else the one where the level is at the big screen. */
  view?: string;
  /** The class game, where it is not the lesson's own. */
  game?: string | undefined;
}

/** This application once more, showing the lesson as the projector would. */
export function previewAddress({ pack, lesson, level, view, game }: PreviewedLesson): string {
  const start = view ?? (level === 'B2' ? 'P4' : level === 'SHARED' ? 'P1' : 'P3');
  const route = href('/screen/club-preview', { pack, lesson, start, level, game });
  return location.pathname + location.search + route;
}
