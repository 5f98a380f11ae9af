import { lessonTitleText, NO_LESSON_TEXT } from '../../../rules/club/classes/lesson-texts.ts';
import {
  type ClassesContext,
  type ClassModel,
  isOwnLesson,
} from '../../../rules/club/overview/class-model.ts';
import { type GridColumn, slotOfColumn } from '../../../rules/club/overview/session-split.ts';
import { teamInSession } from '../../../rules/model/team.ts';

/** Code and title of the lesson that a class has on a club day. */
export function lessonLineAt(
  context: ClassesContext,
  model: ClassModel,
  column: GridColumn,
): string {
  if (!isOwnLesson(context, model, column)) return NO_LESSON_TEXT;
  const team = teamInSession(model.team, column.session);
  const slot = slotOfColumn(context.lessons, team, column);
  return lessonTitleText(context.config, team.level, column.week, slot);
}
