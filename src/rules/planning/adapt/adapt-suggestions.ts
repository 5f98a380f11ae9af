/*
 * Turns the candidates from plans and notes into at most three suggestions for a lesson plan.
 * Dismissed ones go first, then the rest are ranked by number of children and cut to one for each
 * skill. Only those that remain get advice: which blocks of the plan to lean on, and the endings
 * of the two sentences shown to adults. The plan is only read here; `prompt_blocks` tells which
 * blocks should receive the line.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import type { WidgetType } from '../../course/lesson/lesson-script.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { shortLevelName } from '../../model/levels.ts';
import { trackOfGroupCode } from '../../model/tracks.ts';
import {
  type AdaptCandidate,
  type AdaptChild,
  type AdaptSkill,
  candidatesFromNotes,
  candidatesFromPlans,
} from './adapt-candidates.ts';

/** A part of the plan to lean on, for the children who need it. */
export interface AdaptSuggestion extends AdaptCandidate {
  readonly count: number;
  readonly text: string;
  /** What the adults are told in the blocks of `prompt_blocks` once it is applied. */
  readonly prompt_line: string;
  readonly prompt_blocks: readonly string[];
}

export interface AdaptInputs {
  readonly children: readonly AdaptChild[];
  readonly plans: readonly NextStepPlan[];
  /** Plans decided before this instant no longer count. */
  readonly plansSince?: string;
  readonly observations: readonly LiveObservation[];
  readonly previousSessionIds: ReadonlySet<string>;
  readonly plan: LessonPlan;
  readonly dismissed: readonly string[];
  /** The tools that a groups block offers; null when that isn't known, and any will do. */
  readonly toolsIn: (block: PlanBlock) => readonly WidgetType[] | null;
}

/**
 * The name appears in the banner, the prompt in the line for the adults, where "round" follows it.
 */
interface Tool {
  readonly type: WidgetType;
  readonly name: string;
  readonly prompt: string;
}

const PAIRS: Tool = { type: 'MINIMAL_PAIRS', name: 'Minimal pair battle', prompt: 'minimal pair' };

/**
 * Understanding and grammar have no tools because `adviceFor` answers them before it gets to the
 * tools.
 */
const SKILL_TOOLS: Readonly<Record<AdaptSkill, readonly Tool[]>> = {
  sounds: [{ type: 'SOUND_BUTTONS', name: 'Sound buttons', prompt: 'sound button' }, PAIRS],
  blend: [
    { type: 'WORD_CHAIN', name: 'Word chain', prompt: 'word chain' },
    { type: 'ARM_TAP', name: 'Arm tapping', prompt: 'arm tapping' },
  ],
  read: [PAIRS, { type: 'TRICKY_WORDS', name: 'Tricky words', prompt: 'tricky word flash' }],
  understand: [],
  grammar: [],
};

const MOST_SUGGESTIONS = 3;
/**
 * Ends both sentences when no block fits, so it has to read well after the arrow and after the
 * dash.
 */
const EXTRA_PRACTICE = 'plan extra practice next session.';

/** One suggestion for a skill and three in all, those for the most children first. */
export function adaptSuggestions(inputs: AdaptInputs): AdaptSuggestion[] {
  const { children, plans, plansSince, observations, previousSessionIds, dismissed } = inputs;
  // Dismissed candidates leave before the ranking, so that another one for the same skill can move
  // up. With four children each, plans come before notes; if that is equal, too, the id settles
  // the order.
  const ranked = [
    ...candidatesFromPlans(children, plans, plansSince),
    ...candidatesFromNotes(children, observations, previousSessionIds),
  ]
    .filter(({ id }) => !dismissed.includes(id))
    .sort(
      (a, b) =>
        b.student_ids.length - a.student_ids.length ||
        Number(a.source === 'NOTES') - Number(b.source === 'NOTES') ||
        compareCodeUnits(a.id, b.id),
    );
  // Keeps a candidate only if it is the first of its skill in the ranking. Notes on five children
  // thus push out plans for four when both are about sounds. The cut to three has to come after
  // this, or a repeated skill would use up a place.
  return ranked
    .filter((candidate, i) => ranked.findIndex(({ skill }) => skill === candidate.skill) === i)
    .slice(0, MOST_SUGGESTIONS)
    .map(candidate => {
      const count = candidate.student_ids.length;
      const { blocks, keep, prompt } = adviceFor(candidate, inputs);
      return {
        ...candidate,
        count,
        text: `${count} children flagged for ${candidate.focus_label} → ${keep}`,
        prompt_line: `${count} children: ${candidate.focus_label} need practice — ${prompt}`,
        prompt_blocks: blocks.map(block => block.instance_id),
      };
    });
}

