/*
 * Draws the strip for one picked child: who it is, a sentence about them, and links into an
 * assessment. What to say and what to start come from the functions in `PickRules`, so each tab
 * brings its own rules and this component only lays out their answers. The launch goes through
 * `linkTo`: with a `before`, a click stores first and opens the run afterwards, and a `failure` is
 * shown below the start link. Both links need the right to run assessments.
 */
import { useEffect, useRef } from 'preact/hooks';
import type { AssessmentKind } from '../../../rules/assessment/hub/how-to.ts';
import type { Launch } from '../../../rules/assessment/hub/launch.ts';
import type { PickInfo } from '../../../rules/club/assess-tabs/child-pick.ts';
import type { Student } from '../../../rules/model/student.ts';
import type { Team } from '../../../rules/model/team.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { TeamBadge } from '../../../ui/teams/TeamBadge.tsx';
import { useLaunch } from '../use-launch.ts';
import styles from './PickedChild.module.css';

export interface PickLaunch extends Launch {
  /** What has to be stored before the run opens. */
  before?: () => Promise<unknown>;
}

/** What a tab knows about a picked child. */
export interface PickRules {
  info: (child: Student) => PickInfo;
  /** Null when there is nothing to start. */
  launch: (child: Student) => PickLaunch | null;
  /** The page on which this kind of record sheet is typed in, if there is one. */
  paperPath?: string;
}

interface PickedChildProps extends PickRules {
  kind: AssessmentKind;
  child: Student;
  among: readonly Student[];
  team: Team | null;
}

export function PickedChild(props: PickedChildProps) {
  const { kind, child, among, team, info, launch, paperPath } = props;
  const { linkTo, failure } = useLaunch();
  const strip = useRef<HTMLDivElement>(null);
  // Runs after the first draw and whenever `failure` changes, as the alert makes the strip taller
  // and could end up off screen. With `nearest`, a strip already in full view doesn't move.
  useEffect(() => strip.current?.scrollIntoView({ block: 'nearest' }), [failure]);

  const { text, button } = info(child);
  const mayRun = session.can('assessment.run');
  // Without the right, `launch` isn't even asked. Null from either cause leaves out the start
  // link, and `button` then goes unused, while `text` still shows.
  const start = mayRun ? launch(child) : null;
  return (
    <div
      ref={strip}
      class={styles.strip}
      data-testid={`${kind}-picked`}
      data-student={child.student_id}
    >
      <div class="row">
        <b>
          <ChildName child={child} among={among} withCode />
        </b>
        {team && <TeamBadge team={team} withLevel logoSize="1.25em" />}
      </div>
      <p data-testid={`${kind}-picked-info`}>{text}</p>
      {start && (
        <LinkButton
          {...linkTo(start, start.before)}
          variant="primary"
          wide
          data-testid={`${kind}-start`}
        >
          {button}
        </LinkButton>
      )}
      {failure && <Alert tone="alert">{failure}</Alert>}
      {mayRun && paperPath && (
        <LinkButton
          href={href(paperPath, { student: child.student_id })}
          wide
          data-testid={`${kind}-paper`}
        >
          Enter from a paper sheet
        </LinkButton>
      )}
    </div>
  );
}
