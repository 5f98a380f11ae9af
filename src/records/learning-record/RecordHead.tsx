/*
 * Draws the top of a child's learning record: name, facts, nudges and the links to further pages.
 * The name comes from the child and shows at once, while the facts, nudges and links wait for the
 * story that is read from the records. A child without any entry or earlier assessment counts as
 * new, which either highlights the placement button or asks for a teacher.
 */
import type { PatternNudge } from '../../rules/assessment/notes/nudges.ts';
import type { Student } from '../../rules/model/student.ts';
import { teamLabel } from '../../rules/model/team.ts';
import { ENROLLMENT_LABELS, nudgeText } from '../../rules/records/record-facts.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { StudentTeam } from '../../ui/teams/StudentTeam.tsx';
import type { ChildStory } from './child-story.ts';
import styles from './RecordHead.module.css';

/**
 * The buttons and the nudges share these two helpers, so both lead to the same address for a
 * child.
 */
const placementOf = (id: string) => href('/assess', { student: id });
const skillCheckOf = (id: string) => href('/student/assess', { id });

interface RecordHeadProps {
  child: Student;
  /** Undefined while the records are being read. */
  story: ChildStory | undefined;
}

/**
 * `story` may be undefined for a while, and each part that needs it is left out until it arrives.
 */
export function RecordHead({ child, story }: RecordHeadProps) {
  const id = child.student_id;
  // While the story is being read, its length is undefined and not 0, so nobody is called new too
  // early. The last assessment date covers a device that holds only part of the records: no
  // entries but a date from 17 January still means that the child is not new.
  const isNew = story?.entries.length === 0 && !child.last_assessed_at;
  return (
    <div class={styles.top}>
      <header class={styles.head} data-testid="record-head">
        <h1>{child.display_name}: learning record</h1>
        {story && <Facts code={child.learner_code} story={story} />}
        {story?.nudges.map(nudge => (
          <Nudge key={nudge.kind} childId={id} nudge={nudge} />
        ))}
        {isNew && !session.can('assessment.run') && (
          <Alert data-testid="record-first-step">Ask a teacher to start with a placement.</Alert>
        )}
      </header>
      {story && (
        <div class="row no-print">
          <LinkButton
            variant={isNew ? 'sun' : 'plain'}
            href={placementOf(id)}
            data-testid="record-run-type1"
          >
            Run placement
          </LinkButton>
          <LinkButton href={skillCheckOf(id)} data-testid="record-run-type2">
            Run skill check
          </LinkButton>
          <LinkButton href={href('/student/records', { id })}>Records for the family</LinkButton>
        </div>
      )}
    </div>
  );
}

interface FactsProps {
  code: string;
  story: ChildStory;
}

/**
 * A child without a tier is marked NONE in data-tier and gets no data-track at all. An entry
 * cohort that is missing or empty shows as a dash, and any status other than ACTIVE gets the
 * careful tone.
 */
function Facts({ code, story }: FactsProps) {
  const { facts, classInfo, homeLine } = story;
  return (
    <>
      <div class="row">
        <span class="muted">{code}</span>
        <span
          class={styles.tier}
          title={classInfo.team ? teamLabel(classInfo.team).title : undefined}
          data-testid="record-tier"
          data-tier={facts.tier ?? 'NONE'}
          data-track={facts.tier ?? undefined}
        >
          <StudentTeam {...classInfo} withLevel />
        </span>
        <StatusPill
          tone={facts.status === 'ACTIVE' ? 'good' : 'careful'}
          data-testid="record-status"
        >
          {ENROLLMENT_LABELS[facts.status]}
        </StatusPill>
        <span class="muted" data-testid="record-entry-cohort">
          Entry cohort: {facts.entry_cohort || '—'}
        </span>
        {facts.ambassador && (
          <StatusPill tone="info" data-testid="record-ambassador">
            Reading Ambassador
          </StatusPill>
        )}
      </div>
      <div>
        <p data-testid="record-sessions">
          Total sessions: <b>{facts.sessions_attended}</b>
        </p>
        <p data-testid="record-home">Home practice: {homeLine}</p>
      </div>
    </>
  );
}

/**
 * Only TYPE2 leads to the skill check. Each other kind falls through to the placement, and so
 * would a kind added later.
 */
function Nudge({ childId, nudge }: { childId: string; nudge: PatternNudge }) {
  const target = nudge.kind === 'TYPE2' ? skillCheckOf(childId) : placementOf(childId);
  return (
    <p class={styles.nudge} data-testid="record-nudge" data-kind={nudge.kind}>
      <b>Pattern nudge:</b> <Link href={target}>{nudgeText(nudge)}</Link>
    </p>
  );
}
