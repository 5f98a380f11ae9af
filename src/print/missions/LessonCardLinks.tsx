/*
 * Draws one row of print links: test papers first, then the cards of the lesson, then certificates
 * when a show is due. The plan, the classes and the cohort's settings decide which children are
 * taught, and that result feeds both the choice of cards and the note about children without a
 * partner. Without a plan the whole club counts as taught. If there is nothing to print, no row is
 * drawn.
 */
import { Fragment } from 'preact';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { TestPapers } from '../../rules/assessment/hub/assessment-blocks.ts';
import {
  areGroupsTogether,
  childrenTaughtIn,
  hasGroupLessons,
} from '../../rules/club/classes/group-rounds.ts';
import { isClubShow } from '../../rules/club/classes/show-families.ts';
import {
  type ClubChildren,
  levelsOfOneChild,
  planClassesOf,
} from '../../rules/club/classes/taught-levels.ts';
import { decidingClasses } from '../../rules/course/plan/deciding-classes.ts';
import { isGroupRound, type LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import type { LessonsBySlot } from '../../rules/course/plan/lessons/lessons-by-slot.ts';
import { type OnlyChild, onlyChildNote } from '../../rules/course/run/only-child.ts';
import { lessonCards, withoutTables } from '../../rules/print/lesson-cards.ts';
import { isHomeOnPaper } from '../../shell/device.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session as signedIn } from '../../shell/session/session.ts';

interface LessonCardLinksProps {
  lessons: LessonsBySlot;
  plan: LessonPlan | null | undefined;
  club: ClubChildren;
  label?: string;
  /** The children are assessed that day. */
  papers?: readonly TestPapers[];
  /** They have no partner, though the cards are for two. */
  ofOne?: readonly OnlyChild[];
}

/** The cards that a plan or a prompt names, each one press away from its sheet. */
export function LessonCardLinks({
  lessons,
  plan,
  club,
  label = 'Print for the children',
  papers = [],
  ofOne,
}: LessonCardLinksProps) {
  const classes = planClassesOf(club);
  // The settings come from the signed-in session, not from the props, and stay undefined while
  // there is no cohort.
  const config = signedIn.cohort?.config;
  const taught = plan ? childrenTaughtIn({ config, plan, classes }, plan.blocks, club) : club;
  // Either condition is enough to keep the full list. It goes through `withoutTables` only when
  // `isHomeOnPaper` is false and the groups are together; a missing plan is asked about as an
  // empty list of blocks.
  const hasTables = isHomeOnPaper() || !areGroupsTogether(config, plan?.blocks ?? []);
  const ofLesson = hasGroupLessons(plan)
    ? lessonCards(lessons, taught, seasonRegistry.mission_cards)
    : [];
  const cards = hasTables ? ofLesson : withoutTables(ofLesson);
  // Without group rounds the lesson, and the show with it, waits for the next session.
  const hasGroups = !plan || plan.blocks.some(block => block.enabled && isGroupRound(block));
  // Both must hold. A plan whose only group round is disabled gives no certificates, even when the
  // lessons have reached the show.
  const isShow = hasGroups && isClubShow(lessons, decidingClasses(classes, plan, config));
  // Papers or a show are enough for a row: no cards and one paper still draw it. Leaving here
  // keeps the label from standing without links.
  if (cards.length + papers.length === 0 && !isShow) return null;
  // A caller's `ofOne` replaces the computed levels, and even an empty list does so, since `??`
  // gives way only to null and undefined. The note also needs a card in the row, so papers alone
  // never bring it.
  const alone = ofOne ?? levelsOfOneChild(taught);
  return (
    <p class="row" data-testid="lesson-cards">
      {label}:{' '}
      {papers.map(({ cards: { name, path } }) => (
        <LinkButton key={path} size="small" icon="print" href={href(path)}>
          {name}
        </LinkButton>
      ))}
      {cards.map(({ name, query, sounds }) => (
        <Fragment key={name}>
          <LinkButton
            size="small"
            icon="print"
            href={href('/print/club-cards', query)}
            data-testid="lesson-card"
          >
            {name}
          </LinkButton>
          {sounds && (
            <span data-testid="quick-card-sounds">
              (print once for all lessons; this time: {sounds})
            </span>
          )}
        </Fragment>
      ))}
      {isShow && (
        <LinkButton
          size="small"
          icon="print"
          href={href('/print/certificates')}
          data-testid="certificates"
        >
          Certificates
        </LinkButton>
      )}
      {cards.length > 0 && alone.length > 0 && (
        <span data-testid="only-child">{onlyChildNote(alone)}</span>
      )}
    </p>
  );
}
