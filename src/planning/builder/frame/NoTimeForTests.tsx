/*
 * Warns that children wait for a test for which the plan has no time, and offers a way to make
 * room. It first rules out sessions that need no warning. Then at most one of three alerts is
 * drawn: a whole other plan when most children were never placed, a word about the deleted block
 * type, or a button that adds a test block of a fitting length. A committed change comes back as a
 * new plan, and the checks run again on it.
 */
import { useMemo } from 'preact/hooks';
import { clamp } from '../../../base/clamp.ts';
import { localDate } from '../../../base/dates.ts';
import { countText } from '../../../base/figure-text.ts';
import {
  AGAIN_WITHOUT_TESTS,
  hasAssessmentBlock,
  hasNoPlacementChecks,
  longAgoText,
  NO_PLACEMENT_CHECKS,
  neverPlaced,
  TYPE_IN_SHEETS,
  waitingListText,
  waitingRoundText,
} from '../../../rules/assessment/hub/assessment-blocks.ts';
import { BIG_MINUTES } from '../../../rules/assessment/hub/how-to-texts.ts';
import { expectedChildren } from '../../../rules/assessment/queue/present-children.ts';
import { turnsBetweenRounds } from '../../../rules/club/assess-board/session-turns.ts';
import { withoutRehearsal } from '../../../rules/club/run/rehearsal.ts';
import { areTestsToCome } from '../../../rules/club/run/tests-to-come.ts';
import { mayBeFirstDay } from '../../../rules/club/sessions/first-day.ts';
import { blockTypeMinutes } from '../../../rules/course/plan/block-types/block-type-effects.ts';
import {
  blockLimitsFor,
  isRemovedBuiltin,
} from '../../../rules/course/plan/block-types/block-types.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { SESSION_PRESETS } from '../../../rules/course/plan/session-presets.ts';
import { isCheckedIn } from '../../../rules/model/check-in.ts';
import { addTests } from '../../../rules/planning/builder/add-tests.ts';
import { phonesBanner } from '../../../shell/background/phones-banner.ts';
import { session as signedIn } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { finishBeforeLock } from '../../../ui/finish-before-lock.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import { bringBackType, choosePreset } from '../files/preset-choice.ts';
import type { Planner } from '../planner.ts';
import { showRow } from '../show-row.ts';

