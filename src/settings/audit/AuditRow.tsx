/*
 * Renders one audit entry as a list item with its time, the action's label, the seat or "No seat",
 * the last eight characters of the target's id and a details text.
 */
import { formatDate, localDate } from '../../base/dates.ts';
import { seatLabelOrNull } from '../../rules/model/seats.ts';
import { AUDIT_ACTION_LABELS } from '../../store/audit-actions.ts';
import type { AuditEntry } from '../../store/audit-entries.ts';
import { auditDetailsText } from '../../store/audit-log.ts';
import styles from './audit.module.css';

export function AuditRow({
  entry: { at, action, seat, target_id, details },
}: {
  entry: AuditEntry;
}) {
  // The clock time below is cut from toTimeString, which starts with the device's local HH:MM:SS,
  // so five characters leave HH:MM.
  const time = new Date(at);
  // An empty text leaves its span out of the row.
  const detailsText = auditDetailsText(details);
  return (
    <li data-testid="audit-entry" data-action={action}>
      <div class={styles.entry}>
        <time dateTime={at}>
          {formatDate(localDate(time))}, {time.toTimeString().slice(0, 5)}
        </time>
        <strong>{AUDIT_ACTION_LABELS[action]}</strong>
        <span>{seatLabelOrNull(seat) ?? 'No seat'}</span>
        {target_id && <span title={target_id}>#{target_id.slice(-8)}</span>}
        {detailsText && <span>{detailsText}</span>}
      </div>
    </li>
  );
}
