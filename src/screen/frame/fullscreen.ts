import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { FILL_AGAIN } from '../../shell/windows/big-screen-window.ts';

interface KeyboardLock {
  keyboard?: { lock?(keys: string[]): Promise<void> };
}

/** Follows the window, also when the system ends full screen. */
export function useIsFullscreen(): boolean {
  const isFullscreen = useSignal(Boolean(document.fullscreenElement));
  useEffect(() => {
    const follow = () => {
      isFullscreen.value = Boolean(document.fullscreenElement);
    };
    document.addEventListener('fullscreenchange', follow);
    return () => document.removeEventListener('fullscreenchange', follow);
  }, []);
  return isFullscreen.value;
}

/** With `keepEscape` the Escape key reaches the page in full screen, where the platform allows it. */
export async function toggleFullscreen({ keepEscape = false } = {}): Promise<void> {
  if (document.fullscreenElement) return leaveFullscreen();
  return enterFullscreen(keepEscape);
}

async function enterFullscreen(keepEscape: boolean): Promise<void> {
  try {
    await document.documentElement.requestFullscreen();
    if (keepEscape) await (navigator as KeyboardLock).keyboard?.lock?.(['Escape']);
  } catch {
    // Refused: the page works as well in its window.
  }
}

export async function leaveFullscreen(): Promise<void> {
  if (document.fullscreenElement) await document.exitFullscreen().catch(() => undefined);
}

/** The browser ends full screen a moment after the message, and the right that comes with it lasts as short. */
const FILL_AGAIN_MS = 1000;

addEventListener('message', ({ origin, data }) => {
  if (origin !== location.origin || data !== FILL_AGAIN) return;
  const fillAgain = () => void enterFullscreen(false);
  if (!document.fullscreenElement) return fillAgain();
  const signal = AbortSignal.timeout(FILL_AGAIN_MS);
  document.addEventListener('fullscreenchange', fillAgain, { once: true, signal });
});
