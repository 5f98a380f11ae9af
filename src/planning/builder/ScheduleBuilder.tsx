import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import { loadIsSkillCheckDue } from '../../data/club/urgent-checks.ts';
import type { PlannerRecords } from '../../data/planning/planner-records.ts';
import { LessonCardLinks } from '../../print/missions/LessonCardLinks.tsx';
import {
  papersOfSession,
  skillCardsOfSession,
} from '../../rules/assessment/hub/assessment-blocks.ts';
import { withLevelsToCome } from '../../rules/club/classes/levels-to-come.ts';
import { classTimelines } from '../../rules/course/plan/classes/class-timelines.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { everySlot } from '../../rules/course/plan/lessons/lessons-by-slot.ts';
import { planTiming } from '../../rules/course/plan/plan-timing.ts';
import { isBaselinePlan } from '../../rules/course/plan/session-presets.ts';
import { namesToHide } from '../../rules/model/named-children.ts';
import {
  ALL_CLASSES,
  classSummaries,
  selectedClass,
} from '../../rules/planning/builder/class-summaries.ts';
import { dayWithAdults } from '../../rules/planning/builder/plan-day.ts';
import { planClassChoice } from '../../shell/plan-class-choice.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { afterPaint } from '../../ui/after-paint.ts';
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
import type { Planner } from './planner.ts';
import { ClassPlan } from './rows/ClassPlan.tsx';
import { showRow } from './show-row.ts';

const AdaptBanner = lazyPart(async () => (await import('./frame/AdaptBanner.tsx')).AdaptBanner);
export const ThingsToBring = lazyPart(
  async () => (await import('./ThingsToBring.tsx')).ThingsToBring,
);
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
  const { teachers } = records;
  const day = useMemo(
    () => dayWithAdults(planner.day, plan, teachers),
    [planner.day, plan, teachers],
  );
  const choice = useSignal(planClassChoice.read());
  const openRow = useSignal<string | null>(null);
  const files = useMemo(() => new PlanFiles(planner), [planner]);
  const stories = useMemo(() => new StoryList(), []);

  const timelines = useMemo(() => classTimelines(plan, day.lessons, day.options), [plan, day]);
  const childNames = useMemo(() => namesToHide(records.students), [records.students]);
  const summaries = classSummaries(day, plan, timelines, records.students);
  const cls = selectedClass(summaries, choice.value);
  const summary = summaries.find(each => each.cls === cls) ?? null;

  const hasGroups = plan.blocks.some(
    block => block.block_type === 'station_split' && block.enabled,
  );
  const isPlacementDay = isBaselinePlan(plan);
  const hasLessons = hasGroups || isPlacementDay;
  const { sessions, students } = records;
  const club = { config: day.config, sessions, students };
  const papers = day.session ? papersOfSession(plan.blocks, club, day.session) : [];
  const { sessionId } = planner;
  const { value: isSkillDue = false } = useRecords(async () => {
    // Goes through all results of the club, and the plan is of use without it.
    await afterPaint();
    return sessionId !== null && loadIsSkillCheckDue(sessionId, { students, sessions });
  }, [sessionId, students]);
  const skillCards = skillCardsOfSession(plan.blocks, isSkillDue);

  const pickClass = (key: string | null) => {
    choice.value = key ?? ALL_CLASSES;
    planClassChoice.write(choice.value);
  };
  const openAt = (classKey: string, rowKey: string) => {
    pickClass(classKey);
    openRow.value = rowKey;
    requestAnimationFrame(() => showRow(rowKey));
  };
  const head = (shown: LessonPlan) => (
    <ClassHead planner={planner} plan={shown} summary={summary}>
      <PlanFileMenu files={files} />
    </ClassHead>
  );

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
      {(hasLessons || papers.length > 0 || skillCards) && (
        <div class="row">
          <LessonCardLinks
            lessons={hasLessons ? day.lessons : everySlot(null)}
            plan={plan}
            club={withLevelsToCome(records, day.session)}
            papers={papers}
          />
          {papers.length > 0 && (
            <p class="row">
              Print for adults without a device:{' '}
              {papers.map(({ sheets }) => (
                <LinkButton key={sheets.path} size="small" icon="print" href={href(sheets.path)}>
                  {sheets.name}
                </LinkButton>
              ))}
            </p>
          )}
          {skillCards && (
            <p class="row">
              Print for skill checks:{' '}
              <LinkButton size="small" icon="print" href={href(skillCards.path)}>
                {skillCards.name}
              </LinkButton>
            </p>
          )}
          {planner.sessionId && (
            <p class="row">
              Print what adults do and bring:{' '}
              <LinkButton
                size="small"
                icon="print"
                // A ready-made plan that nobody has kept is printed by its length.
                href={href('/print/club-script', {
                  session: planner.sessionId,
                  length: `${planTiming(plan).total_min}`,
                })}
                data-testid="script-cards"
              >
                Script cards
              </LinkButton>
            </p>
          )}
          {planner.sessionId && <ThingsToBring sessionId={planner.sessionId} records={records} />}
        </div>
      )}
    </div>
  );
}
