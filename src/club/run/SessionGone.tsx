import { MessagePage } from '../../shell/routing/MessagePage.tsx';

const TO_SESSIONS = { path: '/sessions', label: 'All sessions' };

/** Stands in for a page whose session never came to this device, or was deleted meanwhile. */
export function SessionGone({ title }: { title: string }) {
  return (
    <MessagePage icon="calendar" title={title} way={TO_SESSIONS}>
      This session is not on this device.
    </MessagePage>
  );
}
