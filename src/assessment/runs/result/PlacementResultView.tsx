import type { ComponentChildren } from 'preact';
import {
  type Assessment,
  lacksStoryPart,
} from '../../../rules/assessment/placement/assessment-record.ts';
import {
  type PlacementResult,
  RESULT_FLAG_LABELS,
  resultFlags,
  toldPersona,
} from '../../../rules/assessment/placement/placement-result.ts';
import { assessmentSummary } from '../../../rules/club/children/assessment-summary.ts';
import type { LearnerFlag } from '../../../rules/model/club-constants.ts';
import { type Band, bandOf, bandOfLevel } from '../../../rules/model/levels.ts';
import { LEVEL_LABELS, PERSONA_LABELS } from '../../../rules/model/student.ts';
import type { Track } from '../../../rules/model/tracks.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { TermList } from '../../../ui/layout/TermList.tsx';
import { GroupChip } from '../../../ui/teams/GroupChip.tsx';
import { LevelOverride } from './LevelOverride.tsx';
import { MoveUpLine } from './MoveUpLine.tsx';
import styles from './PlacementResultView.module.css';

export interface PlacementResultViewProps {
  record: Assessment;
  childName: string;
  /** This assessment gave the child its first group. */
  firstPlacement: boolean;
  /** Another device was first, with another level. */
  isPlacedElsewhere: boolean;
  /** The child's level was set after this result. */
  isSettled: boolean;
  /** The child was assessed again since. */
  isOutdated: boolean;
  /** The child's track, where the result is below it. */
  trackAbove?: Track | null;
  /** The child's track, where the first result is above it. */
  trackBelow?: Track | null;
  /** Where the child stands with a class, after a first assessment. */
  classPlace?: ComponentChildren;
  canOverride: boolean;
  /** Fails with the sentence to show. */
  onOverride: (band: Band, reason: string) => Promise<void>;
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
export function PlacementResultView(props: PlacementResultViewProps) {
  const { record, childName } = props;
  if (record.status === 'ABORTED_NO_ASSENT') {
    return (
      <Card title="Not assessed" data-testid="result-aborted">
        <p>
          {childName} did not agree to start. Nothing is scored and nothing changes for them. You
          can try again another day.
        </p>
      </Card>
    );
  }
  const { computed_result } = record;
  return computed_result ? <Result {...props} result={computed_result} /> : null;
}

function Result(props: PlacementResultViewProps & { result: PlacementResult }) {
  const { record, result, childName, canOverride, onOverride } = props;
  const isTemporary = lacksStoryPart(record);
  const persona = toldPersona(record);
  const flags = resultFlags(result).filter(flag => RESULT_FLAG_LABELS[flag]);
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
            persona && (
              <span key="profile" data-testid="result-persona">
                {PERSONA_LABELS[persona]}
              </span>
            ),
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
              childName={childName}
              firstPlacement={props.firstPlacement}
              isPlacedElsewhere={props.isPlacedElsewhere}
              isSettled={props.isSettled}
              isOutdated={props.isOutdated}
              trackAbove={props.trackAbove}
              trackBelow={props.trackBelow}
              onTakeLevel={
                canOverride && (() => onOverride(bandOfLevel(result.assigned_level), ''))
              }
              classPlace={props.classPlace}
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
      {canOverride && !props.isOutdated && (
        <LevelOverride result={result} onOverride={onOverride} />
      )}
    </Card>
  );
}

function FlagList({ flags }: { flags: readonly LearnerFlag[] }) {
  return (
    <ul class={styles.flags} data-testid="result-flags">
      {flags.map(flag => (
        <li key={flag} data-flag={flag}>
          {RESULT_FLAG_LABELS[flag]}
        </li>
      ))}
    </ul>
  );
}
