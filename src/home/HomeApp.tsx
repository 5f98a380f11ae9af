import { useLayoutEffect } from 'preact/hooks';
import { router } from '../shell/routing/router.ts';
import { session } from '../shell/session/session.ts';
import { HomeBookPage } from './book/HomeBookPage.tsx';
import { HomeEntryPage } from './entry/HomeEntryPage.tsx';
import { HomeParentPage } from './parent/HomeParentPage.tsx';
import { HomePlayPage } from './play/HomePlayPage.tsx';

/** The families' view. Its pages load as one piece, so that a line that breaks off strands no child. */
export function HomeApp() {
  // On a volunteer's phone a child's press of "Back" leads to the club's records.
  useLayoutEffect(
    () => () => {
      if (session.status === 'unlocked') void session.lock();
    },
    [],
  );
  switch (router.path) {
    case '/home/play':
      return <HomePlayPage />;
    case '/home/parent':
      return <HomeParentPage />;
    case '/home/book':
      return <HomeBookPage />;
    default:
      return <HomeEntryPage />;
  }
}
