/*
 * Tells in one line what a result means for the child's move up. A first placement and a result
 * below the mark are answered from the props alone; only a result at the mark goes on to NextStep,
 * which loads how far the move has come. From there the line links to the session review or to the
 * word check, or just says why there is nothing to do.
 */
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { MOVE_UP_MARK_TITLES } from '../../../rules/club/move-up/move-up-marks.ts';
import { bandOf, levelNameOf } from '../../../rules/model/levels.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import styles from './MoveUpLine.module.css';

interface MoveUpLineProps {
  record: Assessment;
  /** As this page last stored it. */
  child: Student;
  childName: string;
  firstPlacement: boolean;
}

/** Whether the child moves up, and the one step that is next for it. */
export function MoveUpLine({ record, child, childName, firstPlacement }: MoveUpLineProps) {
  const result = record.computed_result;
  // Comes before the test for the mark, so a first result names the level to join even when it is
  // not eligible. Without a result or a band the sentence reads 'joins a level'.
  if (firstPlacement) {
    const band = result && bandOf(result);
    const level = band ? levelNameOf(band).full : 'a level';
    return (
      <span data-testid="result-promotion">
        First assessment: {childName} joins {level}.
      </span>
    );
  }
  // A record without a result ends here too, so NextStep is drawn only for an eligible one.
  if (!result?.promotion_eligible) {
    return <span data-testid="result-promotion">Not yet. Stays in the same level.</span>;
  }
  return (
    <div class={styles.line} data-testid="result-promotion">
      <NextStep record={record} child={child} />
    </div>
  );
}

function NextStep({ record, child }: Pick<MoveUpLineProps, 'record' | 'child'>) {
  // The loader uses only the record. The child is in the list so that the step is loaded again
  // when the page passes down a newly stored child. The module is imported inside the loader, so
  // this component does not ask for it until a result has reached the mark.
  const place = useRecords(async () => {
    const { loadMoveUpStep } = await import('../../../data/assessment/move-up-step.ts');
    return loadMoveUpStep(record);
  }, [record, child]);
  return (
    <Loaded records={place} what="the next step">
      {({ step, detail, reviewSessionId }) => {
        // The move was approved, or something came after this result.
        if (!step) return <span>{detail}</span>;
        // SENT waits for the review, with a link only if a session is known for it. RUN_CHECK has
        // its own fixed sentence, and any other step shows `detail`; both of these link to the
        // check, for child-1 at '#/students?moveup=child-1'.
        return (
          <>
            <StatusPill tone="good">{MOVE_UP_MARK_TITLES.ELIGIBLE}</StatusPill>
            {step === 'SENT' ? (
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
            ) : (
              <>
                <span>
                  {step === 'RUN_CHECK' ? 'Next: the 30-second made-up word check.' : detail}
                </span>
                <Link
                  class="tap-link"
                  href={href('/students', { moveup: record.student_id })}
                  data-testid="result-check"
                >
                  Open the check
                </Link>
              </>
            )}
          </>
        );
      }}
    </Loaded>
  );
}
