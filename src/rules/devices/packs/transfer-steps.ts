/**
 * Models the progress of a transfer as a list of steps that is replaced, not mutated. A list
 * starts out with all steps waiting, setStep returns a copy with one step moved on, and stepText
 * turns a step and its label into the line to show. Whether a step is still open decides both if
 * it may change and if a failure skips it.
 */
export type StepStatus = 'waiting' | 'running' | 'ok' | 'fail' | 'skipped';

/** One line of what a phone shows while it talks to the helper. */
export interface TransferStep<Id extends string = string> {
  readonly id: Id;
  readonly status: StepStatus;
  readonly detail: string | null;
}

export const STEP_MARKS: Readonly<Record<StepStatus, string>> = {
  waiting: '·',
  running: '…',
  ok: 'OK',
  fail: 'FAIL',
  skipped: '–',
};

export const BRIDGE_STEPS = ['open', 'handshake', 'send', 'confirm'] as const;
export type BridgeStepId = (typeof BRIDGE_STEPS)[number];

export const SEND_LABELS: Readonly<Record<BridgeStepId, string>> = {
  open: 'Opening helper page',
  handshake: 'Handshake',
  send: 'Sending',
  confirm: 'Done',
};

/**
 * Same step ids as for sending, so only the wording differs; the override must come after the
 * spread.
 */
export const GET_LABELS = { ...SEND_LABELS, send: 'Getting the pack' };

export function freshSteps<Id extends string>(ids: readonly Id[]): TransferStep<Id>[] {
  return ids.map(id => ({ id, status: 'waiting', detail: null }));
}

export function isStepOpen({ status }: TransferStep): boolean {
  return status === 'waiting' || status === 'running';
}

/** A step that is over stays as it is; a failure skips what was still to come. */
export function setStep<Id extends string>(
  steps: readonly TransferStep<Id>[],
  id: Id,
  status: StepStatus,
  detail: string | null = null,
): TransferStep<Id>[] {
  // A step that is over isn't found and gives -1. Then no index matches and nothing is skipped, so
  // a late 'ok' can't overwrite a failure.
  const at = steps.findIndex(step => step.id === id && isStepOpen(step));
  return steps.map((step, index) => {
    if (index === at) return { id, status, detail };
    // If 'handshake' fails, 'send' and 'confirm' become skipped, while 'open' before it is left as
    // it was.
    const isSkipped = status === 'fail' && at >= 0 && index > at && isStepOpen(step);
    return isSkipped ? { ...step, status: 'skipped', detail: null } : step;
  });
}

export function stepText({ id, status, detail }: TransferStep, label: string): string {
  if (status === 'fail') return detail ? `${label} failed: ${detail}` : `${label} failed`;
  if (!detail) return label;
  // The detail of sending is progress and is dropped once the step is over: '3/8' reads "Sending
  // 3/8" while running, then just "Sending".
  if (id === 'send') return status === 'running' ? `${label} ${detail}` : label;
  return status === 'ok' ? `${label}: ${detail}` : label;
}
