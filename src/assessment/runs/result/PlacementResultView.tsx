/*
 * Builds the result card of an assessment from its record and child. PlacementResultView picks
 * between a refusal, a result and nothing at all; Result then fills the rows, passes the move up
 * to MoveUpLine and lists what is left of the summary as scores. Both read the signals of the run,
 * so the card follows when the record or the child changes. A lead's new level goes back to the
 * run through its override.
 */
import { lacksStoryPart } from '../../../rules/assessment/placement/assessment-record.ts';
import { hasLaterResult } from '../../../rules/assessment/placement/newest-result.ts';
import {
  type PlacementResult,
  RESULT_FLAG_LABELS,
  resultFlags,
} from '../../../rules/assessment/placement/placement-result.ts';
import { assessmentSummary } from '../../../rules/club/children/assessment-summary.ts';
import type { LearnerFlag } from '../../../rules/model/club-constants.ts';
import { bandOf, bandOfLevel } from '../../../rules/model/levels.ts';
import { LEVEL_LABELS, PERSONA_LABELS } from '../../../rules/model/student.ts';
import { session } from '../../../shell/session/session.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { TermList } from '../../../ui/layout/TermList.tsx';
import { GroupChip } from '../../../ui/teams/GroupChip.tsx';
import type { OpenAssessment } from '../open-assessment.ts';
import type { RunStart } from '../open-run.ts';
import { nameInSight } from './child-looks-on.ts';
import { LevelOverride } from './LevelOverride.tsx';
import { MoveUpLine } from './MoveUpLine.tsx';
import styles from './PlacementResultView.module.css';

interface Props {
  /**
   * Any open assessment with a RunStart fits; from the start itself only isFirstPlacement is used
   * here.
   */
  run: OpenAssessment & { readonly start: RunStart };
}

/** The rows of the summary that the result already shows in full. */
const SHOWN_ABOVE = new Set([
  'Reading level',
  'Profile',
  'Level',
  'Suggested level',
  'Ready to move up',
]);

/** What an assessment found out, for teachers only. Nothing for one that was left before its end. */
export function PlacementResultView({ run }: Props) {
  // Read with `.value`, so the component is drawn again when the run ends and its result appears
  // on the same page.
  const { status, computed_result } = run.record.value;
  // Looked at before the result, so a child who did not agree gets this card and not an empty
  // page.
  if (status === 'ABORTED_NO_ASSENT') {
    return (
      <Card title="Not assessed" data-testid="result-aborted">
        <p>
          {nameInSight(run.child.value)} did not agree to start. Nothing is scored and nothing
          changes for them. You can try again another day.
        </p>
      </Card>
    );
  }
  return computed_result ? <Result run={run} result={computed_result} /> : null;
}

function Result({ run, result }: Props & { result: PlacementResult }) {
  const record = run.record.value;
  const child = run.child.value;
  const childName = nameInSight(child);
  // An older result is still shown in full, but its level can no longer be overridden here,
  // whatever the adult's rights are.
  const isOutdated = hasLaterResult(child, record);
  const canOverride = session.can('group.override');
  // Adds the explanation at the top and the word '(temporary)' behind the level; the other rows
  // stay as they are.
  const isTemporary = lacksStoryPart(record);
  // Flags without a label are dropped, since they would leave empty points in the list. Of two
  // flags with one label between them, one is shown; if none is left, the row gets null in place
  // of a list.
  const flags = resultFlags(result).filter(flag => RESULT_FLAG_LABELS[flag]);
  // Compared by the exact text of the label. If the summary words one of these rows differently,
  // for example 'Profile', that row turns up a second time under the scores until SHOWN_ABOVE is
  // changed as well.
  const scores = assessmentSummary(record).filter(({ label }) => !SHOWN_ABOVE.has(label));
  return (
    <Card title="Result · for teachers only">
      {isTemporary && (
        <p class={styles.temporary} data-testid="provisional">
          Temporary level. {childName} read the paragraph well, but this was recorded before the app
          had the story part. Assess again to get a full level.
        </p>
      )}
      <TermList
        terms={[
          [
            'Reading level',
            <b key="level" class={styles.level} data-testid="result-level">
              {LEVEL_LABELS[result.assigned_level]}
              {isTemporary && ' (temporary)'}
            </b>,
          ],
          [
            'Profile',
            <span key="profile" data-testid="result-persona">
              {PERSONA_LABELS[result.diagnostic_persona]}
            </span>,
          ],
          ['Watch for', flags.length > 0 ? <FlagList key="flags" flags={flags} /> : null],
          [
            'Suggested level',
            <span key="group" data-testid="result-group">
              <GroupChip
                group={result.recommended_group}
                band={bandOfLevel(result.assigned_level)}
              />
            </span>,
          ],
          [
            'Level set by lead',
            result.teacher_override_group ? (
              <span key="override" data-testid="result-override">
                <GroupChip group={result.teacher_override_group} band={bandOf(result)} /> —{' '}
                {result.teacher_override_reason}
              </span>
            ) : null,
          ],
          [
            'Move up',
            <MoveUpLine
              key="move-up"
              record={record}
              child={child}
              childName={childName}
              firstPlacement={run.start.isFirstPlacement}
            />,
          ],
        ]}
      />
      {scores.length > 0 && (
        <>
          <h3>Scores</h3>
          <TermList
            data-testid="result-scores"
            terms={scores.map(({ label, value }) => [label, value])}
          />
        </>
      )}
      {canOverride && !isOutdated && <LevelOverride result={result} onOverride={run.override} />}
    </Card>
  );
}

/**
 * Expects flags that have a label, as Result has filtered them, and no flag twice, because each
 * one is its own key.
 */
function FlagList({ flags }: { flags: readonly LearnerFlag[] }) {
  return (
    <ul class={styles.flags} data-testid="result-flags">
      {flags.map(flag => (
        <li key={flag}>{RESULT_FLAG_LABELS[flag]}</li>
      ))}
    </ul>
  );
}