/** The adults would learn it in class, with the papers printed and the new children waiting. */
export function NoTimeForTests({ planner, plan }: { planner: Planner; plan: LessonPlan }) {
  const { session, config } = planner.day;
  // Read with the records: no other button may come under a finger while packs arrive.
  const hasPacks = useMemo(() => phonesBanner.count > 0, [planner.records.value]);
  const { students = [], sessions = [], teams = [], isRoundOpen } = planner.records.value ?? {};
  if (!session || session.ended_at || session.assessment_day) return null;
  if (!isRoundOpen && areTestsToCome(session, { config, sessions }, localDate())) return null;
  // The plan of a first day has tests.
  if (mayBeFirstDay(session, { sessions, students }, localDate())) return null;
  const children = expectedChildren(session, students);
  const type = 'one_to_one_tests';
  const usual = blockTypeMinutes(config, type);
  const hasBegun = !!withoutRehearsal(session, new Date()).timeline_run;
  const toPlace = neverPlaced(children).length;
  // Both must hold: more than half are unplaced, and testing them takes longer than a usual block.
  // With 20 children, 12 of them new, 5 minutes each and a usual 40, 12 > 10 and 60 > 40; with a
  // usual 60 the ordinary block would do. An open round has its own words further down.
  const isMostOfClub =
    toPlace > children.length / 2 && toPlace * config.min_per_student > usual && !isRoundOpen;
  // The other plan is not offered once the class has begun, over a plan that has a test block, or
  // when the club has deleted that block type.
  const isOffered =
    !hasBegun && !hasAssessmentBlock(plan.blocks) && !isRemovedBuiltin(config, type);
  if (isMostOfClub && isOffered) {
    const merge = signedIn.can('bundle.merge_results')
      ? 'Merge its results'
      : 'A lead teacher merges its results';
    // Phones also sync before the first club day.
    const mayBeInPacks = hasPacks && sessions.some(day => day.session_date < session.session_date);
    // If packs wait and an earlier session exists, the results may be in those packs: then the
    // text speaks of merging, and the plan button is held back.
    return (
      <Alert
        title={`${countText(toPlace, 'new child', 'new children')} not placed yet.`}
        actions={
          // The banner that counts the packs has its own “Merge”.
          !mayBeInPacks && (
            <Button onClick={() => choosePreset(planner, 'preset:week1_baseline')}>
              Use that plan
            </Button>
          )
        }
        data-testid="plan-no-tests"
      >
        {(mayBeInPacks || sessions.some(isCheckedIn)) &&
          `${TYPE_IN_SHEETS} Tested on a phone? ${merge}. `}
        {!mayBeInPacks &&
          `The plan “${SESSION_PRESETS.week1_baseline.label}” has time to test them.`}
      </Alert>
    );
  }
  if (!hasNoPlacementChecks(plan)) return null;
  const turns = turnsBetweenRounds(children, { config, students, sessions, teams }, session);
  const { dueForBig, newChildren, longAgo } = turns;
  const isAnyToTest = isRoundOpen || dueForBig + newChildren + longAgo > 0;
  if (!isAnyToTest) return null;
  // The first case that fits wins: an open round, then children due or new, then longAgo. The
  // title is false when any child is due for the big assessment, as the number of new ones alone
  // would tell only part of it.
  const [title, text] = isRoundOpen
    ? ['Big assessment this week.', waitingRoundText(plan)]
    : dueForBig + newChildren > 0
      ? [
          dueForBig === 0 &&
            `${countText(newChildren, 'new child', 'new children')} not placed yet.`,
          waitingListText(plan, { ...turns, hasOthers: false }),
        ]
      : [longAgoText(turns), `${NO_PLACEMENT_CHECKS} ${AGAIN_WITHOUT_TESTS}`];
  if (isRemovedBuiltin(config, type)) {
    const mayBringBack = signedIn.can('timeline.edit');
    const bringBack = () => void finishBeforeLock(bringBackType(type, planner));
    return (
      <Alert
        title={title}
        actions={mayBringBack && <Button onClick={bringBack}>Bring back “One-to-one tests”</Button>}
        data-testid="plan-no-tests"
      >
        {text} “One-to-one tests” was deleted in Teach › Blocks
        {!mayBringBack && '; the lead teacher can bring it back there'}.
      </Alert>
    );
  }
  // The others have no lesson meanwhile, so no longer than these children need.
  const placements = Math.ceil((newChildren + longAgo) * config.min_per_student);
  const needed = dueForBig * BIG_MINUTES + placements;
  // Kept between the type's least and its usual length: with 10 and 40, a need of 8 gives 10, 25
  // stays 25 and 55 gives 40. An open round takes the usual length whatever the count.
  const minutes = isRoundOpen ? usual : clamp(needed, blockLimitsFor(config)(type).min, usual);
  // Worked out before any press, because its note is part of the text; the press commits this same
  // plan.
  const withTests = addTests(plan, minutes, config, hasBegun);
  const add = () => {
    if (!planner.commitPlan(withTests.plan)) return;
    // The row is not in the page until the committed plan has been drawn, hence the wait for a
    // frame. The added block is taken to be the last one.
    requestAnimationFrame(() => showRow(withTests.plan.blocks.at(-1)!.instance_id));
  };
  return (
    <Alert
      title={title}
      actions={<Button onClick={add}>Add “One-to-one tests”</Button>}
      data-testid="plan-no-tests"
    >
      {text} {withTests.note}
    </Alert>
  );
}
