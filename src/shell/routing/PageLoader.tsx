import { useSignal } from '@preact/signals';
import type { ComponentType } from 'preact';
import { useEffect, useErrorBoundary } from 'preact/hooks';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { reloadIfItCanOpen } from '../updates/retry-scripts.ts';
import { isLazyPage, loadedPage, loadPage, type RouteEntry } from './pages.ts';

/** Shows a route's page, loading its code first when it must. */
export function PageLoader({ page }: { page: RouteEntry }) {
  const load = useSignal<{ page: RouteEntry; hasFailed: boolean } | null>(null);
  // Read in any case, so that the page is drawn as soon as its code is there.
  const ended = load.value;
  const Page = loadedPage(page);

  useEffect(() => {
    // What counts is what was drawn: an early load may have ended since, and draws nothing by itself.
    if (Page || !isLazyPage(page)) return;
    let isShown = true;
    load.value = null;
    loadPage(page).then(
      () => {
        if (isShown) load.value = { page, hasFailed: false };
      },
      (error: unknown) => {
        console.error('Could not load a page', error);
        if (isShown) load.value = { page, hasFailed: true };
      },
    );
    return () => {
      isShown = false;
    };
  }, [page]);

  if (Page) return <ShownPage Page={Page} />;
  if (ended?.page === page && ended.hasFailed) {
    return <PageMissing />;
  }
  return <Loading />;
}

/** A browser does not fetch a script a second time until the whole application is loaded anew. */
function PageMissing() {
  const isTrying = useSignal(false);
  const tryAgain = async () => {
    isTrying.value = true;
    await reloadIfItCanOpen();
    isTrying.value = false;
  };
  const button = (
    <Button busy={isTrying.value} onClick={tryAgain}>
      Try again
    </Button>
  );
  return (
    <Alert tone="alert" actions={button}>
      This page could not be loaded. Close the app and open it again. No internet? Try again when it
      is back.
    </Alert>
  );
}

/** A fault in one page must not take the navigation and the other pages with it. */
function ShownPage({ Page }: { Page: ComponentType }) {
  const [error, tryAgain] = useErrorBoundary(fault => console.error('A page has failed', fault));
  useEffect(() => tryAgain, [Page]);
  if (!error) return <Page />;
  return (
    <Alert tone="alert" actions={<Button onClick={tryAgain}>Try again</Button>}>
      Something went wrong on this page. What was saved before is still there.
    </Alert>
  );
}
