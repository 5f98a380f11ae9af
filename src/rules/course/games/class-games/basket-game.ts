import { seededRandom, seededShuffle } from '../../../../base/seeded-random.ts';
import { politeOrder } from '../polite-order.ts';
import { type ClassGameContent, focusSounds, soundsUpToPack, takeCyclic } from './game-content.ts';

/** A basket goes round while the wheel spins; the class says the sound at which it stops. */
export interface BasketRound {
  readonly game: 'BASKET';
  /** Eight slots, the same in every round. */
  readonly wheel: readonly { readonly id: string; readonly grapheme: string }[];
  readonly stop: number;
  readonly action_cue: string;
}

const SLOTS = [0, 1, 2, 3, 4, 5, 6, 7];
/** Three or four neighbours, read clockwise. */
const ARCS = SLOTS.flatMap(from =>
  [3, 4].map(length => SLOTS.slice(0, length).map(step => (from + step) % SLOTS.length)),
);

/** One round a slot, so that every sound on the wheel has its turn. */
export function basketRounds(
  { pack, catalog: { phonemes = [] } }: ClassGameContent,
  seed: number,
): BasketRound[] {
  const phonemeOf = new Map(phonemes.map(phoneme => [phoneme.id, phoneme]));
  const known = soundsUpToPack(pack).flatMap(id => phonemeOf.get(id) ?? []);
  if (known.length === 0) return [];

  const random = seededRandom(seed);
  const focus = focusSounds(pack).flatMap(id => known.find(phoneme => phoneme.id === id) ?? []);
  const others = seededShuffle(
    known.filter(phoneme => !focus.includes(phoneme)),
    random,
  );
  const dealt = seededShuffle(takeCyclic([...focus, ...others], SLOTS.length), random);
  const slots = politeOrder(dealt, ARCS, ({ grapheme }) => grapheme);
  const wheel = slots.map(({ id, grapheme }) => ({ id, grapheme }));
  return seededShuffle(SLOTS, random).map(stop => ({
    game: 'BASKET',
    wheel,
    stop,
    action_cue: slots[stop]!.action_cue,
  }));
}

export function basketCue({ wheel, stop, action_cue }: BasketRound): string {
  return `The wheel stops on “${wheel[stop]!.grapheme}”. ${action_cue}`;
}
