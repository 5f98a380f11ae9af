import {
  type LessonScript,
  type SplitStationScreen,
  screenOf,
} from '../../lesson/lesson-script.ts';
import type { SeasonPack } from '../../lesson/season-pack.ts';
import { SeasonRegistry } from '../../lesson/season-registry.ts';
import { isGroupRound, leftGroupOf, type PlanBlock } from '../lesson-plan.ts';

/*
 * The cards at the tables have a first task and one that builds on it. Lessons are written with F1's turn at the big
 * screen first; in a plan that begins with F2's, the tables still begin with their first task.
 */

function beginsWithF2(blocks: readonly PlanBlock[]): boolean {
  const turns = blocks.filter(block => block.enabled && isGroupRound(block)).map(leftGroupOf);
  return turns[0] === 'B2' && turns.includes('B1');
}

const turned = new WeakMap<SeasonRegistry, SeasonRegistry>();

/** The seasons with the tables' tasks in the order of the plan's rounds. */
export function seasonsInRoundOrder(
  seasons: SeasonRegistry,
  blocks: readonly PlanBlock[],
): SeasonRegistry {
  if (!beginsWithF2(blocks)) return seasons;
  const known = turned.get(seasons);
  if (known) return known;
  const packs = seasons.with_content.map(
    (pack): SeasonPack => ({ ...pack, lessons: pack.lessons.map(withTablesTurned) }),
  );
  const made = new SeasonRegistry(packs);
  turned.set(seasons, made);
  return made;
}

function withTablesTurned(lesson: LessonScript): LessonScript {
  const [P3, P4] = [screenOf(lesson, 'P3'), screenOf(lesson, 'P4')];
  if (!P3 || !P4) return lesson;
  const screens = lesson.screens.map(screen => {
    if (screen === P3) return withTablesOf(P3, P4);
    return screen === P4 ? withTablesOf(P4, P3) : screen;
  });
  return { ...lesson, screens };
}

/** A round with what the other one has for the tables and for A3, who leads them. */
function withTablesOf(own: SplitStationScreen, other: SplitStationScreen): SplitStationScreen {
  const { A3 } = other.teacher_actions;
  const { INT, ADV } = other.student_actions;
  const { left } = own.big_screen_ui;
  const { right } = other.big_screen_ui;
  return {
    ...own,
    big_screen_ui: { left, right },
    teacher_actions: { ...own.teacher_actions, A3 },
    ...(own.teacher_cues &&
      other.teacher_cues && { teacher_cues: { ...own.teacher_cues, A3: other.teacher_cues.A3 } }),
    things: { ...own.things, A3: other.things?.A3 ?? [] },
    student_actions: { ...own.student_actions, ...(INT && { INT }), ...(ADV && { ADV }) },
  };
}
