import { isTouchDevice } from '../../base/touch-device.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { WriteOptions } from '../../store/write-ops.ts';

/**
 * Applies one change to a session as it is stored now and gives the stored result; null when the
 * session is gone. Writes also when nothing changed: callers who know that test first.
 */
export async function updateSession(
  sessionId: string,
  change: (session: ClassSession) => ClassSession,
  store: Store = getStore(),
  options: WriteOptions = {},
): Promise<ClassSession | null> {
  const device_id = await store.deviceId();
  const changed = (stored: ClassSession) =>
    stampDetails(stored, change(stored), store.nowIso(), !isTouchDevice(), device_id);
  return changeRecord(store, 'classSessions', sessionId, changed, options);
}
