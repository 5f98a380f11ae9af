import type { WaveBenchmark } from '../../../rules/assessment/big/wave-summary.ts';

/** What stands in the page's two fields; null while a field is empty. */
export interface TypedLine {
  words: number | null;
  percent: number | null;
}

export function typedLineOf({ min_cwpm, min_comp_ratio }: WaveBenchmark): TypedLine {
  return { words: min_cwpm, percent: Math.round(min_comp_ratio * 100) };
}

/** What cannot be a number of words or a share counts as the club's own. */
export function lineInUse({ words, percent }: TypedLine, club: WaveBenchmark): WaveBenchmark {
  const isShare = percent !== null && percent >= 0 && percent <= 100;
  return {
    min_cwpm: words !== null && words >= 0 ? words : club.min_cwpm,
    min_comp_ratio: isShare ? percent / 100 : club.min_comp_ratio,
  };
}

export function isSameLine(a: WaveBenchmark, b: WaveBenchmark): boolean {
  const [one, other] = [typedLineOf(a), typedLineOf(b)];
  return one.words === other.words && one.percent === other.percent;
}