interface Advice {
  readonly blocks: readonly PlanBlock[];
  /** The ends of the banner's sentence and of the prompt line. */
  readonly keep: string;
  readonly prompt: string;
}

function adviceFor(candidate: AdaptCandidate, inputs: AdaptInputs): Advice {
  // A block that is switched off gets no line and isn't named.
  const shown = (type: PlanBlock['block_type']) =>
    inputs.plan.blocks.filter(block => block.enabled && block.block_type === type);
  if (candidate.skill === 'understand') {
    const blocks = shown('tiered_qa');
    const cardsOn = 'keep the Who/What and Why/How cards on in Story questions.';
    // Without a story questions block there are no cards to keep on, so the banner asks for extra
    // practice and `prompt_blocks` stays empty.
    return {
      blocks,
      keep: blocks.length > 0 ? cardsOn : EXTRA_PRACTICE,
      prompt: 'ask every level one Who/What and one Why/How question.',
    };
  }
  if (candidate.skill === 'grammar') {
    // Every groups block gets this line, whichever level is at its big screen, because the advice
    // is about a corner and not about a screen tool.
    return {
      blocks: shown('station_split'),
      keep: 'add the grammar fix card in the Intermediate and Advanced corner.',
      prompt: 'check capital letters and full stops in the Intermediate and Advanced corner.',
    };
  }
  return toolAdvice(candidate, shown('station_split'), inputs);
}

/** The skill's tools, in the groups blocks in which one of the children is at the big screen. */
function toolAdvice(
  { skill, student_ids }: AdaptCandidate,
  groups: readonly PlanBlock[],
  { children, toolsIn }: AdaptInputs,
): Advice {
  // The tracks of the flagged children, to be matched with the level that a block has at the big
  // screen.
  const flagged = children
    .filter(child => student_ids.includes(child.student_id))
    .map(child => trackOfGroupCode(child.current_group));
  // Null from `toolsIn` counts as yes; an empty list means that the block offers nothing.
  const offers = (block: PlanBlock, tool: Tool) => toolsIn(block)?.includes(tool.type) ?? true;
  // A block needs all three: a level at the big screen, a flagged child of that level, and at
  // least one of the skill's tools.
  const blocks = groups.filter(block => {
    const atScreen = block.content?.left_group;
    return (
      atScreen && flagged.includes(atScreen) && SKILL_TOOLS[skill].some(tool => offers(block, tool))
    );
  });
  if (blocks.length === 0) return { blocks, keep: EXTRA_PRACTICE, prompt: EXTRA_PRACTICE };

  // A tool is named if at least one of the blocks offers it, so with two blocks it need not be in
  // both.
  const tools = SKILL_TOOLS[skill].filter(tool => blocks.some(block => offers(block, tool)));
  // The set names a level once even if two blocks have it at the screen. The filter above has made
  // sure that `left_group` is there.
  const places = new Set(
    blocks.map(block => `Groups · ${shortLevelName(block.content!.left_group!)}`),
  );
  return {
    blocks,
    keep: `keep ${tools.map(tool => tool.name).join(' & ')} in ${[...places].join(' and ')}.`,
    prompt: `run one more ${tools.map(tool => tool.prompt).join(' and ')} round.`,
  };
}
