/*
 * Shows the record page of the child whose id stands in the address. The student is loaded first;
 * once that value is there, the learning record and the class scores are read side by side.
 * childStory turns both into one value, which feeds the heading, the growth panel and the
 * timeline. The state of the growth panel goes on to the timeline too, which waits for it before
 * it scrolls.
 */
import { useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { loadStudent } from '../../data/club/students.ts';
import { loadClassScores, loadLearningRecord } from '../../data/records/learning-record.ts';
import type { Student } from '../../rules/model/student.ts';
import { PartOfRecords } from '../../shell/phones/PartOfRecords.tsx';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { ChildNotFound } from '../ChildNotFound.tsx';
import { ProfileTabs } from '../ProfileTabs.tsx';
import { childStory } from './child-story.ts';
import { LazyGrowthPanel, useGrowthPanel } from './LazyGrowthPanel.tsx';
import { RecordHead } from './RecordHead.tsx';
import { Timeline } from './Timeline.tsx';

/** Everything that is recorded about one child, for the teachers. */
export function StudentRecord() {
  const id = router.query.get('id') ?? '';
  // The key remounts the page body when the id changes, so local state such as the opened entries
  // does not pass from one child to the next.
  return <RecordOf key={id} id={id} />;
}

function RecordOf({ id }: { id: string }) {
  const stored = useRecords(() => loadStudent(id), [id]);
  // The test is strict: null leads to the not-found page, while undefined goes on to Loaded.
  if (stored.value === null) return <ChildNotFound />;
  return (
    <div class="page">
      <ProfileTabs childId={id} active="record" />
      <Loaded records={stored} what="this device">
        {child => child && <ChildRecord child={child} />}
      </Loaded>
    </div>
  );
}

/** The heading is shown at once: the child's other records take longer to read. */
function ChildRecord({ child }: { child: Student }) {
  const { cohort } = session;
  const records = useRecords(() => loadLearningRecord(child), [child.student_id]);
  const scores = useRecords(() => loadClassScores(child), [child.student_id]);
  const panel = useGrowthPanel();
  // There is no story until the learning record has a value. Missing scores count as an empty
  // list, so a slow or failed read of them holds nothing else back. The memo also keeps
  // story.source the same object between renders, and GrowthPanel relies on that for its own memo
  // and effect.
  const story = useMemo(() => {
    const { value } = records;
    return value && childStory(child, value, scores.value ?? [], cohort, localDate());
  }, [child, records.value, scores.value, cohort]);
  return (
    <>
      <RecordHead child={child} story={story} />
      <PartOfRecords />
      <Loaded
        records={{ value: story, failure: records.failure, read: records.read }}
        what="this device"
      >
        {({ source, entries }) => (
          <>
            <LazyGrowthPanel
              panel={panel}
              source={source}
              club={cohort}
              childName={child.display_name}
            />
            <p class="muted">
              For teachers only: class notes, attendance, checks, plans and home practice, newest
              first. Never on the big screen or the parent phone.
            </p>
            {scores.failure && (
              <Alert tone="alert">Could not read the class scores: {scores.failure}</Alert>
            )}
            <Timeline child={child} entries={entries} isInPlace={panel !== 'loading'} />
          </>
        )}
      </Loaded>
    </>
  );
}
