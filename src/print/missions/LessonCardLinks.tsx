import { Fragment } from 'preact';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { TestPapers } from '../../rules/assessment/hub/assessment-blocks.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { isClubShow } from '../../rules/club/classes/show-families.ts';
import { type ClubChildren, levelsOfOneChild } from '../../rules/club/classes/taught-levels.ts';
import type { LessonsBySlot } from '../../rules/course/plan/lessons/lessons-by-slot.ts';
import { type OnlyChild, onlyChildNote } from '../../rules/course/run/only-child.ts';
import { lessonCards } from '../../rules/print/lesson-cards.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';

interface LessonCardLinksProps {
  lessons: LessonsBySlot;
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
  club,
  label = 'Print for the children',
  papers = [],
  ofOne = levelsOfOneChild(club),
}: LessonCardLinksProps) {
  const cards = lessonCards(lessons, club, seasonRegistry.mission_cards);
  const isShow = isClubShow(lessons, planClasses(club.teams));
  if (cards.length + papers.length === 0 && !isShow) return null;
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
      {cards.length > 0 && ofOne.length > 0 && (
        <span data-testid="only-child">{onlyChildNote(ofOne)}</span>
      )}
    </p>
  );
}
