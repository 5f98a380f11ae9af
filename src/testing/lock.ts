import { render } from 'preact';
import { session } from '../shell/session/session.ts';
import { TEST_PIN } from './memory-store.ts';
import { effectsDone } from './mount.tsx';

/** Locks the device, which takes the page in `host` away, and unlocks it as the same adult. */
export async function lockAndUnlock(host?: Element): Promise<void> {
  const { teacher_id } = session.teacher!;
  await session.lock();
  if (host) render(null, host);
  // The page's effects end with the next frame, and no adult types a PIN that fast.
  await effectsDone();
  await session.unlock(teacher_id, TEST_PIN);
}
