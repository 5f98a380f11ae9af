/*
 * Checks in a real browser that long class names are neither cut off nor pushed out of their
 * column heads. The columns are mounted inside the screen's shell at a set viewport size, and the
 * text of each name is then measured against the box of its heading. One case has no column
 * focused, and two have a big one.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { classesByBand } from '../../../rules/club/classes/band-rows.ts';
import { aClass } from '../../../testing/club/club.ts';
import { levelsOf, recordOf } from '../../../testing/course/lesson-screen.ts';
import { mount } from '../../../testing/mount.tsx';
import { ScreenShell } from '../../frame/ScreenShell.tsx';
import { LevelColumns } from './LevelColumns.tsx';

const CLASSES = [
  aClass({ team_id: 'a', name: 'Ọnyedịkachukwu Club!', level: 'B1' }),
  aClass({ team_id: 'b', name: 'Ndị na-akụ ụbọ ọma!', level: 'B2' }),
  aClass({ team_id: 'c', name: 'Ọgbakọ ndị na-agụ!', level: 'B1' }),
  aClass({ team_id: 'd', name: 'Ọkụkọ na ụmụ ọkụkọ!', level: 'INT' }),
];

test.each([
  [null, 1280],
  ['ODUM', 1280],
  ['ENYI', 1920],
] as const)(
  'with column %s big, at %i, the longest class names stand whole',
  async (focused_tier, width) => {
    // The height follows from the width at 16:9, so 1280 gives 720 and 1920 gives 1080. It is set
    // before the mount, so that the first layout already has this size.
    await page.viewport(width, (width * 9) / 16);
    const record = recordOf('G3W1');
    const view = {
      focused_tier,
      show_scaffolds: true,
      t4_page: 0,
      grammar_tag: null,
      active_word: null,
    };
    mount(
      <ScreenShell screen="lesson" exit="#/">
        <LevelColumns
          board={levelsOf({ ugo: record, odum: record })}
          view={view}
          bandRows={classesByBand(CLASSES)}
          onGrammar={() => undefined}
        />
      </ScreenShell>,
    );
    const names = page.getByTestId('column-class-name');
    // `elements()` takes what is there at that moment and does not retry. Without this wait the
    // loop could run over an empty list and pass with nothing checked.
    await expect.element(names.first()).toBeVisible();
    for (const name of names.elements()) {
      const head = name.closest('h2')!.getBoundingClientRect();
      // A range measures the laid-out text and not the element's box, so text that spills out of
      // its box still counts.
      const words = document.createRange();
      words.selectNodeContents(name);
      const text = words.getBoundingClientRect();
      // Says that the text starts at or after the head's top and left. With the text at 90 and the
      // head at 100 the expected value is 100, so a failure prints both positions.
      expect([text.top, text.left]).toEqual([
        Math.max(text.top, head.top),
        Math.max(text.left, head.left),
      ]);
      expect([text.bottom, text.right]).toEqual([
        Math.min(text.bottom, head.bottom),
        Math.min(text.right, head.right),
      ]);
      // Clipping would hide part of a name without changing the boxes measured above, so it needs
      // a check of its own.
      expect(getComputedStyle(name).overflow).toBe('visible');
      // A 30th of the screen's height can be read from the back row.
      if (focused_tier === null) expect(text.height).toBeGreaterThan(innerHeight / 30);
    }
  },
);
