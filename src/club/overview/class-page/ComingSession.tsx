/*
 * Shows what lies ahead for a class: the plan in one part, the expected children and open
 * follow-ups in others. The plan part depends on session and plan: it says that the session is not
 * created, or not planned, or lists the numbered blocks. Children and follow-ups come from the
 * model and not from the session, so they appear in each of these cases.
 */
import { childrenText } from '../../../base/figure-text.ts';
import { sameLevelClasses, sharedWithText } from '../../../rules/club/classes/lesson-texts.ts';
import {
  type PlanRow,
  type PlanRows,
  presetLabelOf,
  WHERE_LABELS,
} from '../../../rules/club/classes/plan-rows.ts';
import { expectedList } from '../../../rules/club/overview/class-attendance.ts';
import type { ClassesContext, ClassModel } from '../../../rules/club/overview/class-model.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import { FollowUpList } from '../FollowUpList.tsx';
import shared from '../shared.module.css';
import { ChildChip } from './ChildChip.tsx';
import styles from './ClassCards.module.css';
import { Part } from './Part.tsx';
import { whoLeads } from './who-leads.ts';

interface ComingSessionProps {
  context: ClassesContext;
  model: ClassModel;
  /** Null while nobody has created it. */
  session: ClassSession | null;
  /**
   * Null together with a session brings up the "Not planned yet" text; without a session the other
   * notice covers it.
   */
  plan: PlanRows | null;
  /**
   * Placed in the middle of two sentences, so it has to read as a phrase without a full stop.
   */
  lessonLine: string;
}

export function ComingSession({ context, model, session, plan, lessonLine }: ComingSessionProps) {
  // Only the open items of follow are passed on, so the list has no fold of done ones.
  const { team, roster, follow } = model;
  // The paragraph is left out when this text is empty or missing.
  const sharing = sharedWithText(sameLevelClasses(team, context.data.teams));
  // Rows of 10, 25 and 15 minutes give "50 min", and a plan without rows gives "0 min", because
  // the sum starts at 0. Without a plan the figure is null.
  const minutes = plan && `${plan.rows.reduce((sum, row) => sum + row.minutes, 0)} min`;
  return (
    <div class={styles.columns}>
      <Part title={`Plan for ${team.name}`} figure={minutes} data-testid="session-plan">
        {sharing && (
          <p class={shared.note} data-testid="plan-shared">
            {sharing}
          </p>
        )}
        {!session && (
          <p>
            This session has not been created yet. Next lesson for {team.name}: {lessonLine}.
          </p>
        )}
        {session && !plan && (
          <p data-testid="plan-not-planned">
            Not planned yet. It will follow {lessonLine} and the {presetLabelOf(session)} preset
            unless you change it.
          </p>
        )}
        {plan && (
          <ol class={shared.lines}>
            {plan.rows.map((row, i) => (
              <Block key={row.key} row={row} number={i + 1} />
            ))}
          </ol>
        )}
      </Part>
      <div class={styles.column}>
        <Part title="Expected" figure={childrenText(roster.length)} data-testid="session-expected">
          <ul class={styles.list}>
            {expectedList(roster).map(({ student, note }) => (
              <li key={student.student_id}>
                <ChildChip child={student} among={roster} note={note} />
              </li>
            ))}
          </ul>
        </Part>
        <Part title="Bring to this session" data-testid="session-bring">
          <FollowUpList open={follow.open} compact />
        </Part>
      </div>
    </div>
  );
}

/**
 * The number is the row's place in the plan counted from 1, so it follows the order of the rows.
 */
function Block({ row, number }: { row: PlanRow; number: number }) {
  // An empty what or comment leaves no paragraph behind; place, lead and minutes are shown for
  // each block.
  const { label, what, where, minutes, comment } = row;
  return (
    <li class={styles.block} data-testid="plan-block">
      <span>{number}</span>{' '}
      <div>
        <p class={styles.blockHead}>
          <b>{label}</b>{' '}
          <small class={shared.note}>
            <span>{WHERE_LABELS[where]}</span> · {whoLeads(row)} · {minutes} min
          </small>
        </p>
        {what && <p class={shared.note}>{what}</p>}
        {comment && <p class={styles.comment}>{comment}</p>}
      </div>
    </li>
  );
}
