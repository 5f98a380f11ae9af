import type { ClassSession } from '../../model/class-session.ts';
import { isEveryClassSplit } from './block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from './block-types/block-types.ts';
import { type LessonPlan, leftGroupOf, type PlanBlock } from './lesson-plan.ts';
import { isGroupBlock, newestBefore } from './lessons/block-lessons.ts';

type Rounds = Pick<LessonPlan, 'blocks'>;
type ClassOfLevel = { readonly key: string; readonly level: string };

const isRound = ({ block_type }: PlanBlock) => block_type === 'station_split';

const isFor = ({ only }: PlanBlock, { key, level }: ClassOfLevel) =>
  !only || only === key || only === level;

function hasTurnIn(block: PlanBlock, { level }: ClassOfLevel, config?: TypesConfig): boolean {
  return (
    isRound(block) &&
    (leftGroupOf(block) === level || isEveryClassSplit(blockTypeOf(config, block), block))
  );
}

/**
 * Whether a class has no turn at the big screen because a group round is hidden, or deleted since the `last` plan. Only
 * there are its new sounds taught. A plan that never had a second round is how the club meets.
 */
export function isWithoutTurn(
  plan: Rounds,
  cls: ClassOfLevel,
  config?: TypesConfig,
  last?: Rounds | null,
): boolean {
  if (cls.level !== 'B1' && cls.level !== 'B2') return false;
  const roundsOf = ({ blocks }: Rounds) =>
    blocks.filter(block => isRound(block) && isFor(block, cls));
  const hasTurn = (block: PlanBlock) => hasTurnIn(block, cls, config);
  const rounds = roundsOf(plan);
  const held = rounds.filter(({ enabled }) => enabled);
  if (held.length === 0 || held.some(hasTurn)) return false;
  return held.length < rounds.length || (!!last && roundsOf(last).some(hasTurn));
}

/** The plan of the last day with group rounds before a session. A club may meet in another way on Fridays. */
export function lastPlanWithRounds(
  sessions: readonly ClassSession[],
  { session_date: date, day_kind: kind }: Pick<ClassSession, 'session_date' | 'day_kind'>,
): LessonPlan | null {
  // A day that was neither planned nor on the big screen has the usual rounds, whatever the club does.
  const isOwn = ({ club_plan, timeline_run }: ClassSession) => club_plan?.lesson || timeline_run;
  const last = newestBefore(sessions, date).find(
    day => day.day_kind === kind && isOwn(day) && day.club_plan?.blocks.some(isRound),
  );
  return last?.club_plan ?? null;
}

/** The groups that teach a class: those of its turn at the big screen, if it has one. */
export function teachingRounds(
  { blocks }: Rounds,
  cls: ClassOfLevel,
  config?: TypesConfig,
): readonly PlanBlock[] {
  const groups = blocks.filter(block => block.enabled && isGroupBlock(block) && isFor(block, cls));
  const atScreen = groups.filter(block => hasTurnIn(block, cls, config));
  return atScreen.length > 0 ? atScreen : groups;
}

/** Whether a block is a game that a class plays before it is taught its lesson of the day. */
export function isGameBeforeLesson(
  plan: Rounds,
  { block_type, instance_id }: PlanBlock,
  cls: ClassOfLevel,
  config?: TypesConfig,
): boolean {
  if (block_type !== 'learning_game') return false;
  const { blocks } = plan;
  const [taughtIn] = teachingRounds(plan, cls, config);
  const at = blocks.findIndex(block => block.instance_id === instance_id);
  return taughtIn !== undefined && at !== -1 && at < blocks.indexOf(taughtIn);
}

/** Whether two versions of a plan bring the same groups to the big screen. */
export function haveSameTurns(a: Rounds, b: Rounds): boolean {
  const turnsOf = ({ blocks }: Rounds) =>
    blocks
      .filter(isRound)
      .map(block => `${block.instance_id} ${block.enabled} ${leftGroupOf(block)}`)
      .join();
  return turnsOf(a) === turnsOf(b);
}
