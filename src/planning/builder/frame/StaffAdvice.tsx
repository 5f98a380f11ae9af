import { useMemo } from 'preact/hooks';
import { useUrgentChecks } from '../../../assessment/hub/use-urgent-checks.ts';
import { expectedChildren } from '../../../rules/assessment/queue/present-children.ts';
import { turnsBetweenRounds } from '../../../rules/club/assess-board/session-turns.ts';
import { olderTables, tablesInPairs } from '../../../rules/club/classes/empty-classes.ts';
import { cardOfA3 } from '../../../rules/club/run/day-adults.ts';
import { adultCount } from '../../../rules/club/sessions/session-adults.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import {
  applyStaffModeChange,
  type StaffModeChange,
} from '../../../rules/course/plan/staff-mode-change.ts';
import { staffAdviceText } from '../../../rules/planning/builder/staff-advice.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import type { Planner } from '../planner.ts';
import { LineList, PageNotice } from './PageNotice.tsx';

interface StaffAdviceProps {
  planner: Planner;
  plan: LessonPlan;
  advice: StaffModeChange;
}

/** What a day with another number of adults changes in the plan. */
export function StaffAdvice({ planner, plan, advice }: StaffAdviceProps) {
  const { session, config } = planner.day;
  const records = planner.records.value;
  const teachers = records?.teachers ?? [];
  const adults = adultCount(plan, session, teachers);
  const card =
    session &&
    cardOfA3({
      records: { teachers },
      session,
      timeline: { plan, staff_mode: plan.staff_mode },
    });
  // Every change of the plan brings other sessions; who must be checked is read once.
  const known = useMemo(
    () => ({ students: records?.students ?? [], sessions: records?.sessions ?? [] }),
    [records?.students],
  );
  const urgent = useUrgentChecks(session, known, advice.to === '2_ADULTS');
  const coming = session ? expectedChildren(session, known.students) : [];
  const turns =
    session &&
    turnsBetweenRounds(coming, { config, ...known, teams: records?.teams ?? [] }, session);
  const tablesOf = advice.to === '2_ADULTS' ? tablesInPairs : olderTables;
  const { heading, items } = staffAdviceText(plan, advice, adults, {
    isRound: records?.isRoundOpen,
    cardOfA3: card,
    urgent: session ? urgent : '',
    turns: turns ?? undefined,
    tables: records ? tablesOf(records) : undefined,
  });
  const close = () => {
    planner.staffAdvice.value = null;
  };
  const apply = () => {
    planner.commitPlan(applyStaffModeChange(plan, advice));
    close();
  };
  const actions =
    advice.hide.length + advice.show.length > 0 ? (
      <>
        <Button data-testid="staff-not-now" onClick={close}>
          Not now
        </Button>
        <Button variant="primary" data-testid="staff-apply" onClick={apply}>
          Apply
        </Button>
      </>
    ) : (
      <Button variant="primary" data-testid="staff-ok" onClick={close}>
        OK
      </Button>
    );
  return (
    <PageNotice title={heading} actions={actions} testid="staff-advice">
      <LineList lines={items} />
    </PageNotice>
  );
}
