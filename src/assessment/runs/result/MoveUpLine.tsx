import type { ComponentChildren } from 'preact';
import type { MoveUpPlace } from '../../../data/assessment/move-up-place.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import {
  CHECK_FOUND_NO_GAP,
  WAITS_FOR_LEAD,
} from '../../../rules/club/move-up/move-up-advice-card.ts';
import { MOVE_UP_MARK_TITLES } from '../../../rules/club/move-up/move-up-marks.ts';
import { bandOf, bandOfLevel, levelNameOf } from '../../../rules/model/levels.ts';
import { TRACK_NAMES, type Track } from '../../../rules/model/tracks.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { type PageRecords, useRecords } from '../../../shell/use-records.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { useAction } from '../../../ui/use-action.ts';
import styles from './MoveUpLine.module.css';

interface MoveUpLineProps {
  record: Assessment;
  childName: string;
  firstPlacement: boolean;
  isPlacedElsewhere?: boolean;
  /** The child's level was set after this result. */
  isSettled: boolean;
  /** The child was assessed again since. */
  isOutdated: boolean;
  /** The child's track, where the result is below it. */
  trackAbove?: Track | null;
  /** The child's track, where its results have been above it from the first. */
  trackBelow?: Track | null;
  /** Gives the child the level of the result; missing for an adult who may not. */
  onTakeLevel?: (() => Promise<void>) | false;
  /** Follows a level that came after this result. */
  classPlace?: ComponentChildren;
}

/** Whether the child moves up, and the one step that is next for it. */
export function MoveUpLine(props: MoveUpLineProps) {
  const { record, childName, firstPlacement, isSettled, isOutdated, classPlace } = props;
  const result = record.computed_result;
  if (props.isPlacedElsewhere) {
    return (
      <span data-testid="result-promotion">
        {childName} was placed on another device, too. Check that the class fits.
      </span>
    );
  }
  // The child may have moved up since, for a result that was taken out.
  const isInDoubt = Boolean(props.trackAbove) && !isOutdated;
  if (firstPlacement && !isInDoubt) {
    const band = result && bandOf(result);
    const level = band ? levelNameOf(band).full : 'a level';
    return (
      <div class={styles.line}>
        <span data-testid="result-promotion">
          First assessment: {childName} joins {level}.
        </span>
        {classPlace}
      </div>
    );
  }
  if (isOutdated) return <span data-testid="result-promotion">A later result counts now.</span>;
  if (result && props.trackAbove) {
    return (
      <div class={styles.line}>
        <span data-testid="result-promotion">
          No. This result is below {TRACK_NAMES[props.trackAbove]}: does the class fit?
        </span>
        <BelowClass record={record} />
        {props.onTakeLevel && <StayHint track={props.trackAbove} />}
      </div>
    );
  }
  if (result && props.trackBelow) {
    return (
      <div class={styles.line} data-testid="result-promotion">
        <AboveClass
          record={record}
          track={props.trackBelow}
          level={bandOfLevel(result.assigned_level)}
          onTakeLevel={props.onTakeLevel}
        />
      </div>
    );
  }
  if (isSettled) {
    return (
      <div class={styles.line}>
        <span data-testid="result-promotion">Settled: the level was set after this result.</span>
        {classPlace}
      </div>
    );
  }
  if (!result?.promotion_eligible) {
    return <span data-testid="result-promotion">Not yet. Stays in the same level.</span>;
  }
  return (
    <div class={styles.line} data-testid="result-promotion">
      <ReadyToMoveUp record={record} />
    </div>
  );
}

/** The child may only have had a bad day. */
function BelowClass({ record }: Pick<MoveUpLineProps, 'record'>) {
  const place = useMoveUpPlace(record);
  const { student_id } = record;
  // Another link would take the place of the first one, under the finger.
  if (!place.value && !place.failure) return null;
  const { needsCloserLook, isPlacedAgain } = place.value ?? {};
  if (isPlacedAgain) {
    return (
      <>
        <span>{CHECK_FOUND_NO_GAP}</span>
        <Link class="tap-link" href={href('/assess', { student: student_id })}>
          Placement
        </Link>
      </>
    );
  }
  return (
    <>
      {needsCloserLook && (
        <>
          <span>A skill check comes first.</span>
          <Link class="tap-link" href={href('/student/assess', { id: student_id })}>
            Skill check
          </Link>
        </>
      )}
      <MoveToClass studentId={student_id} />
    </>
  );
}

