import type { ComponentChildren } from 'preact';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { ChildLink } from './ChildLink.tsx';
import { MoveUps } from './MoveUps.tsx';
import type { OpenReview } from './open-review.ts';
import styles from './StillToDoCard.module.css';
import { withCommas } from './with-commas.ts';

/** Whatever waits for an adult, from this week and from before. */
export function StillToDoCard({ review }: { review: OpenReview }) {
  // Undefined until the records are read and there are both a current and a chosen session, so the
  // caller must wait for it before rendering this card.
  const toDo = review.toDo.value!;
  // A plan is opened by its own assessment id and a check by the target it brings along. Children
  // not assessed yet are plain names with one shared link, since the assessment page is the next
  // step for all of them.
  const { count, plans, checks, notAssessed, withoutLevel } = toDo;
  // Decided moves keep the card open at a count of 0. Otherwise deciding the last open move would
  // take away its row, and with it the announcement of what was decided. The title then shows no
  // number.
  if (count === 0 && toDo.decidedMoves.length === 0) return null;
  return (
    <Card
      data-testid="review-open"
      title={
        <>
          Still to do{count > 0 && ` (${count})`}{' '}
          <small class={styles.note}>not tied to the session above</small>
        </>
      }
    >
      <MoveUps review={review} toDo={toDo} />
      {plans.length > 0 && (
        <Block title="Skill check plans to review">
          <ul class={styles.list}>
            {plans.map(({ student: { student_id }, plan }) => (
              <li key={student_id} data-testid="open-plan">
                <ChildLink review={review} id={student_id} /> ·{' '}
                {plan.primary_focus_skill.replaceAll('_', ' ')} ·{' '}
                <Link
                  href={href('/student/assess', {
                    id: student_id,
                    diag: plan.source_assessment_id,
                  })}
                >
                  Open plan
                </Link>
              </li>
            ))}
          </ul>
        </Block>
      )}
      {checks.length > 0 && (
        <Block title="Checks asked for in class">
          <ul class={styles.list}>
            {checks.map(({ observation_id, student_id, kind, target }) => (
              <li key={observation_id} data-testid="open-check">
                <ChildLink review={review} id={student_id} /> · {kind} ·{' '}
                <Link href={href(target.path, target.query)}>Start</Link>
              </li>
            ))}
          </ul>
        </Block>
      )}
      {notAssessed.length > 0 && (
        <Block title="Not assessed yet in week 1">
          <p>
            {withCommas(
              notAssessed.map(({ student_id }) => (
                <span key={student_id} data-testid="missing-child">
                  {review.nameOf(student_id)}
                </span>
              )),
            )}{' '}
            · <Link href={href('/assessment')}>To assess</Link>
          </p>
        </Block>
      )}
      {withoutLevel.length > 0 && (
        <Block title="Assessed but no level: check the result">
          <p class={styles.links}>
            {withCommas(
              withoutLevel.map(id => (
                <ChildLink key={id} review={review} id={id} data-testid="parity-missing" />
              )),
            )}
          </p>
        </Block>
      )}
    </Card>
  );
}

/**
 * Puts a heading over its content without checking that there is any: the callers test their lists
 * first, so no heading stands alone.
 */
function Block({ title, children }: Record<'title' | 'children', ComponentChildren>) {
  return (
    <section class={styles.block}>
      <h3 class={styles.title}>{title}</h3>
      {children}
    </section>
  );
}
