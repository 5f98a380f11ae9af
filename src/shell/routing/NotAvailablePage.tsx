import { MessagePage } from './MessagePage.tsx';

/** In place of a page that the signed-in adult's roles don't open. */
export function NotAvailablePage() {
  return (
    <MessagePage title="Not available">
      Your profile on this device cannot open this page. Ask an admin if you need it.
    </MessagePage>
  );
}