function MoveToClass({ studentId }: { studentId: string }) {
  if (!session.can('teams.edit')) return <span>The lead teacher decides.</span>;
  return (
    <Link class="tap-link" href={href('/groups', { student: studentId })}>
      Move to class…
    </Link>
  );
}

/** Without an answer every page goes on asking. */
function StayHint({ track }: { track: Track }) {
  return <span class="muted">To stay in {TRACK_NAMES[track]}, press “Override level”.</span>;
}

interface AboveClassProps extends Pick<MoveUpLineProps, 'record' | 'onTakeLevel'> {
  track: Track;
  level: Track;
}

function AboveClass({ record, track, level, onTakeLevel }: AboveClassProps) {
  const place = useMoveUpPlace(record);
  if (place.value?.held) return <NextStep place={place} studentId={record.student_id} />;
  return (
    <>
      <span>This result is above {TRACK_NAMES[track]}: does the class fit?</span>
      {onTakeLevel ? (
        <>
          <TakeLevel level={level} onTake={onTakeLevel} />
          <StayHint track={track} />
        </>
      ) : (
        <MoveToClass studentId={record.student_id} />
      )}
    </>
  );
}

function TakeLevel({ level, onTake }: { level: Track; onTake: () => Promise<void> }) {
  const { run, isBusy, failure } = useAction();
  return (
    <>
      <Button variant="primary" size="small" busy={isBusy} onClick={() => void run(null, onTake)}>
        Move to {TRACK_NAMES[level]}
      </Button>
      {failure && <Alert tone="alert">{failure}</Alert>}
    </>
  );
}

const useMoveUpPlace = (record: Assessment) =>
  useRecords(async () => {
    const { loadMoveUpPlace } = await import('../../../data/assessment/move-up-place.ts');
    return loadMoveUpPlace(record);
  }, [record]);

function ReadyToMoveUp({ record }: { record: Assessment }) {
  return <NextStep place={useMoveUpPlace(record)} studentId={record.student_id} />;
}

interface NextStepProps {
  place: PageRecords<MoveUpPlace>;
  studentId: string;
}

function NextStep({ place, studentId }: NextStepProps) {
  const isKnown = place.value !== undefined || place.failure !== null;
  const mark = place.value?.held ? 'WATCH' : 'ELIGIBLE';
  return (
    <>
      {isKnown && (
        <StatusPill tone={mark === 'WATCH' ? 'careful' : 'good'}>
          {MOVE_UP_MARK_TITLES[mark]}
        </StatusPill>
      )}
      <Loaded records={place} what="the next step">
        {found => <Step {...found} studentId={studentId} />}
      </Loaded>
    </>
  );
}

function Step(props: MoveUpPlace & { studentId: string }) {
  const { decided, held, isWatched, isChecked, reviewSessionId, studentId } = props;
  if (decided) return <span>{decided}</span>;
  const checkHref = href('/students', { moveup: studentId });
  if (held) {
    return (
      <>
        <span>{held}</span>
        <Link class="tap-link" href={checkHref}>
          Open the check
        </Link>
      </>
    );
  }
  // A child who was sent for an earlier result may need another check.
  if (isWatched && isChecked) {
    return (
      <>
        <span>{WAITS_FOR_LEAD}</span>
        {reviewSessionId && (
          <Link
            alone
            class="tap-link"
            href={href('/huddle', { session: reviewSessionId })}
            data-testid="result-review"
          >
            Open session review
          </Link>
        )}
      </>
    );
  }
  return (
    <>
      <span>
        {isChecked
          ? 'Next: send the child to the lead teacher.'
          : 'Next: the 30-second made-up word check.'}
      </span>
      <Link class="tap-link" href={checkHref} data-testid="result-check">
        {isChecked ? 'Open Students' : 'Open the check'}
      </Link>
    </>
  );
}
