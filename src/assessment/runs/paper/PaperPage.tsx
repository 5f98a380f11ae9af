/*
 * Reads the child's id from the address, loads what the sheet needs and hands it to the `Sheet`
 * component it was given. Until the records are there the page draws the title itself; afterwards
 * the sheet gets the title to draw. A load that ends without a child shows a message and a way
 * back to the list.
 */
import type { ComponentType } from 'preact';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { CHILD_GONE } from '../../../store/errors.ts';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { openPaper, type PaperChild } from './open-paper.ts';

interface PaperPageProps {
  title: string;
  /**
   * Keyed by the student id, so another child in the address mounts a fresh sheet and no typed
   * entries carry over.
   */
  Sheet: ComponentType<{ title: string; paper: PaperChild }>;
}

/** Loads the child that the address names, then shows the sheet to type in. */
export function PaperPage({ title, Sheet }: PaperPageProps) {
  const studentId = router.query.get('student') ?? '';
  // The id is the dependency: a change of child in the address loads again.
  const records = useRecords(() => openPaper(studentId), [studentId]);
  return (
    <div class="page">
      {!records.value && <PageHeader title={title} />}
      <Loaded records={records} what="this child">
        {paper => (paper ? <Sheet key={studentId} title={title} paper={paper} /> : <ChildGone />)}
      </Loaded>
    </div>
  );
}

function ChildGone() {
  return (
    <>
      <Alert tone="alert">{CHILD_GONE}</Alert>
      <p>
        <LinkButton href={href('/students')}>Back to the children</LinkButton>
      </p>
    </>
  );
}
