/** A sum that a small child can't do, in front of what is for parents only. */
export interface GrownUpQuestion {
  a: number;
  b: number;
}

/** `random` gives numbers from 0 up to 1. */
export function grownUpQuestion(random: () => number): GrownUpQuestion {
  const a = wholeBetween(11, 99, random());
  return { a, b: wholeBetween(2, 9, random()) };
}

function wholeBetween(low: number, high: number, random: number): number {
  return Math.min(high, low + Math.floor(random * (high - low + 1)));
}

export function checkGrownUpAnswer({ a, b }: GrownUpQuestion, typed: string): boolean {
  const answer = typed.trim();
  return /^\d+$/.test(answer) && Number(answer) === a * b;
}
