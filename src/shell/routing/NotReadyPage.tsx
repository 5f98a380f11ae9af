import { MessagePage } from './MessagePage.tsx';

/** Keeps the place of a page that is still to come. */
export function NotReadyPage() {
  return <MessagePage title="This page is not ready yet" />;
}
