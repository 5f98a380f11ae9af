/** What a run page starts with, or the sentence that it shows instead. */
export type Started<Start> = { ok: true; start: Start } | NotStarted;

export interface NotStarted {
  ok: false;
  problem: string;
}

export const notStarted = (problem: string): NotStarted => ({ ok: false, problem });
