import type { LoginEntry } from '../store/profiles.ts';
import { getStore, type Store } from '../store/store.ts';

/** The adults who can sign in here; readable while the store is locked. */
export function loadLoginEntries(): Promise<LoginEntry[]> {
  return getStore().listTeachersForLogin();
}

export interface DeviceFacts {
  readonly device_id: string;
  /** The adults with a profile on this device. */
  readonly teachers: readonly LoginEntry[];
}

export async function loadDeviceFacts(store: Store = getStore()): Promise<DeviceFacts> {
  const [{ device_id }, teachers] = await Promise.all([
    store.getDevice(),
    store.listTeachersForLogin(),
  ]);
  return { device_id, teachers };
}

/** Asks the browser to keep the application's data when space runs low. */
export async function protectStorage(): Promise<'granted' | 'refused' | 'unable'> {
  try {
    const granted = await getStore().requestPersist();
    return granted === null ? 'unable' : granted ? 'granted' : 'refused';
  } catch (error) {
    console.error('Could not ask for protected storage', error);
    return 'unable';
  }
}

export async function isStorageProtected(): Promise<boolean> {
  return (
    (await getStore()
      .isPersisted()
      .catch(() => null)) === true
  );
}
