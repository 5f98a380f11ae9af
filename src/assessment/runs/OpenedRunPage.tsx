import type { ReadonlySignal } from '@preact/signals';
import type { ComponentType } from 'preact';
import { useEffect, useState } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { addressParams, href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { takeChild } from './one-window.ts';
import { noteChild } from './result/child-looks-on.ts';
import type { NotStarted } from './started.ts';

/** A record of a child that an adult works on. */
export interface OpenRun {
  readonly id: string;
  readonly record: ReadonlySignal<{ status: string; student_id: string }>;
  /** The adult has gone elsewhere. */
  leave: () => void;
  /** Settles once everything is stored. */
  settle: () => Promise<void>;
}

export type Opened<Run> = { ok: true; run: Run } | NotStarted;

interface OpenedRunPageProps<Run> {
  /** Heads the page when nothing could be opened. */
  title: string;
  open: (params: URLSearchParams) => Promise<Opened<Run>>;
  Screen: ComponentType<{ run: Run }>;
}

/** Shows the assessment that the address names, on arrival and after every move. */
export function OpenedRunPage<Run extends OpenRun>(props: OpenedRunPageProps<Run>) {
  const { title, open, Screen } = props;
  const { query } = router;
  const [shown, setShown] = useState<Opened<Run> | 'elsewhere' | null>(null);
  const [visits, setVisits] = useState(0);

  useEffect(() => {
    const visit = { run: null as Run | null, isOver: false, letGo: () => {} };
    setShown(null);
    // The address may have been rewritten since the last move; `query` still holds the old one.
    open(addressParams())
      .then(opened => {
        if (visit.isOver) return;
        setShown(opened);
        if (!opened.ok) return;
        visit.run = opened.run;
        if (isOver(opened.run)) return;
        const { student_id } = opened.run.record.peek();
        visit.letGo = takeChild(title, student_id, () => {
          if (!visit.isOver && !isOver(opened.run)) setShown('elsewhere');
        });
      })
      .catch(error => {
        console.error('Could not open the assessment', error);
        if (!visit.isOver) {
          setShown({ ok: false, problem: `Could not open it: ${messageOf(error)}` });
        }
      });
    const forgetSave = session.beforeLock(() => visit.run?.settle());
    return () => {
      visit.isOver = true;
      visit.run?.leave();
      visit.letGo();
      // Whoever locks the device right after leaving must not lose the result.
      void Promise.allSettled([visit.run?.settle()]).then(forgetSave);
    };
  }, [query, visits]);

  function goOnHere(): void {
    // The other window may just have finished it.
    noteChild(true);
    setVisits(visits + 1);
  }

  if (!shown) return <Loading />;
  if (shown === 'elsewhere') {
    return (
      <div class="page">
        <PageHeader title={title} />
        <Alert tone="careful">This assessment goes on in another window.</Alert>
        <Button onClick={goOnHere}>Go on here</Button>
      </div>
    );
  }
  if (shown.ok) return <Screen key={shown.run.id} run={shown.run} />;
  return (
    <div class="page">
      <PageHeader title={title} />
      <Alert tone="alert">{shown.problem}</Alert>
      <div class="row">
        <LinkButton href={href('/students')}>Back to the children</LinkButton>
      </div>
    </div>
  );
}

const isOver = (run: OpenRun) => run.record.peek().status !== 'IN_PROGRESS';
