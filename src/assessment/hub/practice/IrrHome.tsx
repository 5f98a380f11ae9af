/*
 * Lists a club's past scoring practices and starts new ones. The club comes from the session, and
 * without one the page shows only an alert. With one, it loads the club's runs and puts a start
 * button above them. Starting creates a run through the data layer and then opens that run's own
 * page, which is also where each row of the list leads.
 */
import { formatDate } from '../../../base/dates.ts';
import { countText } from '../../../base/figure-text.ts';
import { listIrrRuns, startIrrRun } from '../../../data/assessment/scoring-practice-data.ts';
import { percentText } from '../../../rules/assessment/practice/agreement.ts';
import type { IrrRun } from '../../../rules/assessment/practice/scoring-practice.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href, markPlace, openRoute } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { useAction } from '../../../ui/use-action.ts';
import styles from './Practice.module.css';

/** Where a lead teacher starts a scoring practice, and finds the past ones. */
export function IrrHome() {
  const { cohort } = session;
  return (
    <div class="page page-cards">
      <div class={styles.opening}>
        <PageHeader
          underTabs
          title="Scoring practice"
          lede="Before class, check that all teachers score the same way. One person reads a practice passage from a script, each teacher scores it on their own device, then you compare. The goal is at least 90% agreement."
        />
        <p class="muted">
          Practice only: no child is recorded, and nothing goes into the children's records, classes
          or reports.
        </p>
      </div>
      {cohort ? <Practices club={cohort} /> : <Alert>Create or import a club first.</Alert>}
    </div>
  );
}

/**
 * Takes the club as a prop, so nothing in here has to deal with a missing one. Starting and
 * reading fail apart from each other: a failed start shows its alert above the list, and a failed
 * read is reported by Loaded inside the card.
 */
function Practices({ club }: { club: Cohort }) {
  const records = useRecords(() => listIrrRuns(club.cohort_id), [club.cohort_id]);
  const { run, isBusy, failure } = useAction();

  // Does nothing when nobody is signed in, because a run is created in the name of a teacher.
  async function start(): Promise<void> {
    const { teacher } = session;
    if (!teacher) return;
    // Has to be taken before the await. If the user goes elsewhere while the run is being created,
    // the run still exists and turns up in the list later, but the page they went to is not
    // replaced.
    const isStillHere = markPlace();
    const started = await startIrrRun(club, teacher);
    if (isStillHere()) openRoute('/irr/run', { id: started.irr_run_id });
  }

  return (
    <>
      <div>
        <Button variant="primary" icon="play" busy={isBusy} onClick={() => run(null, start)}>
          Start practice
        </Button>
      </div>
      {failure && <Alert tone="alert">{failure}</Alert>}
      <Card title="Past practices">
        <Loaded records={records} what="the past practices">
          {runs =>
            runs.length === 0 ? (
              <p class="muted">None yet.</p>
            ) : (
              <ul class={styles.list} data-testid="irr-history">
                {runs.map(past => (
                  <PastPractice key={past.irr_run_id} run={past} />
                ))}
              </ul>
            )
          }
        </Loaded>
      </Card>
    </>
  );
}

/**
 * Adds the lowest pair and its pill only when there is a result with a ratio. The ratio is
 * compared with null and not tested for truth, so a lowest pair of 0 still shows. Two teachers at
 * 97.5% read "2 teachers · lowest pair 97.5% ✓ goal met".
 */
function PastPractice({ run }: { run: IrrRun }) {
  const { irr_run_id, run_date, room_code, cards, result } = run;
  return (
    <li>
      <Link class="tap-link" href={href('/irr/run', { id: irr_run_id })}>
        {formatDate(run_date)} · room {room_code}
      </Link>{' '}
      <span>
        {countText(cards.length, 'teacher')}
        {result && result.min_pair_ratio !== null && (
          <>
            {` · lowest pair ${percentText(result.min_pair_ratio)} `}
            <StatusPill
              tone={result.meets_target ? 'good' : 'alert'}
              data-met={String(result.meets_target)}
            >
              {result.meets_target ? '✓ goal met' : '✗ below goal'}
            </StatusPill>
          </>
        )}
      </span>
    </li>
  );
}
