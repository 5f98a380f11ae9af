import type { ComponentChildren } from 'preact';
import type { MoveUpPlace } from '../../../data/assessment/move-up-place.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { bandOf, levelNameOf } from '../../../rules/model/levels.ts';
import { TRACK_NAMES, type Track } from '../../../rules/model/tracks.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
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
  /** Follows the level of a first placement. */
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
  if (firstPlacement) {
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
  if (props.trackAbove) {
    return (
      <div class={styles.line}>
        <span data-testid="result-promotion">
          No. This result is below {TRACK_NAMES[props.trackAbove]}: does the class fit?
        </span>
        {session.can('teams.edit') && (
          <Link class="tap-link" href={href('/groups', { student: record.student_id })}>
            Move to class…
          </Link>
        )}
      </div>
    );
  }
  if (!result?.promotion_eligible) {
    return <span data-testid="result-promotion">Not yet. Stays in the same level.</span>;
  }
  if (isSettled) {
    return (
      <span data-testid="result-promotion">Settled: the level was set after this result.</span>
    );
  }
  return (
    <div class={styles.line} data-testid="result-promotion">
      <StatusPill tone="good">Ready to move up</StatusPill>
      <NextStep record={record} />
    </div>
  );
}

function NextStep({ record }: { record: Assessment }) {
  const place = useRecords(async () => {
    const { loadMoveUpPlace } = await import('../../../data/assessment/move-up-place.ts');
    return loadMoveUpPlace(record);
  }, [record]);
  return (
    <Loaded records={place} what="the next step">
      {found => <Step {...found} studentId={record.student_id} />}
    </Loaded>
  );
}

function Step(props: MoveUpPlace & { studentId: string }) {
  const { decided, isWatched, isChecked, reviewSessionId, studentId } = props;
  if (decided) return <span>{decided}</span>;
  if (isWatched) {
    return (
      <>
        <span>Waiting for the lead teacher to approve it in the session review.</span>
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
      <Link
        class="tap-link"
        href={href('/students', { moveup: studentId })}
        data-testid="result-check"
      >
        {isChecked ? 'Open Students' : 'Open the check'}
      </Link>
    </>
  );
}
