import type { ContrastPack } from './week-words.ts';

/** Body cues that a card shows beside a word. */
export type TrapCue = 'TONGUE' | 'THROAT';

export interface TrapHint {
  readonly en: string;
  readonly igbo: string;
}

export interface TrapPair {
  readonly pack_id: string;
  /** The word that the teacher says. */
  readonly target: number;
  readonly cues: readonly (TrapCue | null)[];
  readonly sounds: readonly (string | null)[];
  readonly igbo: string;
  /** Why the pair is held back from the drills. */
  readonly hold?: string;
  readonly mouth?: string;
  readonly needs_review: true;
}

/** Drills on the English sounds that Igbo speakers tend to merge or change. */
export interface TrapCatalogue {
  readonly pairs: readonly TrapPair[];
  readonly diphthongs: readonly {
    readonly grapheme: string;
    readonly from: string;
    readonly to: string;
    readonly phoneme_id: string;
    readonly words: readonly string[];
    readonly en: string;
    readonly igbo: string;
    readonly needs_review: true;
  }[];
  readonly clusters: readonly {
    readonly word: string;
    /** The letters to glue at the start; empty when the cluster is at the end. */
    readonly onset: string;
    /** The last sound must stop clean. */
    readonly brake: boolean;
    readonly needs_review: true;
  }[];
  readonly cluster_hints: {
    readonly no_vowel: TrapHint;
    readonly brake: TrapHint;
    readonly needs_review: true;
  };
  /** Specs such as `ba·*na·na`: a dot between beats, a star before a strong one. */
  readonly stress: readonly { readonly spec: string; readonly needs_review: true }[];
}

export interface PairTrap {
  readonly kind: 'PAIR';
  readonly id: string;
  readonly words: readonly string[];
  readonly target: number;
  readonly cues: readonly (TrapCue | null)[];
  readonly sounds: readonly (string | null)[];
  readonly en: string;
  readonly igbo: string | null;
  readonly hold: string | null;
  readonly mouth: string | null;
}

export interface DiphthongTrap {
  readonly kind: 'DIPHTHONG';
  readonly id: string;
  readonly from: string;
  readonly to: string;
  readonly phoneme_id: string;
  readonly words: readonly string[];
  readonly en: string;
  readonly igbo: string;
}

export interface ClusterTrap {
  readonly kind: 'CLUSTER';
  readonly id: string;
  readonly onset: readonly string[];
  readonly middle: readonly string[];
  readonly stop: string | null;
  readonly hints: TrapCatalogue['cluster_hints'];
}

export interface StressTrap {
  readonly kind: 'STRESS';
  readonly id: string;
  readonly words: readonly StressWord[];
}

export interface StressWord {
  readonly syllables: readonly { readonly text: string; readonly stressed: boolean }[];
  readonly punct: string;
}

export type TrapItem = PairTrap | DiphthongTrap | ClusterTrap | StressTrap;

/** The drills that a lesson names. */
export interface TrapPlan {
  readonly diphthongs?: readonly string[];
  readonly clusters?: readonly string[];
  readonly stress?: readonly string[];
}

/** The drills of the named packs; held ones only on request. */
export function pairTraps(
  packIds: readonly string[],
  packs: readonly ContrastPack[],
  catalogue: Pick<TrapCatalogue, 'pairs'>,
  includeHeld = false,
): PairTrap[] {
  return packIds.flatMap(id => {
    const pack = packs.find(candidate => candidate.id === id);
    if (!pack) return [];
    const entry = catalogue.pairs.find(pair => pair.pack_id === id);
    const none = pack.words.map(() => null);
    const item: PairTrap = {
      kind: 'PAIR',
      id,
      words: pack.words,
      target: entry?.target ?? 0,
      cues: entry?.cues ?? none,
      sounds: entry?.sounds ?? none,
      en: pack.note,
      igbo: entry?.igbo ?? null,
      hold: entry?.hold ?? null,
      mouth: entry?.mouth ?? null,
    };
    return item.hold === null || includeHeld ? item : [];
  });
}

/** The drill of a lesson's own sound pair; the right-hand word is the one to say. */
export function alertPairTrap(
  { left, right }: { readonly left: string; readonly right: string },
  en: string,
): PairTrap {
  return {
    kind: 'PAIR',
    id: `${left}-${right}`,
    words: [left, right],
    target: 1,
    cues: [null, null],
    sounds: [null, null],
    en,
    igbo: null,
    hold: null,
    mouth: null,
  };
}

/** The drills that a lesson's plan names; names that the catalogue lacks are skipped. */
export function trapItemsFor(
  plan: TrapPlan | null | undefined,
  catalogue: Omit<TrapCatalogue, 'pairs'>,
): { diphthongs: DiphthongTrap[]; clusters: ClusterTrap[]; stress: StressTrap[] } {
  const stressItems = catalogue.stress.map(({ spec }) => stressTrap(spec));
  return {
    diphthongs: (plan?.diphthongs ?? []).flatMap(grapheme => {
      const entry = catalogue.diphthongs.find(diphthong => diphthong.grapheme === grapheme);
      if (!entry) return [];
      const { from, to, phoneme_id, words, en, igbo } = entry;
      return { kind: 'DIPHTHONG', id: grapheme, from, to, phoneme_id, words, en, igbo };
    }),
    clusters: (plan?.clusters ?? []).flatMap(word => {
      const entry = catalogue.clusters.find(cluster => cluster.word === word);
      return entry ? clusterTrap(entry, catalogue.cluster_hints) : [];
    }),
    stress: (plan?.stress ?? []).flatMap(id => stressItems.find(item => item.id === id) ?? []),
  };
}

export function wordAudioPath(word: string): string {
  return `audio/words/${encodeURIComponent(word.toLowerCase())}.opus`;
}

function clusterTrap(
  { word, onset, brake }: TrapCatalogue['clusters'][number],
  hints: TrapCatalogue['cluster_hints'],
): ClusterTrap {
  const glued = Array.from(onset);
  const middle = Array.from(word).slice(glued.length);
  const stop = brake ? (middle.pop() ?? null) : null;
  return { kind: 'CLUSTER', id: word, onset: glued, middle, stop, hints };
}

function stressTrap(spec: string): StressTrap {
  const words = spec.split(' ').filter(Boolean).map(stressWord);
  const plain = words.map(({ syllables, punct }) => syllables.map(s => s.text).join('') + punct);
  return { kind: 'STRESS', id: plain.join(' '), words };
}

function stressWord(spec: string): StressWord {
  const punct = /[.,!?]$/.exec(spec)?.[0] ?? '';
  const syllables = spec.slice(0, spec.length - punct.length).split('·');
  return {
    syllables: syllables.map(syllable => {
      const stressed = syllable.startsWith('*');
      return { text: stressed ? syllable.slice(1) : syllable, stressed };
    }),
    punct,
  };
}
