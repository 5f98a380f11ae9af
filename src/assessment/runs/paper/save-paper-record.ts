import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { getStore } from '../../../store/store.ts';
import { giveResult } from '../finish-run.ts';

/** Stores a typed sheet and brings the child up to date with it. Fails with a sentence to show. */
export async function savePaperRecord(record: Assessment): Promise<void> {
  const store = getStore();
  const { device_id } = await store.getDevice();
  await giveResult(await store.assessments.put({ ...record, device_id }));
}
