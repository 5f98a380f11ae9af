/*
 * Lays out a loaded plan for editing, either as the rows of one class or as a grid of all classes.
 * The plan and the day give timelines, these give the class summaries, and the stored choice picks
 * one class from them or none. The class bar and the grid both change that choice through
 * `pickClass`, and the grid can also open a row in the class it leads to. One file helper and one
 * story list are shared by the parts below, so they work on the same state.
 */
import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import type { PlannerRecords } from '../../data/planning/planner-records.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { builderTimelines } from '../../rules/planning/builder/builder-rows.ts';
import {
  ALL_CLASSES,
  classSummaries,
  selectedClass,
} from '../../rules/planning/builder/class-summaries.ts';
import { planClassChoice } from '../../shell/plan-class-choice.ts';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { StoryList } from './books/story-list.ts';
import { PlanFileMenu } from './files/PlanFileMenu.tsx';
import { PlanFiles } from './files/plan-files.ts';
import { ClassBar } from './frame/ClassBar.tsx';
import { ClassHead } from './frame/ClassHead.tsx';
import { PlanNotices } from './frame/PlanNotices.tsx';
import { StrayBlocks } from './frame/StrayBlocks.tsx';
import styles from './LessonPlanner.module.css';
import { PrintLinks } from './PrintLinks.tsx';
import type { Planner } from './planner.ts';
import { ClassPlan } from './rows/ClassPlan.tsx';
import { showRow } from './show-row.ts';

/**
 * The banner loads on its own without a waiting sign, while the grid below shows one because it
 * fills the main area.
 */
const AdaptBanner = lazyPart(async () => (await import('./frame/AdaptBanner.tsx')).AdaptBanner);
const AllClassesGrid = lazyPart(
  async () => (await import('./grid/AllClassesGrid.tsx')).AllClassesGrid,
  { waiting: <Loading /> },
);

interface ScheduleBuilderProps {
  planner: Planner;
  plan: LessonPlan;
  records: PlannerRecords;
  /** Says that the next session is still to be made. */
  hint: ComponentChildren;
}

/** A loaded plan: one class's rows, or all classes side by side. */
export function ScheduleBuilder({ planner, plan, records, hint }: ScheduleBuilderProps) {
  const { day } = planner;
  // Starts from the choice kept by an earlier visit, so the builder opens on the same class again.
  const choice = useSignal(planClassChoice.read());
  // The key of the row that stands open, or null for none. It lives here rather than in the class
  // view so that the grid can set it before that view exists.
  const openRow = useSignal<string | null>(null);
  // Tied to the planner, so another planner gets its own helper while plain renders keep the
  // present one.
  const files = useMemo(() => new PlanFiles(planner), [planner]);
  // Made once per mount. A new list on each render would forget the books and read them again.
  const stories = useMemo(() => new StoryList(), []);

  const timelines = useMemo(() => builderTimelines(plan, day), [plan, day]);
  const childNames = useMemo(
    () => records.students.map(child => child.display_name),
    [records.students],
  );
  // Computed anew on each render, from the memoized timelines.
  const summaries = classSummaries(day, plan, timelines, records.students);
  // With no class selected this is falsy, which is what switches the page to the grid.
  const cls = selectedClass(summaries, choice.value);
  // Compares by identity, which works because `cls` comes out of these same summaries. In the view
  // of all classes it stays null, and the notices then take the first summary, so there must be at
  // least one.
  const summary = summaries.find(each => each.cls === cls) ?? null;

  // The bar passes null for all classes. That is stored as `ALL_CLASSES`, so the kept value is
  // always a string.
  const pickClass = (key: string | null) => {
    choice.value = key ?? ALL_CLASSES;
    planClassChoice.write(choice.value);
  };
  // The order matters: the class is chosen first so that its rows get rendered, and the scroll
  // waits for the next frame because the row is not in the page while the grid is still shown.
  const openAt = (classKey: string, rowKey: string) => {
    pickClass(classKey);
    openRow.value = rowKey;
    requestAnimationFrame(() => showRow(rowKey));
  };
  // A function of the plan rather than a finished element, so the class view can pass in the plan
  // it shows. The grid branch calls it with the loaded plan.
  const head = (shown: LessonPlan) => (
    <ClassHead planner={planner} plan={shown} summary={summary}>
      <PlanFileMenu files={files} />
    </ClassHead>
  );

  // The key on the class view makes a change of class mount it afresh, so local state of one class
  // does not carry over to the next.
  return (
    <div class={styles.page} data-testid="schedule-builder">
      <ClassBar summaries={summaries} teams={records.teams} selected={cls} onPick={pickClass} />
      {hint}
      <AdaptBanner planner={planner} plan={plan} records={records} />
      <PlanNotices
        planner={planner}
        plan={plan}
        files={files}
        stories={stories}
        summary={summary ?? summaries[0]!}
      />
      <StrayBlocks planner={planner} plan={plan} />
      {cls ? (
        <ClassPlan
          key={cls.key}
          view={{ planner, day, plan, cls, summaries, stories, openRow, childNames }}
          rows={timelines.get(cls.key) ?? []}
          head={head}
        />
      ) : (
        <>
          {head(plan)}
          <AllClassesGrid
            planner={planner}
            plan={plan}
            stories={stories}
            timelines={timelines}
            onOpen={openAt}
          />
        </>
      )}
      {planner.sessionId && (
        <PrintLinks sessionId={planner.sessionId} plan={plan} summaries={summaries} />
      )}
    </div>
  );
}
