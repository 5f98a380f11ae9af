/*
 * Shows what was recorded in the chosen session: totals, adults, a card for each class, reading
 * errors and links to notes, or a prompt to check in when the review found nothing recorded. Most
 * of it comes ready from review.review. The lesson registry and the class scores are read
 * separately, and each shows its own failure, so the rest of the page doesn't depend on them.
 * Class scores appear in both cases, since a session can have scores and still count as not
 * recorded.
 */
import type { ComponentChildren } from 'preact';
import { countText } from '../../base/figure-text.ts';
import { READING_TAGS } from '../../content/assessment/reading-tags.ts';
import { loadScoresOfDay } from '../../data/club/review-records.ts';
import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { soundOfSkill } from '../../rules/assessment/sounds/sound-evidence.ts';
import { namedAdultsText, seatAdults } from '../../rules/club/sessions/session-strip.ts';
import { byChildName } from '../../rules/model/child-names.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import type { RecordKind } from '../../rules/records/timeline/record-entry.ts';
import { PartOfRecords } from '../../shell/phones/PartOfRecords.tsx';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Dotted } from '../../ui/Dotted.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { WriteNotesLink } from '../sessions/WriteNotesLink.tsx';
import { ClassReviewCard } from './ClassReviewCard.tsx';
import type { OpenReview } from './open-review.ts';
import styles from './ReviewedSession.module.css';
import type { SessionReview } from './reviewed-session.ts';
import { withCommas } from './with-commas.ts';

/** What happened in the chosen session: class by class, then the reading errors. */
export function ReviewedSession({ review }: { review: OpenReview }) {
  // Render this only once the records are read and a session is chosen: until then both values are
  // empty and the lines below would throw.
  const session = review.chosen.value!;
  const found = review.review.value!;
  const totals = totalsOf(found);
  // As the session itself names them: a profile of today may have had another seat then, or none.
  const adults = namedAdultsText(seatAdults(session, [], '3_ADULTS'));
  // A session without blocks_done counts as having no ticks, and the lesson registry is then not
  // loaded for it.
  const hasTicks = Object.keys(session.blocks_done ?? {}).length > 0;
  // The class cards get null until the registry is there, and also when it isn't needed, so they
  // have to manage without it.
  const seasons = useRecords(async () => (hasTicks ? loadSeasons() : null), [hasTicks]);
  // Tied to the id and not to the session object, because saving a move-up decision can put a new
  // object for the same session into the records.
  const scores = useRecords(() => loadScoresOfDay(session), [session.class_session_id]);
  return (
    <div class={styles.session}>
      <PartOfRecords />
      <header>
        <h2>{sessionLabel(session)}</h2>
        {totals.length > 0 && (
          <p class="muted" data-testid="review-totals">
            <Dotted parts={totals} />
          </p>
        )}
        {found.recorded && adults && (
          <p class="muted" data-testid="review-adults">
            Adults: {adults}
          </p>
        )}
      </header>
      {found.recorded ? (
        <>
          <div class={styles.classes}>
            {found.classes.map(ofClass => (
              <ClassReviewCard
                key={ofClass.team?.team_id ?? ''}
                review={review}
                session={session}
                found={ofClass}
                isCheckedIn={found.checked_in}
                seasons={seasons.value ?? null}
              />
            ))}
          </div>
          {seasons.failure && (
            <Loaded records={seasons} what="the lessons">
              {() => null}
            </Loaded>
          )}
          {found.errors.top.length > 0 && <ReadingErrors review={review} errors={found.errors} />}
          {found.noted.length > 0 && (
            <p class="muted" data-testid="review-notes">
              Class notes: {withCommas(recordLinks(review, found.noted, 'NOTE'))}
            </p>
          )}
          <WriteNotesLink session={session} from="review" />
        </>
      ) : (
        <Card data-testid="review-empty">
          <p class="row">
            {scores.value?.length ? 'Only class scores were' : 'Nothing was'} recorded for this
            session.{' '}
            <LinkButton href={href('/checkin', { id: session.class_session_id })}>
              Check in
            </LinkButton>
          </p>
        </Card>
      )}
      {scores.failure && (
        <Loaded records={scores} what="the class scores">
          {() => null}
        </Loaded>
      )}
      <ClassScores review={review} scores={scores.value ?? []} />
    </div>
  );
}

