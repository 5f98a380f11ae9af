/*
 * Renders one row of print links for a stored session, each a pair of link and name. A baseline
 * plan lists the test papers and the script cards; another plan lists the script cards, the quick
 * cards and the papers of each class's lessons. The pairs go through a Map keyed by link before
 * they become buttons, so a repeated paper shows once, at its first place.
 */
import { missionCardsOf } from '../../content/seasons/lesson-materials.ts';
import { cardLabel, missionCardKey } from '../../rules/course/cards/mission-cards.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { planTiming } from '../../rules/course/plan/plan-timing.ts';
import { isBaselinePlan } from '../../rules/course/plan/session-presets.ts';
import { lessonCode } from '../../rules/model/lesson-codes.ts';
import { shortLevelName } from '../../rules/model/levels.ts';
import type { ClassSummary } from '../../rules/planning/builder/class-summaries.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { useLinkedSection } from '../../shell/routing/use-linked-section.ts';

interface PrintLinksProps {
  sessionId: string;
  plan: LessonPlan;
  summaries: readonly ClassSummary[];
}

/**
 * The link comes first because it is the Map key that removes repeats and also the key of the
 * button.
 */
type PaperLink = readonly [link: string, name: string];

/** The dashboard's to-do leads here. */
const PAPERS = 'papers';

const TEST_PAPERS: readonly PaperLink[] = [
  [href('/print/cards'), 'Placement cards'],
  [href('/print/sheet'), 'Record sheets'],
];
const QUICK_CARDS: PaperLink = [href('/print/club-cards', { part: 'sounds' }), 'Quick cards'];

/** What the adults print for the session. */
export function PrintLinks({ sessionId, plan, summaries }: PrintLinksProps) {
  // The name given here must stay equal to the `id` of the paragraph below, or a link to this
  // section finds nothing to show.
  useLinkedSection(PAPERS);
  // A ready-made plan that nobody has changed is printed by its length.
  const length = `${planTiming(plan).total_min}`;
  // The session and the plan's total minutes both go into the link, so a change of length changes
  // the link too.
  const scriptCards: PaperLink = [
    href('/print/club-script', { session: sessionId, length }),
    'Script cards',
  ];
  // A baseline plan takes nothing from the summaries, so lessons that a class may still list bring
  // no cards here.
  const papers = isBaselinePlan(plan)
    ? [...TEST_PAPERS, scriptCards]
    : [scriptCards, QUICK_CARDS, ...summaries.flatMap(papersOfClass)];
  return (
    <p id={PAPERS} class="row" data-testid="plan-papers">
      {/* Two classes of a level may take the same lesson. */}
      {[...new Map(papers)].map(([link, name]) => (
        <LinkButton key={link} size="small" icon="print" href={link}>
          {name}
        </LinkButton>
      ))}
    </p>
  );
}

/** The card or the little book of each lesson that the class takes. */
function papersOfClass({ cls: { level }, kids, lessons }: ClassSummary): PaperLink[] {
  // A class with no children adds nothing to the row.
  if (kids === 0) return [];
  return lessons.flatMap(({ pack, lesson }): PaperLink[] => {
    // These two levels get one book per lesson. The level is part of the link, so a B1 and a B2
    // class on the same lesson keep separate books.
    if (level === 'B1' || level === 'B2') {
      const link = href('/print/mini-books', { pack, level, lesson });
      return [[link, `Little book ${lessonCode(pack, level, lesson)}`]];
    }
    // Other levels get one link per card of the lesson, so a lesson without cards adds none.
    return missionCardsOf(pack, level, lesson).map(card => [
      href('/print/club-cards', { card: missionCardKey(card.track, card.number) }),
      `Mission card ${cardLabel(card)} (${shortLevelName(level)})`,
    ]);
  });
}
