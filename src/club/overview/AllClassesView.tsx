/*
 * Shows all classes at once: a grid of recent and coming sessions, a lane of open follow-ups for
 * each class, and a line naming the children without a class. The class models arrive already
 * worked out; only the grid's columns are derived here, from the sessions in the context. Opening
 * a class is left to the caller through `onOpen`, which goes straight to the grid. With no classes
 * the grid gives way to a hint and the follow-up card is left out, but unplaced children are still
 * named.
 */
import { asSentence } from '../../base/as-sentence.ts';
import { countText } from '../../base/figure-text.ts';
import type { ClassesContext, ClassModel } from '../../rules/club/overview/class-model.ts';
import { gridColumns } from '../../rules/club/overview/session-split.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import type { Student } from '../../rules/model/student.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { TeamBadge } from '../../ui/teams/TeamBadge.tsx';
import styles from './AllClassesView.module.css';
import { ClassGrid } from './ClassGrid.tsx';
import { classColors } from './class-looks.ts';
import { FollowUpList } from './FollowUpList.tsx';

interface AllClassesViewProps {
  context: ClassesContext;
  classes: readonly ClassModel[];
  unplaced: readonly Student[];
  /**
   * `key` is optional, so a class can be opened as a whole or at one particular place.
   */
  onOpen: (classId: string, key?: string) => void;
}

export function AllClassesView({ context, classes, unplaced, onOpen }: AllClassesViewProps) {
  // `older` is the number of sessions that the grid leaves out. The sentence about them appears
  // only when it is above 0, with the verb matched to one or several.
  const { columns, older } = gridColumns(context.data.sessions, context.today, context.cohortStart);
  // The columns also hold sessions still to come, so only those of kind DONE may be counted as
  // "last sessions".
  const doneCount = columns.filter(({ kind }) => kind === 'DONE').length;
  // Without the right to edit classes this is false, which renders as nothing, so the sentence
  // about unplaced children simply ends after the names.
  const editClasses = session.can('teams.edit') && <Link href={href('/groups')}>Edit classes</Link>;
  return (
    <div class={styles.view} data-testid="all-classes">
      <Card title="Where each class is">
        <p class={styles.sub} data-testid="class-grid-sub">
          Last {countText(doneCount, 'session')} and what is coming up.
          {older > 0 &&
            ` ${countText(older, 'earlier session')} ${older === 1 ? 'is' : 'are'} in each class’s list.`}
        </p>
        {classes.length > 0 ? (
          <ClassGrid context={context} classes={classes} columns={columns} onOpen={onOpen} />
        ) : (
          <p data-testid="no-classes">
            No classes yet. They appear at the end of a session, once children are placed.
          </p>
        )}
      </Card>
      {classes.length > 0 && (
        <Card title="Follow up" class={styles.followUp}>
          <div class={styles.lanes}>
            {classes.map(model => (
              <Lane key={model.team.team_id} model={model} />
            ))}
          </div>
        </Card>
      )}
      {unplaced.length > 0 && (
        <p class={styles.unplaced} data-testid="unplaced">
          {countText(unplaced.length, 'child is', 'children are')} not in a class yet:{' '}
          {asSentence(unplaced.map(namesAmong(unplaced)).join(', '))} {editClasses}
        </p>
      )}
    </div>
  );
}

/**
 * The count and the list both come from `follow.open`, so they agree. A class with nothing open
 * keeps its lane and shows 0, without the careful tone.
 */
function Lane({ model: { team, follow } }: { model: ClassModel }) {
  return (
    <div
      class={styles.lane}
      style={classColors(team)}
      data-testid="follow-lane"
      data-class={team.team_id}
    >
      <h3 class={styles.laneHead}>
        <TeamBadge team={team} />
        <StatusPill tone={follow.open.length > 0 ? 'careful' : undefined}>
          {follow.open.length}
        </StatusPill>
      </h3>
      <FollowUpList open={follow.open} compact />
    </div>
  );
}
