/*
 * Returns a copy of a lesson script in which one view has changed tasks; the script passed in is
 * not modified. If no screen has the given view, the copy has the same content.
 */
import type { LessonScreen, LessonScript, ScriptAdult } from '../../course/lesson/lesson-script.ts';
import type { BlockView } from '../../course/plan/block-types/block-catalogue.ts';
import { withAdultTexts } from '../../course/run/script-adults.ts';

/** The lesson with other tasks in a view: `change` is for the adults, `ofClasses` for the children. */
export function withTasks(
  lesson: LessonScript,
  view: BlockView,
  change: (task: string, adult: ScriptAdult) => string,
  ofClasses: LessonScreen['student_actions'] = {},
  thingsOfA2: readonly string[] = [],
): LessonScript {
  return {
    ...lesson,
    screens: lesson.screens.map(screen => {
      // Other screens are passed on as the same objects, not cloned.
      if (screen.screen_id !== view) return screen;
      const { student_actions, things } = screen;
      // Order matters: the later fields override those from withAdultTexts. Extra things go behind
      // those A2 already has, and a class entry in ofClasses replaces one with the same key.
      return {
        ...withAdultTexts(screen, change),
        ...(thingsOfA2.length > 0 && {
          things: { ...things, A2: [...(things?.A2 ?? []), ...thingsOfA2] },
        }),
        student_actions: { ...student_actions, ...ofClasses },
      };
    }),
  };
}
