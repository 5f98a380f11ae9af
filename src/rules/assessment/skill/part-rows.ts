import { partItems } from './part-items.ts';
import { sentenceEnds } from './passage-text.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';
import type { SkillCheckPart, SkillCheckPurpose } from './skill-enums.ts';

/** Whether the part is marked item by item in rows. */
export function isGridPart(part: SkillCheckPart): boolean {
  return part !== 'subtest5_understand' && part !== 'subtest6_grammar';
}

/** The item indexes in the rows of the child's card. */
export function partRows(
  form: SkillCheckForm,
  part: SkillCheckPart,
  purpose: SkillCheckPurpose,
): number[][] {
  const items = partItems(form, part, purpose);
  const ends = rowEnds(
    part,
    items.map(({ text }) => text),
  );
  return ends.map((end, row) => {
    const start = row === 0 ? 0 : ends[row - 1]! + 1;
    return Array.from({ length: end - start + 1 }, (_, i) => start + i);
  });
}

export function partTextRows(
  form: SkillCheckForm,
  part: SkillCheckPart,
  purpose: SkillCheckPurpose,
): string[][] {
  const items = partItems(form, part, purpose);
  return partRows(form, part, purpose).map(row => row.map(index => items[index]!.text));
}

/** The last item of each row: a row of the passage is a sentence. */
function rowEnds(part: SkillCheckPart, texts: readonly string[]): number[] {
  if (part === '4B') return sentenceEnds(texts);
  const length = part === '4A' ? 4 : isGridPart(part) ? 5 : 1;
  return [...texts.keys()].filter(
    index => (index + 1) % length === 0 || index === texts.length - 1,
  );
}
