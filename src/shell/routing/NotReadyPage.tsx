import { mayOpenPath } from '../session/permissions.ts';
import { session } from '../session/session.ts';
import { MessagePage } from './MessagePage.tsx';

const TO_SESSIONS = { path: '/sessions', label: 'Go to Sessions' };
const TO_CHILDREN = { path: '/students', label: 'Go to All children' };

/** Keeps the place of a page that is still to come. */
export function NotReadyPage() {
  return <MessagePage title="This page is not ready yet" way={wayOn()} />;
}

/** The dashboard is among the pages still to come; only without a club has it something to say. */
function wayOn() {
  if (!session.cohort) return undefined;
  return mayOpenPath('/sessions') ? TO_SESSIONS : TO_CHILDREN;
}
