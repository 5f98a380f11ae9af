/*
 * Puts together the skill check tab: the explanation, a child picker that leads into a check, the
 * plans to review and the recent checks. TabFrame hands over the records named in TABLES, and
 * SkillChecks derives its lists from them on each render. A decision on a plan goes the other way,
 * through records.change, which gets a new copy of the records with the decided plan in it.
 */
import { useSignal } from '@preact/signals';
import { countText } from '../../../base/figure-text.ts';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { skillHowTo } from '../../../rules/assessment/hub/skill-how-to.ts';
import type { NextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import {
  plansToReview,
  recentSkillChecks,
  skillPick,
} from '../../../rules/club/assess-tabs/skill-rows.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { AssessTabPage } from '../tabs/AssessTabPage.tsx';
import { ChildPicker } from '../tabs/ChildPicker.tsx';
import panels from '../tabs/panels.module.css';
import { type OpenTab, TabFrame } from '../tabs/TabFrame.tsx';
import { goToPlans, PlansToReview } from './PlansToReview.tsx';
import { RecentSkillChecks } from './RecentSkillChecks.tsx';

const TITLE = 'Skill check';
/**
 * `as const` keeps the two literal names, from which OpenTab's type parameter is taken below. A
 * table used in SkillChecks has to be named here too.
 */
const TABLES = ['diagnostics', 'nextStepPlans'] as const;
/**
 * Worked out once as the module loads, since it depends on the bank alone.
 */
const HOW = skillHowTo(skillCheckBank);

/** How a skill check runs, the way into one, and the plans that wait for an adult's decision. */
export function SkillTab() {
  return (
    <TabFrame kind="skill" title={TITLE} tables={TABLES}>
      {tab => <SkillChecks {...tab} />}
    </TabFrame>
  );
}

/**
 * A component of its own rather than markup inside the TabFrame callback, because useSignal is a
 * hook and needs a component to belong to.
 */
function SkillChecks({ today, data, records }: OpenTab<(typeof TABLES)[number]>) {
  const { students, teams, diagnostics, nextStepPlans: plans, device } = data;
  const pickedId = useSignal<string | null>(null);
  const club = { students, teams, diagnostics, plans };
  // Feeds both the button's count and the list it leads to, so the two agree. When it is empty,
  // `waiting` is false and no button is drawn.
  const toReview = plansToReview(club);

  // Saves first and builds the new records from what the save returned. If the save rejects, the
  // callback rejects too, before any list is changed.
  const decide = (save: () => Promise<NextStepPlan>) =>
    records.change(async shown => {
      const decided = await save();
      // Takes the old copy out by id so that the plan is not listed twice. With plans a, b, c and
      // b decided, the result is a, c, b.
      const others = shown.nextStepPlans.filter(plan => plan.id !== decided.id);
      return { ...shown, nextStepPlans: [...others, decided] };
    });

  const picker = (
    <ChildPicker
      kind="skill"
      students={students}
      teams={teams}
      pickedId={pickedId}
      info={child => skillPick(child, diagnostics, device.device_id, today)}
      launch={child => ({ path: '/student/assess', query: { id: child.student_id } })}
    />
  );
  return (
    <AssessTabPage
      how={HOW}
      title={TITLE}
      picker={picker}
      waiting={
        toReview.length > 0 && (
          <Button variant="sun" onClick={goToPlans}>
            {countText(toReview.length, 'plan')} to review ↓
          </Button>
        )
      }
    >
      <div class={panels.widePair}>
        <PlansToReview rows={toReview} decide={decide} />
        <RecentSkillChecks rows={recentSkillChecks(club)} students={students} />
      </div>
    </AssessTabPage>
  );
}
