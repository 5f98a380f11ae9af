import type { BridgeChunk } from './bridge-messages.ts';
import { applyAck, type PackAcks, type PackPlan, startAcks, unackedWindow } from './pack-chunks.ts';

/** Which chunks of one pack are to go out next. The application and the helper's page both send so. */
export class ChunkSender {
  readonly plan: PackPlan;
  readonly #posted = new Set<number>();
  #acks: PackAcks;

  constructor(plan: PackPlan) {
    this.plan = plan;
    this.#acks = startAcks(plan);
  }

  get isComplete(): boolean {
    return this.#acks.acked.size === this.#acks.total;
  }

  get progress(): string {
    return `${this.#acks.acked.size} of ${this.#acks.total}`;
  }

  /** False when it tells nothing new. */
  takeAck(ack: { id: string; seq: number }): boolean {
    const before = this.#acks;
    this.#acks = applyAck(before, ack);
    return this.#acks !== before;
  }

  /** The chunks that have entered the window since the last call. */
  nextChunks(): BridgeChunk[] {
    const { id, size, parts } = this.plan;
    const fresh = unackedWindow(this.#acks).filter(seq => !this.#posted.has(seq));
    for (const seq of fresh) this.#posted.add(seq);
    const total = parts.length;
    return fresh.map(seq => ({ t: 'qv-bridge-chunk', id, seq, total, size, data: parts[seq]! }));
  }

  /** The whole window once more. */
  repeatChunks(): BridgeChunk[] {
    this.#posted.clear();
    return this.nextChunks();
  }
}
