/*
 * Heads a part with its label, a button that opens the child's view and an optional hint about the
 * card. The button appears for grid parts alone, the same test by which the screen decides whether
 * there is a card to show, so the two must stay in step.
 */
import { isGridPart } from '../../../../rules/assessment/skill/part-rows.ts';
import { skillCardHint } from '../../../../rules/assessment/skill/skill-cards.ts';
import type { SkillCheckForm } from '../../../../rules/assessment/skill/skill-check-bank.ts';
import type {
  SkillCheckPart,
  SkillCheckPurpose,
} from '../../../../rules/assessment/skill/skill-enums.ts';
import { PART_LABELS } from '../../../../rules/assessment/skill/skill-views.ts';
import { Button } from '../../../../ui/buttons/Button.tsx';
import styles from './PartHead.module.css';

interface PartHeadProps {
  form: SkillCheckForm;
  part: SkillCheckPart;
  purpose: SkillCheckPurpose;
  onChildView: () => void;
}

/** Names the part and what the child reads from. */
export function PartHead({ form, part, purpose, onChildView }: PartHeadProps) {
  // Depends on the purpose as well as the form and part; when it comes back empty, the paragraph
  // is left out altogether.
  const hint = skillCardHint(form, part, purpose);
  return (
    <div class={styles.head}>
      <h3>{PART_LABELS[part]}</h3>
      {isGridPart(part) && (
        <Button size="small" onClick={onChildView}>
          Show to child
        </Button>
      )}
      {hint && (
        <p class="muted" data-testid="skill-card-hint">
          {hint}
        </p>
      )}
    </div>
  );
}
