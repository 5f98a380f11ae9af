import { useEffect, useState } from 'preact/hooks';
import { addressParams, href, router } from '../../../shell/router.ts';
import { session } from '../../../shell/session.ts';
import { Alert } from '../../../ui/Alert.tsx';
import { LinkButton } from '../../../ui/LinkButton.tsx';
import { Loading } from '../../../ui/Loading.tsx';
import { PageHeader } from '../../../ui/PageHeader.tsx';
import { messageOf } from '../finish-run.ts';
import { openPlacement } from './open-placement.ts';
import { OpenRun } from './open-run.ts';
import { RunScreen } from './RunScreen.tsx';

type Shown = { run: OpenRun } | { problem: string } | null;

/** One adult, one child, one placement: the page beside which the child reads. */
export function PlacementRunPage() {
  const { query } = router;
  const [shown, setShown] = useState<Shown>(null);

  useEffect(() => {
    const visit = { run: null as OpenRun | null, isOver: false };
    // The address may have been rewritten since the last move; `query` still holds the old one.
    const params = addressParams();
    setShown(null);
    openPlacement(params)
      .then(opened => {
        if (visit.isOver) return;
        if (!opened.ok) return setShown(opened);
        visit.run = new OpenRun(opened.start, params);
        setShown({ run: visit.run });
      })
      .catch(error => {
        console.error('Could not open the assessment', error);
        if (!visit.isOver) setShown({ problem: `Could not open it: ${messageOf(error)}` });
      });
    const forgetSave = session.beforeLock(() => visit.run?.settle());
    return () => {
      visit.isOver = true;
      visit.run?.leave();
      forgetSave();
    };
  }, [query]);

  if (!shown) return <Loading />;
  if ('problem' in shown) return <NotOpened problem={shown.problem} />;
  return <RunScreen key={shown.run.start.record.assessment_id} run={shown.run} />;
}

function NotOpened({ problem }: { problem: string }) {
  return (
    <div class="page">
      <PageHeader title="Assessment" />
      <Alert tone="alert">{problem}</Alert>
      <LinkButton href={href('/students')}>Back to the children</LinkButton>
    </div>
  );
}
