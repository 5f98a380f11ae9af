/*
 * Builds the rows of print links that go with one plan: papers for the children, sheets for adults
 * without a device, skill check cards and script cards. The plan's blocks and the day's session
 * decide which rows appear, and the tests found due for the club can add to them once they are
 * loaded. Class summaries become pairs of link and name that pass through a Map keyed by link, so
 * two classes with the same lesson share one button. With no lessons, test papers or skill cards,
 * it renders nothing.
 */
import { missionCardsOf } from '../../content/seasons/lesson-materials.ts';
import { loadChecksToPrint } from '../../data/club/urgent-checks.ts';
import type { PlannerRecords } from '../../data/planning/planner-records.ts';
import {
  papersOfSession,
  skillCardsOfSession,
} from '../../rules/assessment/hub/assessment-blocks.ts';
import { cardLabel, missionCardKey } from '../../rules/course/cards/mission-cards.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { planTiming } from '../../rules/course/plan/plan-timing.ts';
import { isBaselinePlan } from '../../rules/course/plan/session-presets.ts';
import { lessonCode } from '../../rules/model/lesson-codes.ts';
import { shortLevelName } from '../../rules/model/levels.ts';
import type { ClassSummary } from '../../rules/planning/builder/class-summaries.ts';
import type { PlanDay } from '../../rules/planning/builder/plan-day.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import type { Planner } from './planner.ts';

interface PrintAndBringProps {
  planner: Planner;
  day: PlanDay;
  plan: LessonPlan;
  records: PlannerRecords;
  summaries: readonly ClassSummary[];
}

/** What the adults print for the plan. */
export function PrintAndBring({ planner, day, plan, records, summaries }: PrintAndBringProps) {
  // A station split that is switched off does not count, so quick cards and lesson papers show
  // only while the children really work in groups.
  const hasGroups = plan.blocks.some(
    block => block.block_type === 'station_split' && block.enabled,
  );
  // A baseline plan has no group papers of its own here, but counting it keeps the early return
  // below from hiding its script cards.
  const hasLessons = hasGroups || isBaselinePlan(plan);
  const { sessions, students } = records;
  const club = { config: day.config, sessions, students };
  const { sessionId } = planner;
  // Until this is loaded `due` has no value, so the rows first show what the plan alone asks for
  // and may gain papers later.
  const { value: due } = useRecords(async () => {
    // Goes through all results of the club, and the plan is of use without it.
    await afterPaint();
    // Without a stored session there is nothing to look up, and null gives the same result as
    // still loading.
    return sessionId !== null ? loadChecksToPrint(sessionId, { students, sessions }) : null;
  }, [sessionId, students]);
  // The papers depend on the session itself, so a day that has none yet gets an empty list, which
  // also hides the row for adults.
  const papers = day.session
    ? papersOfSession(plan.blocks, club, day.session, due?.isPlacementAsked)
    : [];
  // A missing answer counts as no skill check due; the plan's own blocks can still ask for the
  // cards.
  const skillCards = skillCardsOfSession(plan.blocks, due?.isSkillDue ?? false);
  // This return stays below the hook above, because hooks must run in the same order on each
  // render.
  if (!hasLessons && papers.length === 0 && !skillCards) return null;
  return (
    <div class="row">
      {(hasGroups || papers.length > 0) && (
        <p class="row" data-testid="children-papers">
          Print for the children:{' '}
          {papers.map(({ cards: { name, path } }) => (
            <LinkButton key={path} size="small" icon="print" href={href(path)}>
              {name}
            </LinkButton>
          ))}
          {hasGroups &&
            [...new Map([QUICK_CARDS, ...summaries.flatMap(papersOfClass)])].map(([link, name]) => (
              <LinkButton key={link} size="small" icon="print" href={link}>
                {name}
              </LinkButton>
            ))}
        </p>
      )}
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
    </div>
  );
}

/**
 * A pair of link and name, the same shape that `papersOfClass` gives. `as const` keeps it a tuple,
 * which the Map constructor needs. It stands first in the Map, so its button leads the group
 * papers.
 */
const QUICK_CARDS = [href('/print/club-cards', { part: 'sounds' }), 'Quick cards'] as const;

/** The card or the little book of each lesson that the class takes. */
function papersOfClass({ cls: { level }, kids, lessons }: ClassSummary) {
  // A class without children needs no paper, and the empty list vanishes in the caller's
  // `flatMap`.
  if (kids === 0) return [];
  // The stated return type keeps the pairs as tuples; without it the book's pair would widen to a
  // plain string array.
  return lessons.flatMap(({ pack, lesson }): (readonly [string, string])[] => {
    if (level === 'B1' || level === 'B2') {
      const link = href('/print/mini-books', { pack, level, lesson });
      return [[link, `Little book ${lessonCode(pack, level, lesson)}`]];
    }
    // Unlike the one book above, a lesson here gives as many links as it has cards, and possibly
    // none. The link holds only the card's key, so a card met in two lessons still gets one
    // button.
    return missionCardsOf(pack, level, lesson).map(card => [
      href('/print/club-cards', { card: missionCardKey(card.track, card.number) }),
      `Card ${cardLabel(card)} (${shortLevelName(level)})`,
    ]);
  });
}
