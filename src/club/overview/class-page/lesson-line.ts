import { lessonTitleText } from '../../../rules/club/classes/lesson-texts.ts';
import type { ClassesContext, ClassModel } from '../../../rules/club/overview/class-model.ts';
import { type GridColumn, slotOfColumn } from '../../../rules/club/overview/session-split.ts';

/** Code and title of the lesson that a class has on a club day. */
export function lessonLineAt(
  context: ClassesContext,
  { team }: ClassModel,
  column: GridColumn,
): string {
  const slot = slotOfColumn(context.lessons, team, column);
  return lessonTitleText(context.config, team.level, column.week, slot);
}
