import type { TeacherProfile } from '../store/profiles.ts';
import { Store } from '../store/store.ts';

export const TEST_PIN = '135790';

export interface MemoryStoreOptions {
  /** The time that the store's clock shows at first. */
  readonly now?: string;
  readonly teacher?: Partial<TeacherProfile>;
}

export interface MemoryStore {
  /** A real store, set up and unlocked, over a database of its own. */
  readonly store: Store;
  /** The database's name, to open it in a second `Store` as another window would. */
  readonly name: string;
  setNow(iso: string): void;
}

let count = 0;

/** An encrypted store for tests, with the cheapest PIN check that the store allows. */
export async function memoryStore(options: MemoryStoreOptions = {}): Promise<MemoryStore> {
  count += 1;
  const name = `test-${Date.now()}-${count}`;
  const clock = { now: options.now ?? '2026-01-17T08:00:00.000Z' };
  const store = secondWindow(name, () => clock.now);
  await store.initDevice({
    pin: TEST_PIN,
    deviceName: 'Test laptop',
    firstTeacher: { display_name: 'Ada', seat: 'T1', roles: ['ADMIN'], ...options.teacher },
  });
  return {
    store,
    name,
    setNow: iso => {
      clock.now = iso;
    },
  };
}

/** Another window's store over the same database, still locked. */
export function secondWindow(name: string, now = () => '2026-01-17T08:00:00.000Z'): Store {
  return new Store({
    name,
    now: () => new Date(now()),
    calibrateKdf: async () => 0,
    caches: null,
    storage: null,
  });
}
