import { signal } from '@preact/signals';
import { isTouchDevice } from './device.ts';

/** Only Chrome and Edge tell whether the screen is extended. */
const display = screen as Screen & EventTarget & { isExtended?: boolean };
const isExtended = signal(display.isExtended);
display.addEventListener?.('change', () => {
  isExtended.value = display.isExtended;
});

/** A projector that copies the laptop's screen shows the class what only adults may read. */
export function ProjectorHint() {
  if (isTouchDevice() || isExtended.value) return null;
  return (
    <p class="muted small">
      Projector on? Extend the screen first (Windows key + P, “Extend”), or the class reads the
      names.
    </p>
  );
}
