import { classTimelines } from '../../course/plan/classes/class-timelines.ts';
import {
  type PlanClass,
  planClassName,
  type WhoLeads,
  whoFor,
} from '../../course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../../course/plan/classes/timeline-rows.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { isGroupBlock, lessonRefOfBlock } from '../../course/plan/lessons/block-lessons.ts';
import { everySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import { isSeat, seatLabel } from '../../model/seats.ts';
import type { ClubTier } from '../../model/tiers.ts';
import { levelsWithoutChildren, planClassesOf } from '../classes/taught-levels.ts';
import { takerOf, taskSeats } from './day-adults.ts';
import { minutesOfPart, nameOfPart, type PartsDay } from './part-tasks.ts';

/**
 * What the plan says of a part beside the adults' tasks, which are written for the usual day: its comment and
 * the suggestions that somebody has accepted, whom it is for, who leads whom, and what one class does by itself.
 */
export function planLinesOf(day: PartsDay, blockId: string | undefined): string[] {
  const { config, records, timeline } = day;
  const { plan: stored, blocks, staff_mode } = timeline;
  const index = blocks?.findIndex(({ instance_id }) => instance_id === blockId) ?? -1;
  const block = blocks?.[index];
  if (!stored || !block) return [];

  const plan = { ...stored, blocks, staff_mode };
  const classes = planClassesOf(records);
  const empty: readonly ClubTier[] = levelsWithoutChildren(records);
  const timelines = classTimelines(plan, everySlot(null), { classes, blockTypes: config, empty });
  const { only, comment, prompt_add = [] } = block;
  const ofClasses = classes
    .filter(({ level, is_empty }) => !is_empty && !empty.includes(level))
    .map(cls => ({
      cls,
      rows: (timelines.get(cls.key) ?? []).filter(({ enabled }) => enabled),
    }));
  const ofAll = leadOfAll(day, ofClasses, index);
  const owner = classes.find(({ key, level }) => only === key || only === level);
  return [
    ...(comment ? [comment] : []),
    ...prompt_add,
    ...(only ? [`Only for ${owner ? nameWithLesson(plan, block, owner) : 'one class'}`] : []),
    ...(ofAll ? [ofAll] : []),
    ...ofClasses.flatMap(({ cls, rows }) => [
      ...(ofAll ? [] : leadLines(day, plan, cls, rows, index)),
      ...ownParts(day, cls, rows, index),
    ]),
  ];
}

/** The other lines and tasks are about the lesson that the big screen has for all others. */
function nameWithLesson(plan: LessonPlan, block: PlanBlock, owner: PlanClass): string {
  const name = planClassName(owner);
  const ref = isGroupBlock(block) && lessonRefOfBlock(plan, block, owner.key, owner.level);
  return ref ? `${name}, lesson ${lessonCode(ref.pack, owner.level, ref.lesson)}` : name;
}

/** For a block that every class does together under one other leader, which needs no line for each class. */
function leadOfAll(
  day: PartsDay,
  ofClasses: readonly { readonly rows: readonly ClassTimelineRow[] }[],
  index: number,
): string | null {
  const rows = ofClasses.flatMap(({ rows }) => rows.filter(row => row.block_index === index));
  const leads = new Set(rows.map(row => (row.whole ? changedLeadText(day, row) : '')));
  const isOther = rows.some(({ who, task_who }) => who !== task_who);
  const [lead] = leads;
  if (!isOther || !lead || leads.size > 1) return null;
  // No class's name stands before it.
  return lead.replace(/^on their own/, 'the children work on their own');
}

/** The same for a printed card, which holds the whole session. */
export function planLinesOfParts(day: PartsDay): string[] {
  return day.timeline.pacing.segments.flatMap((segment, index) => {
    const lines = planLinesOf(day, segment.club_instance);
    if (lines.length === 0) return [];
    return [`${minutesOfPart(segment)} ${nameOfPart(day, index)}: ${lines.join('; ')}`];
  });
}

/** Only where the plan or the block's type has chosen who leads, and who is here. */
function leadLines(
  day: PartsDay,
  { who }: LessonPlan,
  cls: PlanClass,
  rows: readonly ClassTimelineRow[],
  index: number,
): string[] {
  const ofBlock = rows.filter(({ block_index }) => block_index === index);
  const chosen = ofBlock.filter(
    ({ key, default_who, task_who }) =>
      default_who !== task_who || whoFor(who, key, cls.key, cls.level) !== undefined,
  );
  const isSame = chosen.length === ofBlock.length && new Set(chosen.map(row => row.who)).size === 1;
  return (isSame ? chosen.slice(0, 1) : chosen).flatMap(row => {
    const lead = changedLeadText(day, row);
    const half = row.half && !isSame ? `, ${row.half === 1 ? 'first' : 'second'} half` : '';
    return lead ? [`${planClassName(cls)}${half}: ${lead}`] : [];
  });
}

/** What the class does by itself around the block; what it begins with belongs to the first one. */
function ownParts(
  day: PartsDay,
  cls: PlanClass,
  rows: readonly ClassTimelineRow[],
  index: number,
): string[] {
  const first = rows.find(row => row.block_index !== null);
  return rows.flatMap((row, i) => {
    const part = row.class_block;
    const before = rows.slice(0, i).findLast(({ block_index }) => block_index !== null);
    if (!part || (before ?? first)?.block_index !== index) return [];
    const when = !before ? 'before it' : before.half === 1 ? 'halfway' : 'after it';
    const place = part.where && ` (${part.where})`;
    const lead = leadText(day, part.who);
    const what = `${part.title}${place}, ${part.minutes} min${lead && `, ${lead}`}`;
    return [`${planClassName(cls)} ${when}: ${what}`];
  });
}

/** Names the adult who usually leads the class, too: the words for it still stand in her task. */
function changedLeadText(day: PartsDay, { who, task_who }: ClassTimelineRow): string {
  const lead = leadText(day, who);
  if (!isSeat(task_who)) return lead;
  const usual = leadText(day, task_who);
  if (!lead || !usual || usual === lead) return lead;
  return `${lead}${who === 'SELF' ? ', without' : ' in place of'} ${seatLabel(takerOf(day, task_who))}`;
}

/** Empty for an adult who is away: the tasks say who stands in. */
function leadText(day: PartsDay, who: WhoLeads): string {
  if (who === 'SELF') return 'on their own';
  if (who === 'MENTOR') return 'a mentor leads';
  const here = taskSeats(day).map(seat => takerOf(day, seat));
  const taker = takerOf(day, who);
  return here.length > 1 && here.includes(taker) ? `${seatLabel(taker)} leads` : '';
}
