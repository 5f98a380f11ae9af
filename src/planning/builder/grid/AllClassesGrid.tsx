/*
 * Draws the plan as a table with a line for each block and a column for each class, followed by
 * the lists from GridLists.tsx. The timelines are turned into grid lines, a line hands each
 * class's rows to a cell, and a cell sums them up in one button. Pressing a cell reports class and
 * row through onOpen; the minute buttons commit a changed plan to the planner. Timelines and plan
 * have to belong together, since lines point into plan.blocks by index.
 */
import { blockTypePhase } from '../../../rules/course/plan/block-types/block-types.ts';
import { type PlanClass, whoLabel } from '../../../rules/course/plan/classes/plan-classes.ts';
import type {
  ClassTimelineRow,
  ClassTimelines,
} from '../../../rules/course/plan/classes/timeline-rows.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { isBlockDone } from '../../../rules/course/run/finished-blocks.ts';
import {
  isOfLibraryBook,
  isRowDone,
  rowSubLine,
} from '../../../rules/planning/builder/class-row.ts';
import { shortClassName } from '../../../rules/planning/builder/class-summaries.ts';
import { lessonCodeOf } from '../../../rules/planning/builder/lesson-choices.ts';
import {
  changeRowMinutes,
  type ScheduleGridRow,
  scheduleGridRows,
} from '../../../rules/planning/schedule-builder.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { IconButton } from '../../../ui/buttons/IconButton.tsx';
import { classNames } from '../../../ui/class-names.ts';
import type { StoryList } from '../books/story-list.ts';
import { phaseLook } from '../phase-look.ts';
import type { Planner } from '../planner.ts';
import { showFocused } from '../show-focused.ts';
import styles from './AllClassesGrid.module.css';
import { ClassOnlyParts, ToCheck } from './GridLists.tsx';

interface GridProps {
  planner: Planner;
  plan: LessonPlan;
  stories: StoryList;
  /**
   * Gets keys and not positions, so the caller can find the row again after the plan has changed.
   */
  onOpen: (classKey: string, rowKey: string) => void;
}

/** Where every class is in each block, and with whom. */
export function AllClassesGrid({ timelines, ...props }: GridProps & { timelines: ClassTimelines }) {
  const { day } = props.planner;
  // The same classes, in the same order, head the columns and give the keys for the lines' cells.
  // GridLine counts on that when it looks up a cell without checking for a missing one.
  const keys = day.classes.map(cls => cls.key);
  // Lines are keyed by the block's instance id rather than its index, so a button keeps its focus
  // when blocks change places.
  return (
    <>
      <div class={styles.scroller} onFocusIn={showFocused}>
        <table aria-label="All classes side by side" class={styles.grid} data-testid="all-classes">
          <thead>
            <tr>
              <th scope="col">Time · part</th>
              {day.classes.map(cls => (
                <th key={cls.key} scope="col" data-track={cls.level}>
                  {shortClassName(cls)}
                </th>
              ))}
              <th scope="col">Minutes</th>
            </tr>
          </thead>
          <tbody>
            {scheduleGridRows(timelines, keys).map(line => (
              <GridLine
                key={props.plan.blocks[line.block_index]!.instance_id}
                {...props}
                line={line}
              />
            ))}
          </tbody>
        </table>
      </div>
      <ClassOnlyParts day={day} plan={props.plan} timelines={timelines} onOpen={props.onOpen} />
      <ToCheck day={day} timelines={timelines} />
    </>
  );
}

