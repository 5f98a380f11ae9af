import { withField } from '../../../base/fields.ts';
import { mergeBlocksDone } from '../../course/run/finished-blocks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { mergeTable } from './merge-table.ts';
import { compareStamps, compareTimes, pickNewer } from './pick-newer.ts';

/**
 * Attendance merges mark by mark and finished blocks block by block. Everything else (plan, timeline,
 * review) comes from the version in which it was changed last, whoever ticked a child since.
 */
export function mergeSession(local: ClassSession, incoming: ClassSession): ClassSession {
  const { updated_at, updated_by_device } = compareStamps(incoming, local) > 0 ? incoming : local;
  const { merged: attendance_records } = mergeTable(
    local.attendance_records,
    incoming.attendance_records,
    mark => mark.student_id,
    pickNewer,
  );
  return withField(
    { ...newerDetails(local, incoming), attendance_records, updated_at, updated_by_device },
    'blocks_done',
    mergeBlocksDone(local.blocks_done, incoming.blocks_done),
  );
}

/**
 * A version without `details_at` is still as it was made, so any change is newer. Its `updated_at`
 * is no substitute: every tick moves that.
 */
function newerDetails(local: ClassSession, incoming: ClassSession): ClassSession {
  const order = compareTimes(incoming.details_at, local.details_at);
  if (order !== 0) return order > 0 ? incoming : local;
  return pickNewer(detailsOf(local), detailsOf(incoming));
}

function detailsOf({ blocks_done: _, ...session }: ClassSession): ClassSession {
  return { ...session, attendance_records: [] };
}
