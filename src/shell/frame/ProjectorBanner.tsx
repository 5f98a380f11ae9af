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

/** The day on which an adult last closed the note. */
const storedDay = preference('qv-projector-note', text => text);
const closedOn = signal(storedDay.read());

/** Whether the projector may show the class what stands in this window. */
export function isProjectorNoteDue(path: string): boolean {
  if (session.status !== 'unlocked') return false;
  // There a child reads along.
  if (FOCUS_ROUTES.has(path) || isFamilyRoute(path)) return false;
  const hasScreen = openedScreen.value?.closed === false;
  if (extended.value === undefined) return hasScreen && closedOn.value === null;
  if (extended.value || closedOn.value === localDate()) return false;
  return hasScreen || isClubDay();
}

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
  closedOn.value = localDate();
  storedDay.write(closedOn.value);
}
