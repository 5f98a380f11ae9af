/*
 * Draws what one class did in a reviewed session: its lesson, who came, who was away, what was
 * left out of the plan and which children need a word. The counts and children arrive ready in
 * found, while the lesson code and the plan rows are worked out here from the club's settings and
 * the loaded sessions. A line with nothing to say is left out, so a quiet class gets a short card.
 */
import { classSlotHad, slotLessonCode } from '../../rules/club/classes/class-lessons.ts';
import { type PlanRows, sessionPlanRows } from '../../rules/club/classes/plan-rows.ts';
import type { SeasonRegistry } from '../../rules/course/lesson/season-registry.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { ABSENCES_TO_ASK_AFTER } from '../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Team } from '../../rules/model/team.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Dotted } from '../../ui/Dotted.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { TeamBadge } from '../../ui/teams/TeamBadge.tsx';
import { ChildLink } from './ChildLink.tsx';
import styles from './ClassReviewCard.module.css';
import type { OpenReview } from './open-review.ts';
import type { ClassReview, MentionedChild } from './reviewed-session.ts';
import { withCommas } from './with-commas.ts';

interface ClassReviewCardProps {
  review: OpenReview;
  session: ClassSession;
  /**
   * Its team may be null, for children who are in no class. The card then has its own title and
   * neither a lesson nor plan rows.
   */
  found: ClassReview;
  isCheckedIn: boolean;
  /** Null until they are loaded, and for a session in which no block was ticked. */
  seasons: SeasonRegistry | null;
}

export function ClassReviewCard(props: ClassReviewCardProps) {
  const { review, session, found, isCheckedIn, seasons } = props;
  const { team, here, of, home, away, kids } = found;
  // With here 1 and of 2 this reads “1/2 here”. An of of 0 would make “0/0”, so it has its own
  // words, and a session without a check-in shows neither.
  const whoCame = of > 0 ? `${here}/${of} here` : 'nobody expected';
  const facts = [
    team && lessonOf(review, session, team),
    isCheckedIn ? whoCame : 'no check-in',
    home > 0 && `${home} home`,
  ];
  // Needs both the team and the loaded seasons. Until then the plan is null, notDone is empty and
  // the line stays away.
  const plan = team && seasons ? planInPart(review, session, team, seasons) : null;
  // The halves of a group round are one block, with one mark.
  const notDone = plan?.rows.filter(row => !row.done && row.half !== 2) ?? [];
  // A child whose missed count equals ABSENCES_TO_ASK_AFTER already stands out in bold with the
  // number, not only one above it.
  return (
    <Card
      class={styles.class}
      data-testid="review-class"
      data-team={team?.team_id ?? ''}
      data-track={team?.level}
      title={team ? <TeamBadge team={team} withLevel /> : 'Not in a class yet'}
    >
      <p class="muted">
        <Dotted parts={facts} />
      </p>
      {away.length > 0 && (
        <p data-testid="review-away">
          <span class={styles.label}>Away</span>{' '}
          {withCommas(
            away.map(({ student_id, missed }) =>
              missed >= ABSENCES_TO_ASK_AFTER ? (
                <b key={student_id} class={styles.missed}>
                  {review.nameOf(student_id)} ({missed} in a row)
                </b>
              ) : (
                <span key={student_id}>{review.nameOf(student_id)}</span>
              ),
            ),
          )}
        </p>
      )}
      {notDone.length > 0 && (
        <p data-testid="review-not-done">
          <span class={styles.label}>Not done</span> {notDone.map(row => row.label).join(', ')}
        </p>
      )}
      {kids.length > 0 && (
        <ul class={styles.kids}>
          {kids.map(kid => (
            <Kid key={kid.student_id} review={review} kid={kid} />
          ))}
        </ul>
      )}
    </Card>
  );
}

/**
 * Each note leads to the child's record, narrowed to notes. The note's text is also its key, so
 * the notes of one child must differ.
 */
function Kid({ review, kid }: { review: OpenReview; kid: MentionedChild }) {
  return (
    <li data-testid="review-kid">
      <Dotted
        parts={[
          <ChildLink key="child" review={review} id={kid.student_id} />,
          kid.back && 'back after time away',
          kid.rote && <b class={styles.rote}>reads real words, not made-up words</b>,
          ...kid.notes.map(note => (
            <Link key={note} href={href('/student/record', { id: kid.student_id, type: 'NOTE' })}>
              {note}
            </Link>
          )),
          ...kid.checks,
        ]}
      />
    </li>
  );
}

function lessonOf({ club, data }: OpenReview, session: ClassSession, team: Team): string {
  const { config } = club;
  const slot = classSlotHad({ config, sessions: data.value!.sessions }, team, session);
  // A slot marked none has no lesson to name, so it never reaches slotLessonCode.
  return slot.none ? 'no lesson' : slotLessonCode(config, slot, session.week_number, team.level);
}

/** Only for a class that ran its plan in part: one that ticked nothing kept no list. */
function planInPart(
  { club, data }: OpenReview,
  session: ClassSession,
  team: Team,
  seasons: SeasonRegistry,
): PlanRows | null {
  const facts = { config: club.config, sessions: data.value!.sessions };
  const plan = sessionPlanRows(facts, session, classOfTeam(team), seasons);
  // With 2 of 5 rows done the plan is returned and the card can list the other 3. With 0 done it
  // is null, so the class is not told that it left out everything.
  return plan && plan.done > 0 ? plan : null;
}
