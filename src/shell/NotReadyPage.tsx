import { MessagePage } from './MessagePage.tsx';
import { mayOpenPath } from './permissions.ts';
import { session } from './session.ts';

/** Keeps the place of a page that is still to come. */
export function NotReadyPage() {
  return <MessagePage title="This page is not ready yet" way={wayOn()} />;
}

/** The dashboard is among the pages still to come; only without a club has it something to say. */
function wayOn() {
  if (!session.cohort) return undefined;
  if (mayOpenPath('/sessions')) return { path: '/sessions', label: 'Go to Sessions' };
  return { path: '/students', label: 'Go to All children' };
}
