/*
 * Shows the gate or the parent view, depending on `parentViewOpen`, a signal that the play page
 * can set too before it comes here. Until the records are loaded, neither is drawn. Hiding the
 * page or leaving it closes the view, so the gate has to be passed again.
 */
import { useEffect } from 'preact/hooks';
import { homeStore } from '../../data/home/home-store.ts';
import { loadParentRecords } from '../../data/home/parent-records.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { HomeShell } from '../family/HomeShell.tsx';
import { Opening } from '../family/Opening.tsx';
import { usePlanPage } from '../family/use-plan-page.ts';
import { parentViewOpen } from '../family/visit.ts';
import { ParentGate } from './ParentGate.tsx';
import { ParentView } from './ParentView.tsx';

export function HomeParentPage() {
  const records = usePlanPage(loadParentRecords);
  useEffect(() => {
    const close = () => {
      parentViewOpen.value = false;
    };
    // A phone that was put down is often picked up by a child.
    const onVisibility = () => {
      if (document.visibilityState === 'visible') return;
      // Closed before the records are read again, so the view doesn't stay open while that reading
      // goes on.
      close();
      // The gate asks for the PIN that was just set.
      void records.read();
    };
    document.addEventListener('visibilitychange', onVisibility);
    // The cleanup closes the view on the way out, whichever route is taken. It also runs when
    // `records` becomes another object, so `usePlanPage` has to keep returning the same one for
    // the view to stay open.
    return () => {
      document.removeEventListener('visibilitychange', onVisibility);
      close();
    };
  }, [records]);
  const back = (
    <Button size="small" data-testid="home-back-to-play" onClick={() => openRoute('/home/play')}>
      Back to play
    </Button>
  );
  return (
    <HomeShell actions={back} track={records.value?.plan.level}>
      {!records.value ? (
        <Opening failure={records.failure} />
      ) : parentViewOpen.value ? (
        <ParentView {...records.value} />
      ) : (
        <>
          <h1 class="visually-hidden">Home practice</h1>
          <ParentGate
            inline
            hasPin={records.value.hasPin}
            checkPin={pin => homeStore.checkParentPin(pin)}
            onPass={() => {
              // No change of route is needed: this page reads the signal while it draws, so
              // setting it swaps the gate for the view.
              parentViewOpen.value = true;
            }}
          />
        </>
      )}
    </HomeShell>
  );
}
