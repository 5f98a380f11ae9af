/*
 * Stacks the notices about the shown plan: errors, failed reads, an unreadable stored plan,
 * problems to fix, a replaced plan and advice on staff. The parts read the planner's signals while
 * they are drawn, so a new value there brings a notice up or takes it away. Their buttons call
 * back into the planner, which holds the state; only the refs for scrolling live here.
 */
import { useEffect, useMemo, useRef } from 'preact/hooks';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { parseStoredPlan, planCardProblems } from '../../../rules/course/plan/plan-file.ts';
import { isBaselinePlan, SESSION_PRESETS } from '../../../rules/course/plan/session-presets.ts';
import type { ClassSummary } from '../../../rules/planning/builder/class-summaries.ts';
import { lostBookProblems } from '../../../rules/planning/builder/lost-books.ts';
import { FirstDay } from '../../../shell/FirstDay.tsx';
import { Button } from '../../../ui/buttons/Button.tsx';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import type { StoryList } from '../books/story-list.ts';
import { FileNotices } from '../files/FileNotices.tsx';
import type { PlanFiles } from '../files/plan-files.ts';
import { undoPreset } from '../files/preset-choice.ts';
import type { Planner } from '../planner.ts';
import { LineList } from './PageNotice.tsx';

const ConfirmDialog = lazyPart(
  async () => (await import('../../../ui/dialogs/ConfirmDialog.tsx')).ConfirmDialog,
);
const StaffAdvice = lazyPart(async () => (await import('./StaffAdvice.tsx')).StaffAdvice);

interface PlanProps {
  planner: Planner;
  plan: LessonPlan;
}

interface PlanNoticesProps extends PlanProps {
  files: PlanFiles;
  stories: StoryList;
  /** The class that lessons are named for. */
  summary: ClassSummary;
}

export function PlanNotices({ planner, plan, files, stories, summary }: PlanNoticesProps) {
  // The session is null for a template, so the notices about a first day and about fixing the plan
  // before a session stay away there.
  const { session, config } = planner.day;
  const advice = planner.staffAdvice.value;
  // The records are null until the first load is through; empty lists stand in until then.
  const { sessions = [], students = [] } = planner.records.value ?? {};
  // A plan that parses is searched for problems on its cards; for one that doesn't, the parser's
  // own reasons are listed instead. The result is kept while plan and config are the same objects,
  // so an edit has to make a new plan and not alter the old one.
  const ofParts = useMemo(() => {
    const parsed = parseStoredPlan(plan, config);
    return parsed.ok ? planCardProblems(parsed.schedule, config) : parsed.problems;
  }, [plan, config]);
  // Lost books are looked up on each drawing, outside the memo, because the answer also depends on
  // the story list, which is not among the memo's keys.
  const problems = [...ofParts, ...lostBookProblems(plan.blocks, config, stories.packOf)];
  return (
    <>
      <ErrorLine planner={planner} />
      {session && (
        <FirstDay session={session} club={{ sessions, students }} onMake={planner.beginClub} />
      )}
      <ReadFailures planner={planner} />
      <UnreadablePlan planner={planner} />
      {session && !session.ended_at && problems.length > 0 && (
        <Alert tone="careful" title="Fix this before the session:" data-testid="plan-problems">
          <LineList lines={problems} />
        </Alert>
      )}
      {isBaselinePlan(plan) && (
        <Alert title="Assessment day." data-testid="plan-assessment-day">
          Children are tested one by one while the others do a quiet activity. To teach the lessons
          instead, pick {SESSION_PRESETS.club_standard_120.label} under Preset.
        </Alert>
      )}
      <PlanReplaced planner={planner} plan={plan} />
      <FileNotices files={files} plan={plan} summary={summary} />
      {advice && <StaffAdvice planner={planner} plan={plan} advice={advice} />}
    </>
  );
}

