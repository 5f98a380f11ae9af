/** What a run page starts with, or the sentence that it shows instead. */
export type Started<Start> = { ok: true; start: Start } | NotStarted;

export interface NotStarted {
  ok: false;
  problem: string;
  /** Where the child starts anew. */
  anew?: string | undefined;
}

export const notStarted = (problem: string, anew?: string): NotStarted => ({
  ok: false,
  problem,
  anew,
});
