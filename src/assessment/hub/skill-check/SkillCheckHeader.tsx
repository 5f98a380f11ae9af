/*
 * Draws the head of a skill check: the way back, the title with the child's name and the choice of
 * form. It holds no state and derives what it shows from the visit's check and child. Whether the
 * child is reading from the screen decides how much is in sight: the name goes through
 * nameInSight, the track is hidden, and the age goes once the check has begun.
 */
import { formatDate, localDate } from '../../../base/dates.ts';
import { skillCheckTrack } from '../../../rules/assessment/skill/planned-parts.ts';
import {
  checkOpenSince,
  hasSkillCheckBegun,
  isChildReading,
} from '../../../rules/assessment/skill/skill-check.ts';
import { SKILL_CHECK_FORMS } from '../../../rules/assessment/skill/skill-enums.ts';
import { skillCheckFormLabel, trackName } from '../../../rules/assessment/skill/skill-views.ts';
import { BackLink } from '../../../shell/routing/BackLink.tsx';
import { href } from '../../../shell/routing/router.ts';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { PrivatePill } from '../../../ui/status/PrivatePill.tsx';
import { boardHref } from '../../runs/board-href.ts';
import { nameInSight } from '../../runs/result/child-looks-on.ts';
import styles from './SkillCheckHeader.module.css';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** Who is checked and with which form. */
export function SkillCheckHeader({ run }: { run: SkillCheckVisit }) {
  const check = run.outline.value;
  const child = run.child.value;
  // A check that is not open from before gives no date, and the note is left out.
  const since = checkOpenSince(check, localDate());
  // Other purposes, such as TRIGGERED and ON_DEMAND, share the plain title.
  const title = check.purpose === 'MOVE_UP_CHECK' ? '30-second made-up word check' : 'Skill check';
  // The form is locked once the check has begun or is no longer in progress. Marks are kept by
  // item index, so under another form index 3 would point to a different item.
  return (
    <header class={styles.header}>
      <div class={styles.way}>
        {run.board ? (
          <BackLink href={boardHref(run.board)}>To assess</BackLink>
        ) : (
          <BackLink href={href('/students')}>All children</BackLink>
        )}
        <PrivatePill />
      </div>
      <h1 class={styles.title} data-testid="skill-title">
        {title}: {nameInSight(child, isChildReading(check))}{' '}
        <span hidden={isChildReading(check)}>
          ({trackName(skillCheckTrack(child.current_group, child.current_level))})
        </span>{' '}
        <small class="muted">
          {child.learner_code}
          {/* Another child of that name may have come. */}
          {!(isChildReading(check) && hasSkillCheckBegun(check)) && `, ${child.age_years} years`}
        </small>
        {since && (
          <small class="muted" data-testid="open-since">
            {' '}
            · open since {formatDate(since)}
          </small>
        )}
      </h1>
      <SelectField
        label="Form"
        labelHidden
        value={check.form_id}
        onValue={run.chooseForm}
        options={SKILL_CHECK_FORMS.map(id => ({
          value: id,
          label: `${skillCheckFormLabel(id)} (parallel)`,
        }))}
        disabled={check.status !== 'IN_PROGRESS' || hasSkillCheckBegun(check)}
        data-testid="form-select"
      />
    </header>
  );
}
