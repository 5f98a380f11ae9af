/*
 * Renders the card that tells a teacher what today's lesson teaches and where the class stands in
 * it. The upper part lists the lessons of the levels, or else the week's record, or else says that
 * there is no pack, and adds the skills to re-teach. The lower part reads the running block:
 * `NowLine` turns it into one sentence, and `MentorsNow` adds the mentors' part for the same
 * block. It holds no state, so what it shows changes with its props alone.
 */
import {
  BOOK_CIRCLE_LOG_STEPS,
  BOOK_CIRCLE_LOG_TITLE,
  bookCircleStripOn,
  mentorRoleOf,
} from '../../rules/course/buddies/mentors.ts';
import { lessonOutline, spellingName } from '../../rules/course/calendar/course-outline.ts';
import { formatClock } from '../../rules/course/plan/classes/class-timeline.ts';
import type { PlanBlock } from '../../rules/course/plan/lesson-plan.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import type { LessonRecord } from '../../rules/lessons/records/lesson-record.ts';
import type { PhonicsTeam } from '../../rules/model/club-constants.ts';
import { lessonCode, packLetter } from '../../rules/model/lesson-codes.ts';
import { spokenSkillLabel } from '../../rules/planning/companion/call-on-steps.ts';
import type { LevelLesson } from '../../rules/planning/companion/level-lessons.ts';
import type { RunningBlock } from '../../rules/planning/companion/running-block.ts';
import { graphemeOf } from '../../rules/planning/curriculum/sound-labels.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Dotted } from '../../ui/Dotted.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { TEAM_LABELS } from './team-labels.ts';

interface ThisLessonProps {
  sessionId: string;
  team: PhonicsTeam;
  /**
   * Used when `levels` is empty; if both are given, the levels win.
   */
  record: LessonRecord | null;
  levels: readonly LevelLesson[];
  reteach: readonly string[];
  /**
   * Null reads as a session that has not started, and a block whose `label` is null as one that
   * has finished.
   */
  block: RunningBlock | null;
  /** Another device moves the class on, and nothing here tells how far. */
  isLedElsewhere: boolean;
  hasMentors: boolean;
}

export function ThisLesson(props: ThisLessonProps) {
  const { team, record, levels, reteach, block, hasMentors } = props;
  return (
    <Card title="This lesson" data-testid="this-lesson">
      <div>
        {levels.length > 0 ? (
          levels.map(lesson => <LevelLine key={lesson.level} {...lesson} />)
        ) : record ? (
          <RecordLines record={record} />
        ) : (
          <p>No lesson pack for {TEAM_LABELS[team]} this week. Calling on children still works.</p>
        )}
        {reteach.length > 0 && (
          <p>
            <b>Re-teach in the warm-up:</b> {reteach.map(spokenSkillLabel).join(', ')}
          </p>
        )}
      </div>
      <p data-testid="lesson-now">
        <NowLine {...props} />
      </p>
      {hasMentors && block?.block && <MentorsNow block={block.block} />}
    </Card>
  );
}

/** What is new for a level; a lesson without anything new has its aim instead. */
function LevelLine({ level, pack, lesson }: LevelLesson) {
  // Parts that the outline leaves out become empty lists, so the checks below need no case for
  // undefined.
  const { focus, sounds = [], patterns = [], tricky = [] } = lessonOutline(level, lesson);
  // An empty list must end as something falsy to drop out with its label. The sounds need their
  // own length check, because `graphemes` returns a dash for an empty list and that would count as
  // text.
  const news = [
    ['New sounds', sounds.length > 0 && graphemes(sounds)],
    ['New spellings', patterns.map(spellingName).join(', ')],
    ['Tricky words', tricky.join(', ')],
  ].flatMap(([label, text]) =>
    text ? (
      <span key={label}>
        {label}: <b>{text}</b>
      </span>
    ) : (
      []
    ),
  );
  // The first entry shares a line part with the lesson link. With tricky words alone, these come
  // first and `others` is empty; with no news at all, `focus` takes the place.
  const [first = focus, ...others] = news;
  const named = (
    <>
      <Link
        href={href('/curriculum', { lesson, level, season: packLetter(pack) })}
        title="Open the lesson pack"
      >
        {lessonCode(pack, level, lesson)}
      </Link>{' '}
      · {first}
    </>
  );
  return (
    <p data-testid="level-lesson">
      <Dotted parts={[named, ...others]} />
    </p>
  );
}

/**
 * New and review sounds keep their labels even when there are none and show a dash, whereas an
 * empty list of tricky words disappears with its label.
 */
function RecordLines({ record }: { record: LessonRecord }) {
  const tricky = record.phonics_steps.tricky_words;
  return (
    <>
      <p>
        {record.unit} · New sounds: <b>{graphemes(record.new_phonemes)}</b> · Review:{' '}
        <b>{graphemes(record.review_phonemes)}</b>
        {tricky.length > 0 && (
          <>
            {' '}
            · Tricky words: <b>{tricky.join(', ')}</b>
          </>
        )}
      </p>
      <p>Song: {record.song.title}</p>
    </>
  );
}

/**
 * The order of the checks matters: `SessionLesson` passes no block while another device leads, so
 * testing the block first would claim that the session has not started.
 */
function NowLine({ sessionId, block, isLedElsewhere }: ThisLessonProps) {
  if (isLedElsewhere) return <>Another device runs the session: choose the step yourself.</>;
  if (!block) {
    return (
      <>
        The session has not started.{' '}
        <Link href={href('/class', { session: sessionId })}>Run the session</Link>
      </>
    );
  }
  if (block.label === null) return <>The session has finished.</>;
  // A session that an adult moves on by hand has no time left to tell.
  const left = block.remaining_sec > 0 ? [`${formatClock(block.remaining_sec)} left`] : [];
  // A paused block with no time left gives "(paused)", one with time left gives both notes with a
  // comma, and a running one without time gives no brackets at all.
  const notes = [...left, ...(block.status === 'PAUSED' ? ['paused'] : [])].join(', ');
  return (
    <>
      <b>Now:</b> {block.label} {notes && <span class="muted">({notes})</span>}
    </>
  );
}

/**
 * Shown while the club has active mentors and the running block carries a plan block.
 */
function MentorsNow({ block }: { block: PlanBlock }) {
  return (
    <div data-testid="lesson-mentors">
      <p>
        <b>Mentors:</b> {mentorRoleOf(block).text}
      </p>
      {bookCircleStripOn(block) && (
        <section aria-label={BOOK_CIRCLE_LOG_TITLE} data-testid="book-circle-strip">
          <b>{BOOK_CIRCLE_LOG_TITLE}</b>
          <ul>
            {BOOK_CIRCLE_LOG_STEPS.map(step => (
              <li key={step}>{step}</li>
            ))}
          </ul>
        </section>
      )}
    </div>
  );
}

function graphemes(sounds: readonly string[]): string {
  // Both sounds of "th" are spelled alike.
  const spellings = new Set(sounds.map(id => graphemeOf(id, PHONEMES)));
  // A set keeps the order of first appearance, so the spellings follow the order of the lesson.
  return [...spellings].join(', ') || '—';
}
