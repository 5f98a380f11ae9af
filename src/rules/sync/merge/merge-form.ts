import type { VrnhFormRecord } from '../../model/vrnh-form-record.ts';
import { pickNewer } from './pick-newer.ts';

/** A finished form stays finished: a draft of it changed later on another device lacks most of its answers. */
export function mergeForm(local: VrnhFormRecord, incoming: VrnhFormRecord): VrnhFormRecord {
  if (local.status === incoming.status) return pickNewer(local, incoming);
  return local.status === 'FINAL' ? local : incoming;
}
