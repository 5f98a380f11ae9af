import { withField } from '../../base/fields.ts';
import { nextStamp } from '../../base/stamps.ts';
import type { AttendanceRecord } from './class-session.ts';

/*
 * Whether a child is here, and each answer that an adult has given beside that, count as they were changed last: whoever
 * changes the one on a phone may not have heard of the others.
 */

const ANSWERS = ['home_practised', 'returnee'] as const;

type Answer = (typeof ANSWERS)[number];

/** The mark with an answer, or without it where there is none. */
export function withAnswer<Key extends Answer>(
  mark: AttendanceRecord,
  answer: Key,
  value: AttendanceRecord[Key],
  { now, device_id }: { readonly now: string; readonly device_id: string },
): AttendanceRecord {
  const updated_at = nextStamp(now, mark.updated_at);
  const status = markedAt(mark);
  const changed_at = { ...mark.changed_at, status, [answer]: updated_at };
  return withField(
    { ...mark, changed_at, updated_at, updated_by_device: device_id },
    answer,
    value,
  );
}

/** Of two versions of one mark, the newer one with what was changed later in the other. */
export function withLaterParts(newer: AttendanceRecord, other: AttendanceRecord): AttendanceRecord {
  if (!newer.changed_at && !other.changed_at) return newer;
  const isMarkedLater = markedAt(other) > markedAt(newer);
  const [marked, rest] = isMarkedLater ? [other, newer] : [newer, other];
  const later = ANSWERS.filter(part => changedAt(rest, part) > changedAt(marked, part));
  const { updated_at, updated_by_device } = newer;
  const changed_at = {
    ...marked.changed_at,
    status: markedAt(marked),
    ...Object.fromEntries(later.map(part => [part, changedAt(rest, part)])),
  };
  return later.reduce((merged, part) => withField(merged, part, rest[part]), {
    ...marked,
    changed_at,
    updated_at,
    updated_by_device,
  });
}

function changedAt({ changed_at }: AttendanceRecord, part: Answer): string {
  return changed_at?.[part] ?? '';
}

/** Since when the child has counted as here, or as away. */
function markedAt({ changed_at, updated_at }: AttendanceRecord): string {
  return changed_at?.status ?? updated_at;
}
