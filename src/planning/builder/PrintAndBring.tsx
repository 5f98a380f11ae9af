import { loadChecksToPrint } from '../../data/club/urgent-checks.ts';
import type { PlannerRecords } from '../../data/planning/planner-records.ts';
import { LessonCardLinks } from '../../print/missions/LessonCardLinks.tsx';
import {
  papersOfSession,
  skillCardsOfSession,
} from '../../rules/assessment/hub/assessment-blocks.ts';
import { withLevelsToCome } from '../../rules/club/classes/levels-to-come.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { everySlot } from '../../rules/course/plan/lessons/lessons-by-slot.ts';
import { planTiming } from '../../rules/course/plan/plan-timing.ts';
import { isBaselinePlan } from '../../rules/course/plan/session-presets.ts';
import type { PlanDay } from '../../rules/planning/builder/plan-day.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import { lazyPart } from '../../ui/lazy-part.tsx';
import type { Planner } from './planner.ts';

export const ThingsToBring = lazyPart(
  async () => (await import('./ThingsToBring.tsx')).ThingsToBring,
);

interface PrintAndBringProps {
  planner: Planner;
  day: PlanDay;
  plan: LessonPlan;
  records: PlannerRecords;
}

/** What the adults print for the plan and bring. */
export function PrintAndBring({ planner, day, plan, records }: PrintAndBringProps) {
  const hasGroups = plan.blocks.some(
    block => block.block_type === 'station_split' && block.enabled,
  );
  const hasLessons = hasGroups || isBaselinePlan(plan);
  const { sessions, students } = records;
  const club = { config: day.config, sessions, students };
  const { sessionId } = planner;
  const { value: due } = useRecords(async () => {
    // Goes through all results of the club, and the plan is of use without it.
    await afterPaint();
    return sessionId !== null ? loadChecksToPrint(sessionId, { students, sessions }) : null;
  }, [sessionId, students]);
  const papers = day.session
    ? papersOfSession(plan.blocks, club, day.session, due?.isPlacementAsked)
    : [];
  const skillCards = skillCardsOfSession(plan.blocks, due?.isSkillDue ?? false);
  if (!hasLessons && papers.length === 0 && !skillCards) return null;
  return (
    <div class="row">
      <LessonCardLinks
        lessons={hasLessons ? day.lessons : everySlot(null)}
        plan={plan}
        club={withLevelsToCome(records, day.session)}
        papers={papers}
      />
      {papers.length > 0 && (
        <p class="row">
          Print for adults without a device:{' '}
          {papers.map(({ sheets }) => (
            <LinkButton key={sheets.path} size="small" icon="print" href={href(sheets.path)}>
              {sheets.name}
            </LinkButton>
          ))}{' '}
          One sheet for each child to test: the script cards say who reads which form.
        </p>
      )}
      {skillCards && (
        <p class="row">
          Print for skill checks:{' '}
          <LinkButton size="small" icon="print" href={href(skillCards.path)}>
            {skillCards.name}
          </LinkButton>
        </p>
      )}
      {sessionId && (
        <p class="row">
          Print what adults do and bring:{' '}
          <LinkButton
            size="small"
            icon="print"
            // A ready-made plan that nobody has kept is printed by its length.
            href={href('/print/club-script', {
              session: sessionId,
              length: `${planTiming(plan).total_min}`,
            })}
            data-testid="script-cards"
          >
            Script cards
          </LinkButton>
        </p>
      )}
      {sessionId && <ThingsToBring {...{ sessionId, records, due }} />}
    </div>
  );
}
