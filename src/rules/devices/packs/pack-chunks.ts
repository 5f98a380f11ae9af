/*
 * Cuts a pack's text into numbered chunks and joins them again on the other side. The sender plans
 * the chunks, then tracks acks and asks for the window of chunks still open. The receiver adds
 * chunks one by one to an assembly and finishes it once all are there. States are replaced, not
 * changed, so callers must keep the one returned.
 */
import { clamp } from '../../../base/clamp.ts';
import type { TextResult } from './pack-text.ts';
import { MAX_PACK_CHARS } from './phone-packs.ts';

export const MAX_CHUNK_CHARS = 3072;
export const MAX_CHUNKS = 4096;
/** How many chunks may be without an answer. */
const CHUNK_WINDOW = 16;
export const RESEND_MS = 4000;

export interface PackPlan {
  readonly id: string;
  readonly size: number;
  readonly parts: readonly string[];
}

export interface PackChunk {
  readonly id: string;
  readonly seq: number;
  readonly total: number;
  /** Of the whole pack. */
  readonly size: number;
  readonly data: string;
}

export type PlannedPack =
  | { readonly ok: true; readonly plan: PackPlan }
  | { readonly ok: false; readonly error: 'empty' | 'too-big' | 'too-many'; readonly size: number };

export interface PackAcks {
  readonly id: string;
  readonly total: number;
  readonly acked: ReadonlySet<number>;
}

export interface PackAssembly {
  readonly id: string;
  readonly total: number;
  readonly size: number;
  readonly parts: readonly (string | null)[];
  readonly got: number;
}

export function planPackChunks(
  text: string,
  id: string,
  maxChunk = MAX_CHUNK_CHARS,
  maxChars = MAX_PACK_CHARS,
): PlannedPack {
  const size = text.length;
  if (size === 0) return { ok: false, error: 'empty', size };
  // A caller can lower the limit but not raise it above `MAX_PACK_CHARS`.
  if (size > Math.min(maxChars, MAX_PACK_CHARS)) return { ok: false, error: 'too-big', size };
  const step = clamp(maxChunk, 1, MAX_CHUNK_CHARS);
  const length = Math.ceil(size / step);
  // With the full step, the largest pack needs 683 chunks. Only a step below 512 can exceed 4096.
  if (length > MAX_CHUNKS) return { ok: false, error: 'too-many', size };
  // 7000 characters in steps of 3072 give parts of 3072, 3072 and 856.
  const parts = Array.from({ length }, (_, seq) => text.slice(seq * step, (seq + 1) * step));
  return { ok: true, plan: { id, size, parts } };
}

export function startAcks({ id, parts }: PackPlan): PackAcks {
  return { id, total: parts.length, acked: new Set() };
}

/** The very same state for a repeat, another pack or a part that the plan lacks. */
export function applyAck(acks: PackAcks, { id, seq }: { id: string; seq: number }): PackAcks {
  const counts = id === acks.id && seq >= 0 && seq < acks.total && !acks.acked.has(seq);
  // `ChunkSender.takeAck` compares the two states by identity, so a copy returned for a repeat
  // would look like news.
  return counts ? { ...acks, acked: new Set(acks.acked).add(seq) } : acks;
}

/**
 * Lowest numbers first, so a lost chunk stays in the window until it is acked. With 0 and 2 acked
 * out of 20, the window is 1 and 3 to 17.
 */
export function unackedWindow({ total, acked }: PackAcks, count = CHUNK_WINDOW): number[] {
  const open: number[] = [];
  for (let seq = 0; seq < total && open.length < count; seq += 1) {
    if (!acked.has(seq)) open.push(seq);
  }
  return open;
}

/** A chunk of another pack begins a new assembly; a repeat changes nothing. */
export function addPackChunk(
  held: PackAssembly | null,
  { id, seq, total, size, data }: PackChunk,
): { readonly ok: true; readonly assembly: PackAssembly } | Extract<TextResult, { ok: false }> {
  const assembly =
    held?.id === id ? held : { id, total, size, parts: Array<null>(total).fill(null), got: 0 };
  // The first chunk to arrive fixes total and size for its id.
  if (assembly.total !== total || assembly.size !== size) {
    return { ok: false, reason: 'The parts of the pack do not match each other.' };
  }
  // Null marks an open place. The data of a repeat is not compared; what came first stays.
  if (assembly.parts[seq] !== null) return { ok: true, assembly };
  const parts = [...assembly.parts];
  parts[seq] = data;
  return { ok: true, assembly: { ...assembly, parts, got: assembly.got + 1 } };
}

export function finishPackAssembly({ got, total, size, parts }: PackAssembly): TextResult {
  if (got < total) return { ok: false, reason: 'Some parts of the pack are missing.' };
  // Parts lie at their own number, so the order of arrival does not matter.
  const text = parts.join('');
  if (text.length === size) return { ok: true, text };
  return { ok: false, reason: `The pack is ${text.length} characters, not ${size}.` };
}
