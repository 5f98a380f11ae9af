/*
 * Lists the teaching moves, one card each, under a lead marked as a draft. The cards follow the
 * order of `TEACHING_MOVES`, and a move's id becomes its card's id, which is what a `section` in
 * the address refers to.
 */
import {
  TEACHING_MOVES,
  TEACHING_MOVES_LEAD,
  type TeachingMove,
} from '../../content/guides/teaching-moves.ts';
import { DRAFT_TAG } from '../../rules/course/buddies/mentors.ts';
import { router } from '../../shell/routing/router.ts';
import { useLinkedSection } from '../../shell/routing/use-linked-section.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { GuideLines, GuideText } from './GuideText.tsx';
import styles from './guides.module.css';
import { PairTable } from './PairTable.tsx';
import { TaggedTitle } from './TaggedTitle.tsx';

export function GuideTeaching() {
  // Without a `section` in the address the hook gets an empty string, as hooks must run on each
  // render and cannot be skipped.
  useLinkedSection(router.query.get('section') ?? '');
  return (
    <div class="page page-cards" data-testid="guide-teaching">
      <Card>
        <TaggedTitle title="Teaching moves" tag={DRAFT_TAG} tagTestid="tm-draft" />
        <p>{TEACHING_MOVES_LEAD}</p>
      </Card>
      {TEACHING_MOVES.map(move => (
        <Move key={move.id} move={move} />
      ))}
    </div>
  );
}

/**
 * Steps are numbered because their order matters, and the notes beside them are not. The table is
 * optional.
 */
function Move({ move: { id, title, why, steps, notes, table } }: { move: TeachingMove }) {
  return (
    <Card id={id} aria-labelledby={`tm-${id}`} data-testid="tm-section" data-id={id}>
      <h2 id={`tm-${id}`}>{title}</h2>
      <p>{why}</p>
      <div class={styles.beside}>
        <GuideLines lines={steps} isNumbered />
        <ul class={styles.notes}>
          {notes.map(({ head, text }) => (
            <li key={head}>
              <strong>{head}.</strong> <GuideText text={text} />
            </li>
          ))}
        </ul>
      </div>
      {table && <PairTable {...table} testid="tm-table" />}
    </Card>
  );
}
