import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { FILL_AGAIN } from '../../shell/windows/big-screen-window.ts';

interface KeyboardLock {
  keyboard?: { lock?(keys: string[]): Promise<void> };
}

interface ScreenDetails {
  screens: PlacedScreen[];
  currentScreen: PlacedScreen;
}

interface OtherScreens {
  getScreenDetails?(): Promise<ScreenDetails>;
}

interface PlacedScreen extends Screen {
  availLeft: number;
  availTop: number;
  /** The laptop's own display. */
  isInternal?: boolean;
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

async function enterFullscreen(keepEscape: boolean, on?: PlacedScreen): Promise<void> {
  try {
    await document.documentElement.requestFullscreen(on && ({ screen: on } as FullscreenOptions));
    if (keepEscape) await (navigator as KeyboardLock).keyboard?.lock?.(['Escape']);
  } catch {
    // Refused: the page works as well in its window.
  }
}

export const canFillProjector = () => 'getScreenDetails' in window;

/** Fills the projector, wherever the window is. The browser asks the adult first; false after a no. */
export async function fillProjector({ keepEscape = false } = {}): Promise<boolean> {
  const details = await (window as OtherScreens).getScreenDetails?.().catch(() => undefined);
  const projector = details && projectorOf(details);
  if (!projector) return false;
  // Also when full screen is refused, or left again, the class goes on seeing it. In this order: a window that
  // is still moving gets its new size at the old place.
  resizeTo(projector.availWidth, projector.availHeight);
  moveTo(projector.availLeft, projector.availTop);
  await enterFullscreen(keepEscape, projector);
  return true;
}

/**
 * The display beside this one. When the teacher's page lies on the projector, the window has opened over it there,
 * and would leave the class with that page.
 */
function projectorOf({ screens, currentScreen }: ScreenDetails): PlacedScreen | undefined {
  const others = screens.filter(screen => screen !== currentScreen);
  const isOnProjector = others.length > 0 && others.every(screen => screen.isInternal);
  return isOnProjector ? currentScreen : (others.find(screen => !screen.isInternal) ?? others[0]);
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
