import { MessagePage } from './MessagePage.tsx';

/** For an address that no route has. */
export function NotFoundPage() {
  return <MessagePage title="Page not found" />;
}
