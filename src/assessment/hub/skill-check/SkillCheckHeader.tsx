import { skillCheckTrack } from '../../../rules/assessment/skill/planned-parts.ts';
import { hasSkillCheckBegun } from '../../../rules/assessment/skill/skill-check.ts';
import { SKILL_CHECK_FORMS } from '../../../rules/assessment/skill/skill-enums.ts';
import { skillCheckFormLabel, trackName } from '../../../rules/assessment/skill/skill-views.ts';
import { href } from '../../../shell/routing/router.ts';
import { BackLink } from '../../../ui/buttons/BackLink.tsx';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { PrivatePill } from '../../../ui/status/PrivatePill.tsx';
import { boardHref } from '../../runs/board-href.ts';
import styles from './SkillCheckHeader.module.css';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** Who is checked and with which form. */
export function SkillCheckHeader({ run }: { run: SkillCheckVisit }) {
  const check = run.outline.value;
  const { display_name, current_group, current_level } = run.child.value;
  const title = check.purpose === 'MOVE_UP_CHECK' ? '30-second made-up word check' : 'Skill check';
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
        {title}: {display_name} ({trackName(skillCheckTrack(current_group, current_level))})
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
