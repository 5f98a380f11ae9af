import type { Launch } from './launch.ts';

export type AssessmentKind = 'placement' | 'skill' | 'big';

/** How one assessment runs, step by step, for an adult who has never given it. */
export interface HowToFlow {
  kind: AssessmentKind;
  lede: string;
  /** How long one child takes. */
  time: string;
  when: string;
  /** The forms whose cards can be shown; the first is shown at first. */
  variants: readonly { id: string; label: string }[];
  steps: readonly HowToStep[];
  firstStep: string;
  lanes?: Readonly<Record<Lane, LaneWords>>;
  before: readonly { text: string; links?: readonly HowToLink[] }[];
  keys: readonly [whileMarking: string, afterTimer: string];
  after: string;
}

export interface HowToStep {
  id: string;
  /** A digit, the code of a part, or `CLOSING_STEP`. */
  n: string;
  name: string;
  time: string;
  lane?: Lane;
  checks: string;
  say: string | null;
  tap: readonly string[];
  next: string;
  material: (formId: string) => CardMaterial;
}

/** What the child sees at a step, or what the adult says or sees in its place. */
export type CardMaterial =
  | { kind: 'assent'; greeting: string; script: string }
  | { kind: 'grid'; rows: readonly (readonly string[])[]; letters: boolean; practice?: string }
  | { kind: 'passage'; title?: string; lines: readonly string[] }
  | { kind: 'questions'; items: readonly { prompt: string; note?: string }[] }
  | { kind: 'grammar'; items: readonly { show: string; prompt: string }[] }
  | { kind: 'screen'; lines: readonly string[] };

export interface HowToLink extends Launch {
  label: string;
}

/** One of the two ways through a flow that forks. */
export type Lane = 'up' | 'down';

export interface LaneWords {
  title: string;
  out: string;
}

export const CLOSING_STEP = '✓';

const DEFAULT_LANES: Readonly<Record<Lane, LaneWords>> = {
  up: { title: '↗ Reads the paragraph well', out: 'Ends at L3 or L4' },
  down: { title: '↘ Finds the paragraph hard', out: 'Ends at L2, L1 or L0' },
};

export interface FlowLayout {
  /** Every step of a flow that doesn't fork. */
  first: readonly HowToStep[];
  lanes: readonly (LaneWords & { steps: readonly HowToStep[] })[];
  last: readonly HowToStep[];
}

export function flowLayout(flow: Pick<HowToFlow, 'steps' | 'lanes'>): FlowLayout {
  const { steps, lanes: words = DEFAULT_LANES } = flow;
  const lanes = (['up', 'down'] as const).map(lane => ({
    ...words[lane],
    steps: steps.filter(step => step.lane === lane),
  }));
  if (lanes.some(lane => lane.steps.length === 0)) return { first: steps, lanes: [], last: [] };
  const fork = steps.findIndex(step => step.lane);
  return { first: steps.slice(0, fork), lanes, last: steps.slice(fork).filter(step => !step.lane) };
}
