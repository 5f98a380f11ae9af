/*
 * Checks that words on the club screen are not split into single letters where the letters belong
 * to one sound. It gathers the texts of every written lesson through the preview views, breaks
 * them into words, marks each distinct word once, and looks for suspicious splits in the results.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { sentenceTokens } from '../../rules/course/board/sentence-tokens.ts';
import { tierWords } from '../../rules/course/games/tier-words.ts';
import type { GroupWidget } from '../../rules/course/lesson/lesson-script.ts';
import type { WrittenPack } from '../../rules/course/lesson/season-pack.ts';
import { PHONICS_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { markWordSegments } from '../../rules/media/dot-dash-heart.ts';
import { PREVIEW_VIEWS, previewSlotOf } from '../../rules/screen/club/preview-views.ts';
import { splitBoardOf } from '../../rules/screen/club/split-board.ts';
import type { StageSlot } from '../../rules/screen/club/stage-slot.ts';

/** Letters that mostly say one sound, or a magic e, with a mark for each letter. */
const CUT_APART =
  /\b([a-z]) \1\b|\b(a [hwuy]|e [awy]|i r|o [wy]|u r|g h|[pw] h|k n)\b|\b[aeiou] [^aeiou] e( s)?$/;

/** An Igbo name: each of its letters is said. */
const RIGHTLY_APART = ['e z e'];

/**
 * A minimal pair gives both of its words. Tools of other types give an empty list, which `flatMap`
 * then drops.
 */
function textsOfTool(tool: GroupWidget): readonly string[] {
  if (tool.type === 'SENTENCES') return tool.lines;
  if (tool.type === 'TRICKY_WORDS') return tool.words;
  return tool.type === 'MINIMAL_PAIRS' ? tool.pairs.flatMap(pair => [pair.left, pair.right]) : [];
}

/** What the screen cuts into sounds itself; the other tools' words come cut from the lesson. */
function textsOf(pack: WrittenPack, slot: StageSlot): readonly string[] {
  // Only the B1 and B2 words of a game are gathered; words of the upper tiers are not looked at
  // here.
  if (slot.kind === 'GAME') return [...tierWords(slot.ui, 'B1'), ...tierWords(slot.ui, 'B2')];
  if (slot.kind !== 'SPLIT') return [];
  const pairs = splitBoardOf(slot, pack).alertPairs.flatMap(({ left, right }) => [left, right]);
  return [...pairs, ...slot.left.widgets.flatMap(textsOfTool)];
}

test('the club screen gives letters that say one sound one mark, in every lesson', () => {
  // Tokens that are not words fall away. The rest are put in lower case, because the pattern knows
  // only small letters and because a word at the start of a sentence should not count twice.
  const words = seasonRegistry.written
    .map(seasonRegistry.seasonOf)
    .flatMap(pack =>
      pack.lessons.flatMap(lesson =>
        PREVIEW_VIEWS.flatMap(({ view }) => textsOf(pack, previewSlotOf(pack, lesson, view))),
      ),
    )
    .flatMap(sentenceTokens)
    .flatMap(({ kind, text }) => (kind === 'word' ? text.toLowerCase() : []));
  // Segments are joined by spaces, so a cut shows as a gap: "m a k e" would match the magic e
  // pattern, while "s u pp er" does not match. A star follows any segment that is neither dot nor
  // dash, which keeps a starred first letter from pairing with the next one.
  const marked = [...new Set(words)].map(word =>
    markWordSegments(word, PHONICS_LEXICON)
      .segments.map(({ text, mark }) => (mark === 'dot' || mark === 'dash' ? text : `${text}*`))
      .join(' '),
  );
  // These samples show that real words came through the gathering and were marked as expected.
  expect(marked).toEqual(expect.arrayContaining(['b oy', 's u pp er', 'ah', 'n g o z i']));
  // The match is exact both ways: a new bad split fails, and so does an allowed name that no
  // longer turns up.
  expect(marked.filter(word => CUT_APART.test(word))).toEqual(RIGHTLY_APART);
});
