/*
 * Shows the tab of the big assessments: how one runs, a picker that starts one for a child, and
 * how far the round has come. TabFrame receives the table names and calls back with the club, the
 * day and the data. Rounds gathers these into one object that the round rules share, so the
 * picker, the launch and the status card work from the same week and records.
 */
import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { waveBundle } from '../../../content/assessment/big-forms.ts';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { saveWaveFormSequence } from '../../../data/assessment/wave-form-sequence.ts';
import { bigHowTo } from '../../../rules/assessment/hub/big-how-to.ts';
import type { HowToFlow } from '../../../rules/assessment/hub/how-to.ts';
import { bigLaunch } from '../../../rules/assessment/hub/launch.ts';
import {
  bigPick,
  bigRoundStatus,
  doneInRound,
  nextBigFor,
} from '../../../rules/club/assess-tabs/big-rounds.ts';
import { todaysSession } from '../../../rules/club/sessions/session-days.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { AssessTabPage } from '../tabs/AssessTabPage.tsx';
import { ChildPicker } from '../tabs/ChildPicker.tsx';
import type { PickLaunch } from '../tabs/PickedChild.tsx';
import panels from '../tabs/panels.module.css';
import { type OpenTab, TabFrame } from '../tabs/TabFrame.tsx';
import { ThisRound } from './ThisRound.tsx';

const TITLE = 'Big assessment';
/**
 * The literal names also type the data that Rounds receives, so a table must be listed here before
 * it can be read there. Students and teams arrive without being listed.
 */
const TABLES = ['assessments', 'classSessions'] as const;

/**
 * Needs both content bundles, and gives null if either failed to load. The picker and the round
 * status do not depend on it.
 */
function howToOf(config: ClubConfig): HowToFlow | null {
  if (!waveBundle.ok || !placementBundle.ok) return null;
  return bigHowTo(waveBundle.bundle, placementBundle.bundle, config);
}

/** How a big assessment runs, the way into one, and where the club stands in its rounds. */
export function BigTab() {
  return (
    <TabFrame kind="big" title={TITLE} tables={TABLES}>
      {tab => <Rounds {...tab} />}
    </TabFrame>
  );
}

function Rounds({ club, today, data }: OpenTab<(typeof TABLES)[number]>) {
  const { students, teams, assessments, classSessions } = data;
  // Worked out again only when the club's settings change, not when a child is picked or a record
  // arrives.
  const how = useMemo(() => howToOf(club.config), [club.config]);
  // The signal itself goes to the picker, not its value, so the choice outlives a new drawing of
  // this component.
  const pickedId = useSignal<string | null>(null);
  const week = weekNumberOf(today, club.start_date);
  const rounds = { config: club.config, week, students, assessments };
  // Undefined on a day without a session; the launch is then built without one.
  const sessionId = todaysSession(classSessions, today)?.class_session_id;

  // Gives null for a child with no next big assessment. Otherwise it describes the start, without
  // writing anything yet.
  function launch(child: Student): PickLaunch | null {
    const next = nextBigFor(child, rounds);
    if (!next) return null;
    // Only wrapped here, because launch() merely describes a start and must not write. Should the
    // child have got a valid sequence in the meantime, saveWaveFormSequence leaves that one in
    // place.
    const keepSequence = () => saveWaveFormSequence(child.student_id, next.sequence);
    // A child whose sequence is already stored gets no "before" at all, since spreading false adds
    // nothing.
    return {
      ...bigLaunch(child.student_id, next, sessionId),
      ...(next.sequence_is_new && { before: keepSequence }),
    };
  }

  const picker = (
    <ChildPicker
      kind="big"
      students={students}
      teams={teams}
      pickedId={pickedId}
      done={doneInRound(rounds)}
      info={child => bigPick(child, rounds)}
      launch={launch}
      paperPath="/paper/wave"
    />
  );
  return (
    <AssessTabPage how={how} title={TITLE} picker={picker}>
      <div class={panels.pair}>
        <ThisRound status={bigRoundStatus(rounds)} />
        <ResultsAndPaper />
      </div>
    </AssessTabPage>
  );
}

/**
 * Takes nothing from the round, so these links stay the same even when no big assessments are
 * planned.
 */
function ResultsAndPaper() {
  return (
    <Card title="Results and paper">
      <ul class={panels.ways}>
        <li>
          <Link class="tap-link" href={href('/waves')} data-testid="big-results-link">
            Big assessment results →
          </Link>
          <p>Totals for every round, and the export.</p>
        </li>
        <li>
          <Link class="tap-link" href={href('/print/wave-cards')}>
            Print big assessment cards
          </Link>
        </li>
        <li>
          <Link class="tap-link" href={href('/print/wave-sheet')}>
            Print record sheets
          </Link>
        </li>
      </ul>
    </Card>
  );
}
