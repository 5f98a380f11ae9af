import { computed, effect } from '@preact/signals';
import type { SaveQueueState } from '../../data/assessment/save-queue.ts';
import { showSaveFailure } from '../../shell/frame/save-failures.ts';
import { router } from '../../shell/routing/router.ts';
import type { PagePath } from '../../shell/session/permissions.ts';
import { session } from '../../shell/session/session.ts';
import { announceMerge } from '../../shell/windows/merges.ts';
import { askBeforeClosing } from '../../ui/ask-before-closing.ts';

interface FailingQueue {
  readonly hasFailed: boolean;
  readonly state: SaveQueueState;
  readonly advice: string;
  tryAgain(): Promise<void>;
}

/**
 * These pages say themselves that a record could not be stored. Once they are left or the device is
 * unlocked, it is tried again, and a banner tells for as long as that fails: a child's result would be
 * lost with the window.
 */
export function watchFailedSaves(queue: FailingQueue, pages: readonly PagePath[], text: string) {
  effect(() => (queue.state === 'saved' ? undefined : askBeforeClosing()));
  const isUntold = computed(() => queue.hasFailed && !pages.some(path => path === router.path));
  effect(() => {
    if (!isUntold.value || session.status === 'setup') return;
    let isOver = false;
    let hide: (() => void) | undefined;
    const tell = () => {
      if (!isOver) hide ??= showSaveFailure({ text: `${text} ${queue.advice}`.trim(), tryAgain });
    };
    const tryAgain = (): Promise<void> =>
      queue.tryAgain().then(() => {
        // The record may be stored while its child still lacks the level.
        if (queue.hasFailed) tell();
        // The page that is open now has read the records without this one.
        else announceMerge(() => router.path);
      }, tell);
    void tryAgain();
    const stopTrying = session.beforeLock(tryAgain);
    return () => {
      isOver = true;
      hide?.();
      stopTrying();
    };
  });
}
