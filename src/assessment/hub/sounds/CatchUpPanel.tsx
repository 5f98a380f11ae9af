import { useMemo } from 'preact/hooks';
import { childrenText } from '../../../base/figure-text.ts';
import { CATCH_UP_SEAT } from '../../../rules/assessment/sounds/catch-up-groups.ts';
import { catchUpPlan, type PlannedGroup } from '../../../rules/assessment/sounds/catch-up-plan.ts';
import type { SoundMatrix } from '../../../rules/assessment/sounds/sound-matrix.ts';
import { trackLessons, trackSlots } from '../../../rules/course/calendar/lesson-sets.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { Student } from '../../../rules/model/student.ts';
import { href } from '../../../shell/routing/router.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { LinkButton } from '../../../ui/buttons/LinkButton.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import styles from './CatchUpPanel.module.css';

interface Props {
  club: Cohort;
  week: number;
  /** Of all the club's children: the page's filters change no group. */
  matrix: SoundMatrix;
  everyone: readonly Student[];
}

export function CatchUpPanel(props: Props) {
  return (
    <Card title="Catch-up groups" data-testid="catch-up">
      {props.matrix.hasEvidence ? (
        <Groups {...props} />
      ) : (
        <p class="muted" data-testid="catch-up-none">
          No groups yet: groups come from Needs work sounds.
        </p>
      )}
    </Card>
  );
}

function Groups({ club, week, matrix, everyone }: Props) {
  // The true lessons need the season's texts, which are large; until then the calendar stands in.
  const slots = useRecords(async () => {
    const { loadLevelSlots } = await import('../../../data/course/level-slots.ts');
    return loadLevelSlots(club, week);
  }, [club, week]).value;
  const { groups, ungrouped } = useMemo(
    () => catchUpPlan(matrix, everyone, trackLessons(slots ?? trackSlots(club.config, week)), week),
    [matrix, everyone, slots, club, week],
  );
  return (
    <>
      <p class="muted">
        15 minutes, one leader, one game, from each child’s latest results. Not saved: tick who came
        on the printed card. <a href={href('/guide/teaching')}>How to run it</a>
      </p>
      {groups.length === 0 ? (
        <p data-testid="catch-up-empty">
          No group this time: no three children share a sound that needs work.
        </p>
      ) : (
        <ul class={styles.groups}>
          {groups.map(group => (
            <Group key={group.key} group={group} week={week} />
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

function Group({ group, week }: { group: PlannedGroup; week: number }) {
  const { sounds, children, words, mentor, game, mixed } = group;
  const card = href('/print/catch-up', {
    sounds: sounds.join(','),
    kids: children.map(child => child.student_id).join(','),
    leader: mentor?.student_id ?? CATCH_UP_SEAT,
    when: 'BEFORE',
    game: game.id,
    week,
  });
  return (
    <li class={styles.group} data-testid="catch-up-group" data-sounds={sounds.join(',')}>
      <h3 class={styles.sounds}>{sounds.join(' · ')}</h3>
      <div class={styles.about}>
        <ul class={styles.kids} data-testid="catch-up-kids">
          {children.map(({ student_id, display_name }) => (
            <li key={student_id} data-student={student_id}>
              {display_name}
            </li>
          ))}
        </ul>
        <p>
          <span data-testid="catch-up-words">
            Words: <span class="kid-text">{words.join(', ') || '—'}</span>
          </span>
          {' · '}
          <b data-testid="catch-up-leader">{mentor?.display_name ?? CATCH_UP_SEAT}</b> leads ·{' '}
          {game.name}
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