function PlanReplaced({ planner, plan }: PlanProps) {
  // With nothing replaced both are undefined, and undefined never equals the plan, so the notice
  // is hidden.
  const { before, after } = planner.replaced.value ?? {};
  // Plans are compared as objects. If a preset turned plan A into B, the notice shows while B is
  // the plan; the next edit makes a C, and Undo goes, since it would throw that edit away too.
  const isShown = after === plan && before !== after;
  // Ref and effect stand before the early return, because hooks must run in the same order on
  // every drawing. While the notice is hidden the ref is empty and the effect does nothing.
  const place = useRef<HTMLDivElement>(null);
  // The presets are at hand far down the page, too.
  useEffect(() => place.current?.scrollIntoView({ block: 'center' }), [isShown, after]);
  if (!isShown) return null;
  // `plan-template` is the id of the preset select in QuickBar.tsx; the two have to be changed
  // together.
  const undo = () => {
    undoPreset(planner);
    // This button goes away: the keyboard goes on from where the plan was chosen.
    document.getElementById('plan-template')?.focus({ preventScroll: true });
  };
  return (
    <div ref={place}>
      <Alert
        role="status"
        actions={<Button onClick={undo}>Undo</Button>}
        data-testid="plan-replaced"
      >
        The plan was replaced.
      </Alert>
    </div>
  );
}

function ErrorLine({ planner }: { planner: Planner }) {
  const error = planner.error.value;
  // The effect below depends on the error object, not on its text, so a repeated failure scrolls
  // into view again.
  const place = useRef<HTMLDivElement>(null);
  // The row that was pressed may lie far below.
  useEffect(() => place.current?.scrollIntoView({ block: 'center' }), [error]);
  if (!error) return null;
  // A change that commitPlan refuses sets an error without touching saveState, so a refusal alone
  // brings no "Save again" button.
  const isUnsaved = planner.saveState.value === 'failed';
  return (
    <div ref={place}>
      <Alert
        tone="alert"
        data-testid="plan-error"
        actions={isUnsaved && <Button onClick={planner.savePlan}>Save again</Button>}
      >
        {error.text}
      </Alert>
    </div>
  );
}

function ReadFailures({ planner }: { planner: Planner }) {
  const failure = planner.refreshFailure.value;
  // A copy, since the push below must not add to the list inside the records signal.
  const lines = [...(planner.records.value?.unread ?? [])];
  if (failure !== null) lines.push(`Could not read the latest changes: ${failure}`);
  if (lines.length === 0) return null;
  // A refresh that succeeds clears refreshFailure and brings new records, so lines that no longer
  // hold go away by themselves.
  const tryAgain = (
    <Button size="small" data-testid="read-again" onClick={planner.refresh}>
      Try again
    </Button>
  );
  return (
    <Alert tone="alert" data-testid="plan-unread" actions={tryAgain}>
      {lines.map(line => (
        <p key={line}>{line}</p>
      ))}
    </Alert>
  );
}

function UnreadablePlan({ planner }: { planner: Planner }) {
  // While there are reasons here, commitPlan puts a change into waitingPlan instead of storing it,
  // and that opens the dialog. A yes clears the reasons and commits the waiting plan; closing
  // drops that change only, so the next one asks again.
  const problems = planner.unreadable.value;
  if (problems.length === 0) return null;
  return (
    <>
      <Alert
        tone="careful"
        title="The saved plan of this session can’t be read here, so a ready-made plan is shown."
        data-testid="plan-unreadable"
      >
        <LineList lines={problems} />
      </Alert>
      {planner.waitingPlan.value && (
        <ConfirmDialog
          title="Replace the saved plan?"
          confirm="Replace it"
          danger
          onConfirm={planner.overwriteUnreadable}
          onClose={() => (planner.waitingPlan.value = null)}
        >
          <p>
            It can’t be read here. If it was made on a device with a newer version, update this one
            first.
          </p>
        </ConfirmDialog>
      )}
    </>
  );
}
