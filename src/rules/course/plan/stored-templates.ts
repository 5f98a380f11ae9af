import { compareCodeUnits } from '../../../base/compare.ts';
import { type Fields, isFields, isText } from '../../../base/fields.ts';
import { spliced } from '../../../base/spliced.ts';
import { laterEdit, nextStamp, stampOf } from '../../../base/stamps.ts';

/*
 * The club setting `club_schedule_templates` as it is stored: one entry for each template, with the
 * time of its last change. What only a newer version can read stays as it is. A deleted template
 * leaves an entry without a plan, so that the other devices learn, and older versions pass it over.
 */

interface TemplateEntry {
  readonly template_id: string;
  readonly deleted_at?: string;
}

/** Puts the entry in the place of the one with its id, or at the end. */
export function withTemplateEntry(stored: unknown, entry: TemplateEntry, now: string): unknown[] {
  const entries: unknown[] = Array.isArray(stored) ? stored : [];
  const at = entries.findIndex(held => isFields(held) && held.template_id === entry.template_id);
  const stamped = { ...entry, updated_at: nextStamp(now, stampOf(entries[at])) };
  return at < 0 ? [...entries, stamped] : spliced(entries, at, 1, stamped);
}

/** The setting of two devices as one: of each template the later version, whichever device asks. */
export function mergeTemplates(a: unknown, b: unknown): unknown {
  if (!Array.isArray(a) || !Array.isArray(b)) return [a, b].find(Array.isArray);
  const entries = new Map<string, Fields>();
  for (const entry of [...a, ...b]) {
    if (!isFields(entry) || !isText(entry.template_id)) continue;
    entries.set(entry.template_id, laterEdit(entries.get(entry.template_id), entry)!);
  }
  // Ids sort by the time they were made, so this is also the order of saving.
  return [...entries].sort(([a], [b]) => compareCodeUnits(a, b)).map(([, entry]) => entry);
}
