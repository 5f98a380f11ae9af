/*
 * Builds the placement tab: TabFrame supplies the club, today's date and the data, and Placements
 * turns them into the picker, the recent results and the reading levels. The picked child is one
 * signal shared by ChildPicker and OtherWays, so a pick in the first changes the paper link in the
 * second.
 */
import { useSignal } from '@preact/signals';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { placementHowTo } from '../../../rules/assessment/hub/placement-how-to.ts';
import { placementPick, recentPlacements } from '../../../rules/club/assess-tabs/placement-rows.ts';
import { tabWeek } from '../../../rules/club/assess-tabs/tab-dates.ts';
import { levelsStartNow } from '../../../rules/club/figures/club-figures.ts';
import { todaysSession } from '../../../rules/club/sessions/session-days.ts';
import { AssessTabPage } from '../tabs/AssessTabPage.tsx';
import { ChildPicker } from '../tabs/ChildPicker.tsx';
import panels from '../tabs/panels.module.css';
import { type OpenTab, TabFrame } from '../tabs/TabFrame.tsx';
import { OtherWays } from './OtherWays.tsx';
import { ReadingLevels } from './ReadingLevels.tsx';
import { RecentPlacements } from './RecentPlacements.tsx';

const TITLE = 'Placement';
/**
 * Kept as literal names because OpenTab takes its type from them: a table that Placements reads
 * has to be listed here. Students, teams and device come without being named.
 */
const TABLES = ['assessments', 'classSessions', 'diagnostics'] as const;
/**
 * Worked out once, when the module loads. A bundle that isn't ok gives null, and the page is then
 * drawn without the instructions.
 */
const HOW = placementBundle.ok ? placementHowTo(placementBundle.bundle) : null;

/** How a placement runs, the way into one, and the newest results. */
export function PlacementTab() {
  return (
    <TabFrame kind="placement" title={TITLE} tables={TABLES}>
      {tab => <Placements {...tab} />}
    </TabFrame>
  );
}

/**
 * A component of its own, so that its signal is created only when TabFrame has data to hand over.
 */
function Placements({ club, today, data }: OpenTab<(typeof TABLES)[number]>) {
  const { students, teams, assessments, classSessions, device } = data;
  const pickedId = useSignal<string | null>(null);
  const week = tabWeek(classSessions, today, club.start_date);
  const levels = levelsStartNow({
    students,
    placements: assessments,
    start_date: club.start_date,
    config: club.config,
    week,
  });
  // Undefined on a day without a session; the launch query then carries no session id.
  const class_session = todaysSession(classSessions, today)?.class_session_id;
  const picker = (
    <ChildPicker
      kind="placement"
      students={students}
      teams={teams}
      pickedId={pickedId}
      info={child => placementPick(child, assessments, device.last_form_used, today)}
      launch={child => ({
        path: '/assess',
        query: { student: child.student_id, class_session, back: 'placement' },
      })}
      paperPath="/paper"
    />
  );
  return (
    <AssessTabPage how={HOW} title={TITLE} picker={picker}>
      <RecentPlacements rows={recentPlacements(data)} />
      <div class={panels.pair}>
        <ReadingLevels counts={levels.now} />
        <OtherWays students={students} pickedId={pickedId} />
      </div>
    </AssessTabPage>
  );
}
