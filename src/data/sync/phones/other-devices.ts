import { localDate } from '../../../base/dates.ts';
import { isRealAssessment } from '../../../rules/assessment/placement/latest-results.ts';
import {
  type ListDigest,
  listDigest,
  type SentList,
} from '../../../rules/devices/packs/sent-list.ts';
import type { SyncBundle } from '../../../rules/sync/bundle/sync-bundle.ts';
import { getStore } from '../../../store/store.ts';

const EXCHANGES: readonly string[] = ['EXPORT_QR', 'EXPORT_FILE', 'IMPORT_MERGE'];
/** Phones get a list nearly every week. One without a successor was a trial, or for another laptop. */
const SENT_COUNTS_MS = 4 * 7 * 86_400_000;
const SENT_LIST = 'sent_list';
export const RESTORED_WITH_PHONES = 'restored_with_phones';

interface NotedList extends ListDigest {
  /** What each phone knows whose records were merged since the list was sent, by device. */
  readonly of_phones?: Readonly<Record<string, ListDigest>>;
}

/** Whether the club has other devices, as far as this one knows. */
export async function hasMetOtherDevices(): Promise<boolean> {
  return (await exchangesWithPhones()) !== null;
}

/** What other devices know by the last children's list from here; null where the club seems to have none. */
export async function lastSentList(): Promise<SentList | null> {
  const all = await exchangesWithPhones();
  if (!all) return null;
  const sent = all.filter(
    ({ action, details }) => action !== 'IMPORT_MERGE' && details.kind === 'ROSTER',
  );
  const at = lastTimeOf(sent) ?? '';
  const noted = (await getStore().meta(SENT_LIST)) as NotedList | undefined;
  if (!noted) return { at };
  const { of_phones = {}, ...digest } = noted;
  return { at, digest, ofPhones: Object.values(of_phones) };
}

/**
 * Once a bundle is sent, keeps what a children's list in it has told. Gives a function for a file that turns out not to
 * have been saved. Never fails: the list is sent, and phones that seem to lack it only get it once more.
 */
export async function noteSentList(bundle: SyncBundle): Promise<() => Promise<void>> {
  if (bundle.kind !== 'ROSTER') return async () => {};
  const store = getStore();
  const { students = [], teams = [], class_sessions: sessions = [] } = bundle;
  const digest = listDigest({ students, teams, sessions }, localDate());
  try {
    const before = (await store.meta(SENT_LIST)) ?? { classes: '', here: '' };
    await store.setMeta(SENT_LIST, digest);
    return () => store.setMeta(SENT_LIST, before);
  } catch (error) {
    console.error('Could not note what the list has told', error);
    return async () => {};
  }
}

/**
 * Once a phone's records are merged, keeps what its adult knows of today: that phone needs no list for it. Never fails:
 * the records are stored.
 */
export async function noteListOfPhone(bundle: SyncBundle): Promise<void> {
  const store = getStore();
  try {
    const sent = (await store.meta(SENT_LIST)) as NotedList | undefined;
    if (!sent) return;
    const { students, teams = [], class_sessions: sessions = [] } = bundle;
    const known = listDigest({ students: students ?? [], teams, sessions }, localDate());
    // Results tell nothing of the classes: there it knows the last list.
    const ofPhone = students ? known : { ...known, classes: sent.classes };
    const of_phones = { ...sent.of_phones, [bundle.from_device]: ofPhone };
    await store.setMeta(SENT_LIST, { ...sent, of_phones });
  } catch (error) {
    console.error('Could not note what the phone knows', error);
  }
}

/** When the last children's list came, if this device has placed children since; else null. */
export async function listBeforeResults(cohort_id: string): Promise<string | null> {
  const store = getStore();
  const [all, device_id, assessments] = await Promise.all([
    exchanges(),
    store.deviceId(),
    store.assessments.query({ cohort_id }),
  ]);
  const lists = all.filter(
    ({ action, details }) => action === 'IMPORT_MERGE' && details.kind === 'ROSTER',
  );
  const at = lastTimeOf(lists);
  const own = assessments.filter(each => each.device_id === device_id && isRealAssessment(each));
  return at && own.some(({ completed_at }) => completed_at && completed_at > at) ? at : null;
}

/** Null where nothing speaks for phones. */
async function exchangesWithPhones() {
  const all = await exchanges();
  const since = new Date(Date.now() - SENT_COUNTS_MS).toISOString();
  const hasPhones =
    all.some(({ action, at }) => action === 'IMPORT_MERGE' || at >= since) ||
    (await getStore().meta(RESTORED_WITH_PHONES)) === true;
  return hasPhones ? all : null;
}

async function exchanges() {
  const log = await getStore().auditLog();
  return log.filter(({ action, details }) => EXCHANGES.includes(action) && details.kind !== 'FULL');
}

function lastTimeOf(entries: readonly { readonly at: string }[]): string | undefined {
  return entries
    .map(({ at }) => at)
    .sort()
    .at(-1);
}
