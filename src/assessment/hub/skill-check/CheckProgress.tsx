/*
 * Draws the skill check as a list with one cell for each row of `skillCheckOverview`. The child's
 * group and level give the track, and the track, the form and the check together give the rows. A
 * cell then shows its halves side by side, so the judging stays in the rules and only the drawing
 * is here.
 */
import { skillCheckTrack } from '../../../rules/assessment/skill/planned-parts.ts';
import type { SkillCheckForm } from '../../../rules/assessment/skill/skill-check-bank.ts';
import {
  PART_STATUS_LABELS,
  type SkillCheckHalf,
  type SkillCheckRow,
  skillCheckOverview,
} from '../../../rules/assessment/skill/skill-views.ts';
import { classNames } from '../../../ui/class-names.ts';
import styles from './CheckProgress.module.css';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** How each skill stands, with the gaps in red. */
export function CheckProgress({ run, form }: { run: SkillCheckVisit; form: SkillCheckForm }) {
  const { current_group, current_level } = run.child.value;
  const track = skillCheckTrack(current_group, current_level);
  return (
    <ul class={styles.cells} aria-label="Skill check progress" data-testid="progress">
      {skillCheckOverview(form, run.outline.value, track).map(row => (
        <Cell key={row.id} row={row} />
      ))}
    </ul>
  );
}

/**
 * A skill that isn't planned keeps its cell and gets the class `off`. A row without a status is
 * marked NONE for the tests, and the star is hidden from screen readers.
 */
function Cell({ row }: { row: SkillCheckRow }) {
  return (
    <li
      class={classNames(styles.cell, row.gap && styles.gap, !row.planned && styles.off)}
      data-testid="progress-cell"
      data-subtest={row.id}
      data-status={row.status ?? 'NONE'}
    >
      <span class={styles.title}>
        {row.label}
        {row.id === 'subtest3_blend' && <span aria-hidden="true"> ★</span>}
      </span>
      <span>
        {row.halves.map((half, position) => (
          <Half key={half.part} half={half} isFirst={position === 0} />
        ))}
      </span>
    </li>
  );
}

/**
 * The bar goes before a half that isn't the first, so two halves read “a | b” and a single one has
 * no bar.
 */
function Half({ half: { summary, status }, isFirst }: { half: SkillCheckHalf; isFirst: boolean }) {
  return (
    <>
      {!isFirst && ' | '}
      {summary}
      {status && (
        <>
          {' '}
          <b>{PART_STATUS_LABELS[status]}</b>
        </>
      )}
    </>
  );
}
