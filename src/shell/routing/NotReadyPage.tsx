import { mayOpenPath } from '../session/permissions.ts';
import { session } from '../session/session.ts';
import { MessagePage } from './MessagePage.tsx';
import { href, router } from './router.ts';

const TO_SESSIONS = { path: '/sessions', label: 'Go to Sessions' };
const TO_CHILDREN = { path: '/students', label: 'Go to All children' };

/** Keeps the place of a page that is still to come. */
export function NotReadyPage() {
  const isAssessmentTab = router.path.startsWith('/assessment');
  return (
    <MessagePage
      title="This page is not ready yet"
      way={isAssessmentTab && session.cohort ? TO_CHILDREN : wayOn()}
    >
      {isAssessmentTab && session.cohort && <AssessmentsMeanwhile />}
    </MessagePage>
  );
}

/** The dashboard is among the pages still to come; only without a club has it something to say. */
function wayOn() {
  if (!session.cohort) return undefined;
  return mayOpenPath('/sessions') ? TO_SESSIONS : TO_CHILDREN;
}

/** The tabs from which assessments will start are missing, the assessments are not. */
function AssessmentsMeanwhile() {
  return (
    <>
      Until then, start every assessment from the ⋯ menu beside a child’s name. The totals of the
      club are in <a href={href('/waves')}>Big assessment results</a>.
    </>
  );
}
