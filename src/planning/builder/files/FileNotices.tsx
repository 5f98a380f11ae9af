/*
 * Tells what came of a template save or an opened file, and asks before a file's plan takes the
 * place of the shown one. It keeps no state of its own: saved, opened and problems are signals on
 * the PlanFiles it is given. Cancel empties opened and leaves the plan alone; Replace hands over
 * to replaceFromFile, which empties it too, so either answer ends the question.
 */
import { useEffect, useRef } from 'preact/hooks';
import { countText } from '../../../base/figure-text.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { planTiming } from '../../../rules/course/plan/plan-timing.ts';
import type { ClassSummary } from '../../../rules/planning/builder/class-summaries.ts';
import { otherLessonText } from '../../../rules/planning/builder/settled-plan.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { LineList, PageNotice } from '../frame/PageNotice.tsx';
import styles from '../LessonPlanner.module.css';
import type { PlanFiles } from './plan-files.ts';

interface FileNoticesProps {
  files: PlanFiles;
  plan: LessonPlan;
  /** The class that lessons are named for. */
  summary: ClassSummary;
}

/** What came of saving a template or opening a file. */
export function FileNotices({ files, plan, summary }: FileNoticesProps) {
  // The news holds only for the very plan object that was shown at the save: an edit that puts a
  // new object in its place makes the comparison fail, and the notice goes without being cleared.
  const saved = files.saved.value?.plan === plan ? files.saved.value : null;
  const opened = files.opened.value;
  const problems = files.problems.value;
  const place = useRef<HTMLDivElement>(null);
  // The menu can be used far down the page.
  useEffect(() => {
    place.current?.scrollIntoView({ block: 'center' });
    // Keyboard users land on the answer at once; the `?.` covers a notice without a button, and
    // the renders where nothing is shown and the ref is null.
    place.current?.querySelector('button')?.focus();
  }, [saved, opened, problems]);

  // Must stay below the hooks, which have to run in the same order on every render.
  if (!saved && !opened && problems.length === 0) return null;
  return (
    <div ref={place} class={styles.page}>
      {saved && (
        <Alert tone="good" role="status" data-testid="template-saved">
          {`✓ Saved "${saved.name}".`}{' '}
          {/* A phone's results have no settings in them, and so no templates. */}
          {!session.followsLaptop && 'It is on every device after the next merge.'}
        </Alert>
      )}
      {opened && <ReplaceQuestion files={files} plan={plan} summary={summary} opened={opened} />}
      {problems.length > 0 && (
        <Alert tone="alert" title="This file was not opened." data-testid="import-problems">
          <LineList lines={problems} />
        </Alert>
      )}
    </div>
  );
}

function ReplaceQuestion({
  files,
  plan,
  summary,
  opened,
}: FileNoticesProps & { opened: LessonPlan }) {
  const { day } = files.planner;
  const otherLesson = otherLessonText(day, plan, opened, summary);
  const size = `${planTiming(opened).total_min} minutes, ${countText(opened.blocks.length, 'block')}`;
  return (
    <PageNotice
      title={`Replace this plan with "${opened.schedule_name}" (${size})?`}
      testid="import-confirm"
      actions={
        <>
          <Button onClick={() => (files.opened.value = null)}>Cancel</Button>
          <Button
            variant="primary"
            data-testid="import-replace"
            onClick={() => files.replaceFromFile()}
          >
            Replace
          </Button>
        </>
      }
    >
      {otherLesson && <p>{otherLesson}</p>}
      {day.session && opened.start_clock !== plan.start_clock && (
        <p>
          The session will start at {opened.start_clock}, not at {plan.start_clock}.
        </p>
      )}
    </PageNotice>
  );
}
