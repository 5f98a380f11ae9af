/*
 * Shows which children could practise which sounds together, and links each group to a card for
 * printing. CatchUpPanel first rules out the cases where no plan can be made, then GroupList works
 * the plan out from the matrix, the children, the lessons and the week, and Group draws one entry.
 * Nothing is stored: the groups are computed again from the latest results, and the print link
 * carries a whole group in its query.
 */
import { useMemo } from 'preact/hooks';
import { childrenText } from '../../../base/figure-text.ts';
import type { CatchUpWeek } from '../../../data/assessment/catch-up-week.ts';
import { catchUpPlan, type PlannedGroup } from '../../../rules/assessment/sounds/catch-up-plan.ts';
import type { SoundMatrix } from '../../../rules/assessment/sounds/sound-matrix.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import styles from './CatchUpPanel.module.css';

/**
 * CatchUpWeek brings in `lessons`, `seat` and `sessionsFailure`; the rest is declared here.
 */
interface Props extends CatchUpWeek {
  week: number;
  /** Of all the club's children: the page's filters change no group. */
  matrix: SoundMatrix;
  /**
   * Goes into the plan beside the matrix, so it has to be the unfiltered list as well.
   */
  everyone: readonly Student[];
}

/**
 * The order of the checks matters. Without evidence the card says so, even if the sessions could
 * not be read either. With evidence but unread sessions it shows the failure, and GroupList is not
 * mounted, so no plan is made from lessons that are not known.
 */
export function CatchUpPanel(props: Props) {
  const { matrix, sessionsFailure } = props;
  return (
    <Card title="Catch-up groups" data-testid="catch-up">
      {!matrix.hasEvidence ? (
        <p class="muted" data-testid="catch-up-none">
          No groups yet: groups come from Needs work sounds.
        </p>
      ) : sessionsFailure ? (
        <Alert tone="alert" data-testid="catch-up-unread">
          Could not read the sessions, so it is not known which sounds were taught:{' '}
          {sessionsFailure}
        </Alert>
      ) : (
        <GroupList {...props} />
      )}
    </Card>
  );
}

function GroupList(props: Props) {
  const { week, matrix, everyone, lessons, seat } = props;
  // Worked out again when one of the four inputs is a new value or a new object, so callers should
  // keep the same matrix and arrays between renders. `seat` is left out because it affects just
  // the drawing. `ungrouped` is a count and can be above 0 with or without groups.
  const { groups, ungrouped } = useMemo(
    () => catchUpPlan(matrix, everyone, lessons, week),
    [matrix, everyone, lessons, week],
  );
  return (
    <>
      <p class="muted">
        15 minutes, one leader, one game, from each child’s latest results. Not saved: tick who came
        on the printed card.{' '}
        <Link href={href('/guide/teaching', { section: 'catch-up' })}>How to run it</Link>
      </p>
      {groups.length === 0 ? (
        <p data-testid="catch-up-empty">
          No group this time: no three children share a sound that needs work.
        </p>
      ) : (
        <ul class={styles.groups}>
          {groups.map(group => (
            <Group key={group.key} group={group} week={week} seat={seat} />
          ))}
        </ul>
      )}
      {ungrouped > 0 && (
        <p class="muted" data-testid="catch-up-ungrouped">
          Not in a group: {childrenText(ungrouped)} with their own weak sounds.
        </p>
      )}
    </>
  );
}

/**
 * Taking the types from Props keeps `week` and `seat` in step with what the panel receives.
 */
interface GroupProps extends Pick<Props, 'week' | 'seat'> {
  group: PlannedGroup;
}

function Group({ group, week, seat }: GroupProps) {
  const { sounds, children, words, mentor, game, mixed } = group;
  // The group is not saved, so the link has to hold all that the card needs. Sound "a" for
  // children 12 to 14 with child 17 as mentor gives sounds=a, kids=child-12,child-13,child-14 and
  // leader=child-17. Without a mentor, `leader` is the seat instead of a student id, as in the
  // text below.
  const card = href('/print/catch-up', {
    sounds: sounds.join(','),
    kids: children.map(child => child.student_id).join(','),
    leader: mentor?.student_id ?? seat,
    when: 'BEFORE',
    game: game.id,
    week,
  });
  return (
    <li class={styles.group} data-testid="catch-up-group" data-sounds={sounds.join(',')}>
      <h3 class={styles.sounds}>{sounds.join(' · ')}</h3>
      <div class={styles.about}>
        <ul class={styles.kids} data-testid="catch-up-kids">
          {children.map(child => (
            <li key={child.student_id} data-student={child.student_id}>
              <ChildName child={child} among={children} />
            </li>
          ))}
        </ul>
        <p>
          <span data-testid="catch-up-words">
            Words: <span class="kid-text">{words.join(', ') || '—'}</span>
          </span>
          {' · '}
          <b data-testid="catch-up-leader">
            {mentor ? <ChildName child={mentor} among={children} /> : seat}
          </b>{' '}
          leads · {game.name}
          {mixed && (
            <>
              {' · '}
              <span data-testid="catch-up-mixed">{mixed}</span>
            </>
          )}
        </p>
      </div>
      <LinkButton href={card} icon="print" data-testid="catch-up-print">
        Print group card
      </LinkButton>
    </li>
  );
}
