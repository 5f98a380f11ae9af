/*
 * Loads the device's activity log, lists it in portions with a filter by action, and saves it as a
 * CSV file. The outer panel owns the loaded records and passes its `read` down, so that the list
 * can fetch the log again after adding to it. Filter and row count are local to the list and
 * affect only what is shown; the file holds all loaded entries.
 */
import { useSignal } from '@preact/signals';
import { CSV_MIME } from '../../base/csv-text.ts';
import { localDate } from '../../base/dates.ts';
import { loadActivityLog } from '../../data/settings/activity-log.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { useRecords } from '../../shell/use-records.ts';
import { AUDIT_ACTION_LABELS, AUDIT_ACTIONS, type AuditAction } from '../../store/audit-actions.ts';
import type { AuditEntry } from '../../store/audit-entries.ts';
import { auditLogCsv, filterAuditByAction } from '../../store/audit-log.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { saveBlob } from '../../ui/save-blob.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { useAction } from '../../ui/use-action.ts';
import { AuditRow } from './AuditRow.tsx';
import styles from './audit.module.css';

const ROWS_AT_A_TIME = 50;

export function ActivityLogPanel() {
  const records = useRecords(loadActivityLog, []);
  return (
    <Card title="Activity log" data-testid="activity-log">
      <p class={styles.lede}>
        What was done on this device: exports, imports, deleted children, teacher changes, class
        changes and more. Only the seat, the action and a record number are kept — no names. The
        newest 2,000 entries stay on this device only.
      </p>
      <Loaded records={records} what="the log">
        {entries =>
          entries.length > 0 ? <Log entries={entries} read={records.read} /> : <p>Nothing yet.</p>
        }
      </Loaded>
    </Card>
  );
}

function Log({ entries, read }: { entries: readonly AuditEntry[]; read: () => Promise<void> }) {
  const filter = useSignal<AuditAction | ''>('');
  const count = useSignal(ROWS_AT_A_TIME);
  const saving = useAction();
  // The empty choice becomes null, which stands for no filter.
  const chosen = filterAuditByAction(entries, filter.value || null);
  // Can fall below zero: with 61 entries the first 50 leave 11, and one more portion gives 61 −
  // 100 = −39. The button is therefore shown only above zero.
  const left = chosen.length - count.value;
  // Taken from all entries and not from the filtered ones, or choosing an action would remove the
  // other choices from the list.
  const occurring = new Set(entries.map(entry => entry.action));

  // The order matters. The file is made from the entries at hand, then the export is logged, then
  // the log is read again, so the new entry shows in the list but not in the file. If logging
  // fails, the file has already been handed over and the failure appears above the list.
  async function save(): Promise<void> {
    const name = `activity-log-${localDate()}.csv`;
    saveBlob(new File([auditLogCsv(entries)], name, { type: CSV_MIME }));
    // Records how many entries the file holds, its own not among them: 61 saved, 62 listed
    // afterwards.
    await writeAudit('AUDIT_LOG_EXPORT', null, { entries: entries.length });
    await read();
  }

  return (
    <>
      <div class={styles.tools}>
        <SelectField
          label="Show"
          beside
          data-testid="audit-filter"
          value={filter.value}
          options={[
            { value: '' as const, label: `Everything (${entries.length})` },
            ...AUDIT_ACTIONS.filter(action => occurring.has(action)).map(value => ({
              value,
              label: AUDIT_ACTION_LABELS[value],
            })),
          ]}
          onValue={action => {
            filter.value = action;
            // A new choice starts again with the first portion; otherwise rows opened under one
            // filter would stay open under the next.
            count.value = ROWS_AT_A_TIME;
          }}
        />
        <Button icon="save" data-testid="audit-save" onClick={() => saving.run('export', save)}>
          Save the log (CSV)
        </Button>
      </div>
      {saving.failure && <Alert tone="alert">{saving.failure}</Alert>}
      <ol class={styles.list}>
        {chosen.slice(0, count.value).map(entry => (
          <AuditRow key={entry.id} entry={entry} />
        ))}
      </ol>
      {left > 0 && (
        <div>
          <Button
            onClick={() => {
              count.value += ROWS_AT_A_TIME;
            }}
          >
            Show more ({left} left)
          </Button>
        </div>
      )}
    </>
  );
}
