import { signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { preference } from '../preference.ts';
import { session } from '../session/session.ts';
import { sessionAnchors } from '../session-anchors.ts';
import { forgetClosedScreen, openedScreen } from '../windows/big-screen-window.ts';
import { useOnReturn } from '../windows/window-return.ts';
import { FOCUS_ROUTES, isFamilyRoute } from './layout.ts';

/** Only Chrome and Edge tell it, and nobody tells a projector that copies the screen from none at all. */
const isExtended = () => (screen as Screen & { isExtended?: boolean }).isExtended;

const extended = signal(isExtended());
if (extended.peek() !== undefined) {
  (screen as Screen & EventTarget).addEventListener('change', () => {
    extended.value = isExtended();
  });
}

/** The day on which an adult last closed the note, and whether the big screen was open by then. */
const storedClose = preference('qv-projector-note', text => text);
const closed = signal(storedClose.read());
const WITH_SCREEN = ' with the big screen';
// Another window's OK counts here, too.
addEventListener('storage', () => {
  closed.value = storedClose.read();
});

/** Whether the projector may show the class what stands in this window. */
export function isProjectorNoteDue(path: string): boolean {
  if (session.status !== 'unlocked') return false;
  // There a child reads along.
  if (FOCUS_ROUTES.has(path) || isFamilyRoute(path)) return false;
  if (extended.value === undefined) return hasScreen() && closed.value === null;
  if (extended.value) return false;
  const today = localDate();
  // Closed before the projector stood there, it comes again: by now the class may see this window.
  if (hasScreen()) return closed.value !== today + WITH_SCREEN;
  return !closed.value?.startsWith(today) && isClubDay();
}

const hasScreen = () => openedScreen.value?.closed === false;

/** Check-in shows the names before anybody opens the big screen. */
function isClubDay(): boolean {
  const { current } = sessionAnchors;
  return current?.session_date === localDate() && !current.ended_at;
}

export function ProjectorBanner() {
  useOnReturn(forgetClosedScreen);
  return (
    <Alert
      role="status"
      data-testid="projector-note"
      actions={
        <Button size="small" onClick={closeNote}>
          OK
        </Button>
      }
    >
      With a projector, extend the screen, or the class can read the names here. On Windows: the
      Windows key and P, then “Extend”.
    </Alert>
  );
}

function closeNote(): void {
  closed.value = localDate() + (hasScreen() ? WITH_SCREEN : '');
  storedClose.write(closed.value);
}
