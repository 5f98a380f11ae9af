import { localDate } from '../../base/dates.ts';
import { getStore } from '../../store/store.ts';
import { DEMO_PIN } from '../build-settings.ts';
import { type Services, services } from './services.ts';

/** Replaces all data by the sample club: from its saved snapshot if there is one, which is faster. */
export async function fillWithSampleData(loader: Services['loadSampleData']): Promise<void> {
  const restoreSnapshot = await services.restoreSampleSnapshot?.();
  if (!(await restoreSnapshot?.(getStore()))) {
    const loadSampleData = await loader();
    await loadSampleData(DEMO_PIN, getStore(), { upcomingFrom: localDate() });
  }
  // The lock screen's script does without it.
  const { storedHelperAddress } = await import('../phones/helper-address.ts');
  storedHelperAddress.write(null);
}
