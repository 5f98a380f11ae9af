export interface Reply {
  readonly status: number;
  readonly body?: string;
  readonly headers?: Readonly<Record<string, string>>;
}

/** Ends a request with a status and one plain sentence, which a phone shows to its adult. */
export class Refusal extends Error {
  readonly status: number;

  constructor(status: number, sentence: string) {
    super(sentence);
    this.status = status;
  }
}

export const NO_CONTENT: Reply = { status: 204 };

export function jsonReply(value: unknown): Reply {
  const headers = { 'Content-Type': 'application/json' };
  return { status: 200, body: JSON.stringify(value), headers };
}

export function textReply(status: number, body: string): Reply {
  return { status, body, headers: { 'Content-Type': 'text/plain; charset=utf-8' } };
}
