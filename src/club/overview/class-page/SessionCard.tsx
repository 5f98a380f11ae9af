/*
 * Puts together the card for one column of one class: a head with class, date, status and lesson
 * line, then the actions, then a body for a finished or a coming session. Everything is derived
 * from `context`, `model` and `column` on each render; the card keeps no state. `lessonLineAt`
 * works out the slot with the same `slotOfColumn` call as the card, so the title and the link to
 * Lessons speak of the same lesson.
 */
import { lessonChangedText, lessonsLink } from '../../../rules/club/classes/lesson-texts.ts';
import { packOfWeek } from '../../../rules/club/classes/session-lessons.ts';
import type { ClassesContext, ClassModel } from '../../../rules/club/overview/class-model.ts';
import { planRowsAt } from '../../../rules/club/overview/plan-rows-at.ts';
import type { GridColumn } from '../../../rules/club/overview/session-split.ts';
import { slotOfColumn } from '../../../rules/club/overview/session-split.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { sessionLabel } from '../../../rules/model/session-label.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { NextMark } from '../NextMark.tsx';
import styles from './ClassCards.module.css';
import { ClassPill } from './ClassPill.tsx';
import { ComingSession } from './ComingSession.tsx';
import { DoneSession } from './DoneSession.tsx';
import { lessonLineAt } from './lesson-line.ts';
import { SessionActions } from './SessionActions.tsx';
import { SessionStatus } from './SessionStatus.tsx';

interface SessionCardProps {
  club: Cohort;
  context: ClassesContext;
  model: ClassModel;
  column: GridColumn;
  /**
   * Handed on unchanged to `SessionActions`, which creates the session.
   */
  onCreated: (sessionId: string) => void;
}

/** One club day of one class: what happened, or what is planned. */
export function SessionCard({ club, context, model, column, onCreated }: SessionCardProps) {
  const { config, today } = context;
  // `session` can be missing for a day that has none yet. The label then falls back to the bare
  // date, and the link to Lessons is left out.
  const { key, kind, session, week, date, next } = column;
  const { team } = model;
  const slot = slotOfColumn(context.lessons, team, column);
  // Used twice: as the card's heading and as the lesson line of a coming session.
  const line = lessonLineAt(context, model, column);
  // A slot that was picked gives `false` here, so the notice of a changed lesson can only appear
  // where the lesson was not picked.
  const changed =
    !slot.picked && lessonChangedText(config, team.level, week, packOfWeek(config, week));
  // The props that both bodies share. The finished body also needs a real session, so a column
  // without one gets the coming body, whatever its `kind`.
  const body = { context, model, plan: planRowsAt(context, team, session) };
  return (
    <Card data-testid="class-session" data-key={key} data-kind={kind}>
      <div class={styles.head}>
        <div class="row">
          <ClassPill team={team} />
          <b data-testid="class-session-label">{sessionLabel(session ?? { session_date: date })}</b>
          {next && <NextMark />}
          <SessionStatus column={column} today={today} data-testid="class-session-status" />
        </div>
        <h2 data-testid="class-session-title">{line}</h2>
        {changed && (
          <StatusPill tone="careful" data-testid="lesson-changed">
            {changed}
          </StatusPill>
        )}
      </div>
      <SessionActions
        club={club}
        team={team}
        column={column}
        lessons={session ? lessonsLink(config, team.level, week, slot) : null}
        onCreated={onCreated}
      />
      {session && kind === 'DONE' ? (
        <DoneSession {...body} session={session} />
      ) : (
        <ComingSession {...body} session={session} lessonLine={line} />
      )}
    </Card>
  );
}
