/*
 * Lists the wrong items of a check, each with a row for noting what the child said. It draws
 * nothing until a planned part has a result, and nothing for a stopped check. The same rows go
 * into a fold or an open card, depending on whether the child is still reading.
 */
import { partResult } from '../../../rules/assessment/skill/part-results.ts';
import { plannedParts } from '../../../rules/assessment/skill/planned-parts.ts';
import { isChildReading } from '../../../rules/assessment/skill/skill-check.ts';
import type { SkillCheckForm } from '../../../rules/assessment/skill/skill-check-bank.ts';
import { wrongItems } from '../../../rules/assessment/skill/skill-views.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { MisreadRow } from './MisreadRow.tsx';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** What the child said for the items that went wrong, from the adult's memory. */
export function MisreadPanel({ run, form }: { run: SkillCheckVisit; form: SkillCheckForm }) {
  const check = run.outline.value;
  // One scored part is enough, so the panel can appear while others are still to come.
  const hasResult = plannedParts(check.planned_subtests).some(part =>
    partResult(check.subtests, part),
  );
  if (check.status === 'ABANDONED' || !hasResult) return null;
  const items = wrongItems(form, check);
  const title = 'After the child leaves: what did they say?';
  const rows = (
    <>
      <p class="muted">
        Optional. Add what the child said or why it went wrong. The weak list gets more exact.
      </p>
      {items.length === 0 && <p>No wrong items yet.</p>}
      {items.map(item => (
        <MisreadRow key={`${item.part} ${item.item_index}`} item={item} run={run} />
      ))}
    </>
  );
  // Folded beside a reading child, open afterwards. The change from Fold to Card mounts the rows
  // anew, so their refs and busy states start afresh.
  return isChildReading(check) ? (
    <Fold title={title} data-testid="misreads">
      {rows}
    </Fold>
  ) : (
    <Card title={title} data-testid="misreads">
      {rows}
    </Card>
  );
}
