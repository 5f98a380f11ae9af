import type { ComponentType } from 'preact';
import { useEffect, useState } from 'preact/hooks';
import { messageOf } from '../../../base/message-of.ts';
import { href, router } from '../../../shell/routing/router.ts';
import { CHILD_GONE } from '../../../store/errors.ts';
import { Alert } from '../../../ui/Alert.tsx';
import { LinkButton } from '../../../ui/LinkButton.tsx';
import { Loading } from '../../../ui/Loading.tsx';
import { PageHeader } from '../../../ui/PageHeader.tsx';
import { openPaper, type PaperChild } from './open-paper.ts';

interface PaperPageProps {
  title: string;
  Sheet: ComponentType<{ title: string; paper: PaperChild }>;
}

/** Loads the child that the address names, then shows the sheet to type in. */
export function PaperPage({ title, Sheet }: PaperPageProps) {
  const { query } = router;
  const [paper, setPaper] = useState<PaperChild | null>(null);
  const [problem, setProblem] = useState<string | null>(null);

  useEffect(() => {
    let isOver = false;
    setPaper(null);
    setProblem(null);
    openPaper(query.get('student') ?? '')
      .then(opened => {
        if (isOver) return;
        if (opened) setPaper(opened);
        else setProblem(CHILD_GONE);
      })
      .catch(error => {
        console.error('Could not open the child for a paper sheet', error);
        if (!isOver) setProblem(`Could not open this child: ${messageOf(error)}`);
      });
    return () => {
      isOver = true;
    };
  }, [query]);

  if (paper) return <Sheet key={paper.child.student_id} title={title} paper={paper} />;
  return (
    <div class="page">
      <PageHeader title={title} />
      {problem ? (
        <>
          <Alert tone="alert">{problem}</Alert>
          <p>
            <LinkButton href={href('/students')}>Back to the children</LinkButton>
          </p>
        </>
      ) : (
        <Loading />
      )}
    </div>
  );
}
