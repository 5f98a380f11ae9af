import { router } from '../shell/routing/router.ts';
import { HomeBookPage } from './book/HomeBookPage.tsx';
import { HomeEntryPage } from './entry/HomeEntryPage.tsx';
import { HomeParentPage } from './parent/HomeParentPage.tsx';
import { HomePlayPage } from './play/HomePlayPage.tsx';

/** The families' view. Its pages load as one piece, so that a line that breaks off strands no child. */
export function HomeApp() {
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