function GridLine({ line, ...props }: GridProps & { line: ScheduleGridRow }) {
  const { planner, plan } = props;
  const { classes, config, session } = planner.day;
  const block = plan.blocks[line.block_index]!;
  // The first row found in any class stands for the whole line when its minutes are changed.
  const [first] = [...line.cells.values()].flat();
  // `only` may hold a class key or a level, so both are compared. If no class of the day matches,
  // the line says "One class only" instead of a name.
  const owner = classes.find(({ key, level }) => block.only === key || block.only === level);
  // Each press commits a plan one minute longer or shorter, worked out from the plan this line was
  // drawn with.
  const step = (by: 1 | -1) => planner.commitPlan(changeRowMinutes(plan, first!, by, config));
  // Without a session nothing can be done yet, and undefined leaves the data-done attribute off
  // altogether, which differs from false.
  return (
    <tr
      class={classNames(!line.enabled && styles.off)}
      {...phaseLook(blockTypePhase(config, block))}
      data-testid="grid-row"
      data-id={block.instance_id}
      data-enabled={line.enabled}
      data-done={session ? isBlockDone(session, block.instance_id, classes) : undefined}
    >
      <th scope="row">
        <span>{line.enabled ? line.start_clock : 'Hidden'}</span>
        <b>{line.label}</b>
        {line.whole && <span>Everyone</span>}
        {block.only && <span>{owner ? shortClassName(owner) : 'One class'} only</span>}
      </th>
      {classes.map(cls => (
        <td key={cls.key} data-track={cls.level}>
          <GridCell {...props} cls={cls} rows={line.cells.get(cls.key)!} />
        </td>
      ))}
      <td>
        <div class={styles.minutes} {...EVERY_PRESS_COUNTS}>
          <IconButton
            framed
            icon="minus"
            label={`One minute less for ${line.label}`}
            onClick={() => step(-1)}
          />
          <b>{line.minutes}</b>
          <IconButton
            framed
            icon="plus"
            label={`One minute more for ${line.label}`}
            onClick={() => step(1)}
          />
        </div>
      </td>
    </tr>
  );
}

interface GridCellProps extends GridProps {
  cls: PlanClass;
  rows: readonly ClassTimelineRow[];
}

function GridCell({ planner, plan, stories, onOpen, cls, rows }: GridCellProps) {
  const { day } = planner;
  const [first] = rows;
  // A class that has no row in this block gets an empty table cell with nothing to press.
  if (!first) return null;
  // For a library book the lesson code is left out, and the line under each place comes from
  // rowSubLine instead of the row's own text.
  const isOfLibrary = isOfLibraryBook(day, plan, first);
  // In a game for everybody each class has the words of its own lesson.
  const isOfOther = first.from_lesson !== null && first.from_lesson !== first.lesson?.lesson;
  const code = isOfLibrary || isOfOther ? '' : lessonCodeOf(first.lesson, cls.level);
  // A class can have several rows in one block, such as its first and second half; each becomes a
  // part of the same cell with its own text and warning.
  const parts = rows.map(row => ({
    row,
    what: isOfLibrary ? rowSubLine(day, plan, row, stories.packOf) : row.what,
  }));
  // The cell is one button, so it opens the first row even if it shows several, and the done mark
  // is judged by that row as well. The aria-label takes the place of the whole content for a
  // screen reader.
  return (
    <button
      type="button"
      class={classNames(styles.cell, !first.whole && styles.own)}
      aria-label={`${shortClassName(cls)}, ${first.label}: open`}
      data-testid="grid-cell"
      onClick={() => onOpen(cls.key, first.key)}
    >
      {isRowDone(day, plan, first, cls) && <b class={styles.done}>✓ Done</b>}
      {parts.map(({ row, what }) => (
        <span key={row.key} class={classNames(styles.part, row.problems.length > 0 && styles.bad)}>
          <b>
            {row.problems.length > 0 && '⚠ '}
            {row.where}
          </b>
          {what && (
            <span class={styles.what} title={what}>
              {what}
            </span>
          )}
          <span>
            {row.half && `${row.half === 1 ? 'First' : 'Second'} half · `}
            {whoLabel(row.who)}
          </span>
        </span>
      ))}
      {code && <span class="muted">{code}</span>}
    </button>
  );
}
