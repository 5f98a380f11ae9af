/*
 * Shows one practice, found by the id in the route's query: its room code, the reader's script,
 * the score cards and the results. The run is loaded here and handed down together with its
 * records handle. ScoresIn changes the cards through that handle, and the results below are then
 * drawn from the changed run. An id that matches no run ends in a "not found" notice and not in an
 * error.
 */
import { formatDate } from '../../../base/dates.ts';
import { getIrrRun } from '../../../data/assessment/scoring-practice-data.ts';
import { IRR_PRACTICE_V1 } from '../../../rules/assessment/practice/built-in-script.ts';
import type { IrrRun } from '../../../rules/assessment/practice/scoring-practice.ts';
import { BackLink } from '../../../shell/routing/BackLink.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { type PageRecords, useRecords } from '../../../shell/use-records.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { EmptyState } from '../../../ui/status/EmptyState.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import styles from './Practice.module.css';
import { PracticeResults } from './PracticeResults.tsx';
import { ScoresIn } from './ScoresIn.tsx';

/** One practice as the lead teacher sees it. */
export function IrrRunPage() {
  const id = router.query.get('id') ?? '';
  const records = useRecords(() => getIrrRun(id), [id]);
  // The id is also the key of Practice, so going from one run to another starts its parts afresh.
  // Otherwise an open scanner or an "Added" message of the first run would stay under the second.
  return (
    <div class="page page-cards">
      <BackLink href={href('/irr')}>Scoring practice</BackLink>
      <Loaded records={records} what="the practice">
        {run =>
          run ? (
            <Practice key={id} run={run} records={records} />
          ) : (
            <EmptyState icon="info" title={<h1>Practice not found</h1>}>
              It may have been on another device.
            </EmptyState>
          )
        }
      </Loaded>
    </div>
  );
}

/**
 * Reads run.result anew at each draw, so the lower half follows the cards: a second teacher's card
 * brings the tables, and removing it brings the hint back.
 */
function Practice({ run, records }: { run: IrrRun; records: PageRecords<IrrRun | null> }) {
  return (
    <>
      <PageHeader
        title="Scoring practice"
        lede={`${formatDate(run.run_date)} · practice only, not a real child`}
      />
      <Card title="Room code" tone="accent" class={styles.room}>
        <p class={styles.roomCode} data-testid="irr-room-code">
          {run.room_code}
        </p>
        <p>
          Teachers open <b>Practice scoring</b> on their own device and type this code.
        </p>
      </Card>
      <ReaderScript />
      <ScoresIn run={run} records={records} />
      {run.result ? (
        <PracticeResults result={run.result} cards={run.cards} />
      ) : (
        <p class="muted">
          The results show once there are scores from at least 2 teachers. Only two of you? Record
          the reading on a phone, then both score it.
        </p>
      )}
    </>
  );
}

/**
 * Uses the same built-in script that PracticeScoring takes its words from, so reader and scorers
 * work from one text. It sits in a fold because the directions give away how each line is to be
 * read.
 */
function ReaderScript() {
  // reader_lines is one flat list for all parts, and each part picks its own by subtask. A line
  // whose subtask matches no part would not appear. The numbers in front come from the ordered
  // list and begin again at 1 in each part.
  const { needs_review, reader_tips, reader_lines, parts } = IRR_PRACTICE_V1;
  return (
    <Fold title="Reader's script: only for the person reading. Do not show the scorers.">
      {needs_review && <p class="muted small">{needs_review}</p>}
      <ul class={styles.steps}>
        {reader_tips.map(tip => (
          <li key={tip}>{tip}</li>
        ))}
      </ul>
      {parts.map(({ subtask, title }) => (
        <div key={subtask}>
          <h3>{title}</h3>
          <ol class={styles.steps}>
            {reader_lines
              .filter(line => line.subtask === subtask)
              .map(({ line, say, direction }) => (
                <li key={line}>
                  <b class="kid-text">{say}</b>
                  <p class="muted">{direction}</p>
                </li>
              ))}
          </ol>
        </div>
      ))}
    </Fold>
  );
}
