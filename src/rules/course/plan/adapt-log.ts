/*
 * Turns a stored value of unknown shape into a list of decisions on suggestions, or undefined when
 * none is readable. Each entry is rebuilt field by field, so unknown fields fall away and a bad
 * entry is skipped without an error. Later entries replace earlier ones with the same id, which
 * relies on the log being stored oldest first.
 */
import { isFields, isText } from '../../../base/fields.ts';
import { isTextUpTo } from '../../../base/typed-text.ts';
import { QA_LAYER_IDS, WIDGET_TYPES } from '../lesson/lesson-script.ts';
import type { AdaptDecision, AdaptUndo } from './lesson-plan.ts';
import { cleanStaffNote } from './staff-notes.ts';

const MAX_DECISIONS = 20;

/** The readable decisions, the newest of each suggestion; they never stop a plan from loading. */
export function cleanAdaptLog(raw: unknown): AdaptDecision[] | undefined {
  const log = new Map<string, AdaptDecision>();
  for (const entry of Array.isArray(raw) ? raw : []) {
    const decision = cleanDecision(entry);
    if (!decision) continue;
    // Setting a key that exists keeps its old place in a Map. Deleting it first moves the decision
    // to the end, so that ids a, b, a give b, a and the cut to the last 20 drops the oldest.
    log.delete(decision.id);
    log.set(decision.id, decision);
  }
  return log.size > 0 ? [...log.values()].slice(-MAX_DECISIONS) : undefined;
}

function cleanDecision(raw: unknown): AdaptDecision | undefined {
  if (!isFields(raw) || !isTextUpTo(raw.id, 80) || !raw.id) return undefined;
  const { id, decision } = raw;
  if (decision === 'DISMISSED') return { id, decision };
  if (decision !== 'APPLIED') return undefined;
  const undo = listOf(raw.undo).flatMap(item => cleanUndo(item) ?? []);
  const prompt_line = cleanStaffNote(raw.prompt_line);
  // The line and its places are kept only together; either one alone is dropped.
  const prompt_in = [...new Set(listOf(raw.prompt_in).filter(isText))];
  return {
    id,
    decision,
    ...(undo.length > 0 && { undo }),
    ...(prompt_line && prompt_in.length > 0 && { prompt_line, prompt_in }),
  };
}

function cleanUndo(raw: unknown): AdaptUndo | undefined {
  if (!isFields(raw) || typeof raw.instance_id !== 'string') return undefined;
  const tools = listOf(raw.tools_on);
  const layers = listOf(raw.qa_on);
  // Filtering the known list instead of the stored one drops unknown values and duplicates and
  // gives a fixed order.
  const tools_on = WIDGET_TYPES.filter(type => tools.includes(type));
  const qa_on = QA_LAYER_IDS.filter(layer => layers.includes(layer));
  if (tools_on.length + qa_on.length === 0) return undefined;
  return {
    instance_id: raw.instance_id,
    ...(tools_on.length > 0 && { tools_on }),
    ...(qa_on.length > 0 && { qa_on }),
  };
}

function listOf(value: unknown): readonly unknown[] {
  return Array.isArray(value) ? value : [];
}
