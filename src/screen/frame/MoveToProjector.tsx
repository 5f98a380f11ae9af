import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { isTouchDevice } from '../../shell/device.ts';
import { BIG_SCREEN_WINDOW } from '../../shell/session/unlock-handoff.ts';
import { leaveFullscreen, useIsFullscreen } from './fullscreen.ts';
import styles from './MoveToProjector.module.css';

/** What browsers know beyond the standard. */
interface PlacedScreen extends Screen {
  availLeft?: number;
  availTop?: number;
  isExtended?: boolean;
}

/** The big screen opens over the teacher's page, and the projector goes on showing an empty desktop. */
function coversTeacherPage(): boolean {
  // A phone shows one window at a time, and its browser tells nothing of other displays.
  if (isTouchDevice()) return false;
  const own: PlacedScreen = screen;
  if (window.name !== BIG_SCREEN_WINDOW || own.isExtended === false) return false;
  try {
    const theirs: PlacedScreen | undefined = window.opener?.screen;
    return theirs?.availLeft === own.availLeft && theirs?.availTop === own.availTop;
  } catch {
    // The teacher's window shows another site by now.
    return false;
  }
}

/** Stands on the laptop's own display only: on the projector, or in full screen, it is gone. */
export function MoveToProjector({ atFoot }: { atFoot?: boolean }) {
  const isFullscreen = useIsFullscreen();
  const isDue = useSignal(coversTeacherPage());
  useEffect(() => {
    const look = () => {
      const wasDue = isDue.value;
      isDue.value = coversTeacherPage();
      // The projector went off and is back, and its window has stayed on the laptop, in full screen.
      if (isDue.value && !wasDue) void leaveFullscreen();
    };
    // Not every browser tells when a window comes to another display.
    const display = screen as Screen & Partial<EventTarget>;
    display.addEventListener?.('change', look);
    addEventListener('resize', look);
    return () => {
      display.removeEventListener?.('change', look);
      removeEventListener('resize', look);
    };
  }, []);
  if (!isDue.value || isFullscreen) return null;
  return (
    <div class={styles.note} role="status" data-foot={atFoot} data-live-chrome>
      Drag this window to the projector, then press F for full screen.
    </div>
  );
}
