import { MessagePage } from './MessagePage.tsx';

// The dashboard is among the pages still to come, and sessions are where a club day begins.
const TO_SESSIONS = { path: '/sessions', label: 'Go to Sessions' };

/** Keeps the place of a page that is still to come. */
export function NotReadyPage() {
  return <MessagePage title="This page is not ready yet" way={TO_SESSIONS} />;
}