/** Where the scores given in class are seen: the table of sounds has no place for blending or reading. */
function ClassScores({ review, scores }: { review: OpenReview; scores: readonly QuizAttempt[] }) {
  // Scores that belong to a sound are left out of the links by child; a single link to the sounds
  // page stands for all of them.
  const others = scores.filter(score => !soundOfSkill(score.skill_id));
  // A set, so a child with several scores gets one link. Two scores without a sound for one child
  // and one score with a sound give two links: the sounds page, then the child.
  const ids = new Set(others.map(score => score.student_id));
  // Links are built from the students in the records, so a score whose child is no longer among
  // them adds none.
  const students = review.data.value?.students ?? [];
  const links = recordLinks(
    review,
    students.filter(child => ids.has(child.student_id)),
    'SCORE',
  );
  // Fewer scores left than came in means that at least one belongs to a sound. Its link goes
  // first, ahead of the names.
  if (others.length < scores.length) {
    links.unshift(
      <Link key="sounds" href={href('/sounds')}>
        Students › Sounds
      </Link>,
    );
  }
  if (links.length === 0) return null;
  return (
    <p class="muted" data-testid="review-scores">
      Class scores: {withCommas(links)}
    </p>
  );
}

function recordLinks(review: OpenReview, students: readonly Student[], type: RecordKind) {
  // Sorting works in place, so it is done on a copy: the caller may pass a list that belongs to
  // the review.
  return [...students].sort(byChildName).map(({ student_id: id }) => (
    <Link key={id} href={href('/student/record', { id, type })}>
      {review.nameOf(id)}
    </Link>
  ));
}

/** Large, and needed only to name the blocks that a class left out. */
async function loadSeasons() {
  // Imported on demand, so the registry stays out of what the page loads at first. Once it has
  // loaded, later calls get the same module.
  return (await import('../../content/seasons/registry.ts')).seasonRegistry;
}

/**
 * Each entry is either a text or something falsy that the filter drops, so an empty result means
 * the header has no totals line.
 */
function totalsOf(review: SessionReview): ComponentChildren[] {
  const { recorded, checked_in, totals } = review;
  const { here, of, home, checks, notes } = totals;
  // With a check-in, 9 here of 12 gives “9 of 12 here”, and nothing if nobody was expected.
  // Without one, “No check-in” is said only when something else was recorded; for an empty session
  // the card below says enough.
  return [
    checked_in ? of > 0 && `${here} of ${of} here` : recorded && 'No check-in',
    home > 0 && `${home} practised at home`,
    checks > 0 && countText(checks, 'check'),
    notes > 0 && `${countText(notes, 'note')} to follow up`,
  ].filter(Boolean);
}

/**
 * Built once when the module loads. A tag without an entry gives undefined, which renders as
 * nothing, so the row still shows the tag and its count.
 */
const ERROR_LABELS: ReadonlyMap<string, string> = new Map(
  READING_TAGS.decoding_errors.map(({ code, label }) => [code, label]),
);

interface ReadingErrorsProps {
  review: OpenReview;
  errors: SessionReview['errors'];
}

/**
 * The caller renders this only when there is at least one top error. A child missing from the
 * records is still counted and is listed as “A child”.
 */
function ReadingErrors({ review, errors: { assessed, top } }: ReadingErrorsProps) {
  return (
    <Card
      data-testid="review-errors"
      title={
        <>
          Reading errors <small class={styles.note}>in the {assessed} assessed this session</small>
        </>
      }
    >
      <ul class={styles.errors}>
        {top.map(({ tag, count, student_ids }) => (
          <li key={tag} data-testid="top-error">
            <b>{tag}</b> × {count} {ERROR_LABELS.get(tag)}{' '}
            <span class="muted">· {student_ids.map(id => review.nameOf(id)).join(', ')}</span>
          </li>
        ))}
      </ul>
    </Card>
  );
}
