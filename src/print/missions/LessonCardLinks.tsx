import { Fragment } from 'preact';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { TestPapers } from '../../rules/assessment/hub/assessment-blocks.ts';
import type { ClubChildren } from '../../rules/club/classes/taught-levels.ts';
import type { LessonsBySlot } from '../../rules/course/plan/lessons/lessons-by-slot.ts';
import { lessonCards } from '../../rules/print/lesson-cards.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';

interface LessonCardLinksProps {
  lessons: LessonsBySlot;
  club: ClubChildren;
  label?: string;
  /** The children are assessed that day. */
  papers?: TestPapers | null;
}

/** The cards that a plan or a prompt names, each one press away from its sheet. */
export function LessonCardLinks({
  lessons,
  club,
  label = 'Print for the children',
  papers = null,
}: LessonCardLinksProps) {
  const cards = lessonCards(lessons, club, seasonRegistry.mission_cards);
  if (cards.length === 0 && !papers) return null;
  return (
    <p class="row" data-testid="lesson-cards">
      {label}:{' '}
      {papers && (
        <LinkButton size="small" icon="print" href={href(papers.cards.path)}>
          {papers.cards.name}
        </LinkButton>
      )}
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
          {sounds && <span data-testid="quick-card-sounds">(old sounds: {sounds})</span>}
        </Fragment>
      ))}
    </p>
  );
}
