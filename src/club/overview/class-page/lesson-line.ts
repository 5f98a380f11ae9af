import { lessonTitleText } from '../../../rules/club/classes/lesson-texts.ts';
import type { ClassesContext } from '../../../rules/club/overview/class-model.ts';
import { type GridColumn, slotOfColumn } from '../../../rules/club/overview/session-split.ts';
import { type Team, teamInSession } from '../../../rules/model/team.ts';

/** Code and title of the lesson that a class has on a club day. */
export function lessonLineAt(context: ClassesContext, cls: Team, column: GridColumn): string {
  const team = teamInSession(cls, column.session);
  const slot = slotOfColumn(context.lessons, team, column);
  return lessonTitleText(context.config, team.level, column.week, slot);
}
