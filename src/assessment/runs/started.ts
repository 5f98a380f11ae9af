/** What a run page starts with, or the sentence that it shows instead. */
export type Started<Start> = { ok: true; start: Start } | { ok: false; problem: string };

export const notStarted = (problem: string): Started<never> => ({ ok: false, problem });
