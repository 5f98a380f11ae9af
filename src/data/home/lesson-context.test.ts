/*
 * Builds the home session for each combination of theme pack, track, lesson and home pack, and
 * checks that no gate comes out empty. The lesson's material is loaded once and shared by its home
 * packs.
 */
import { expect, test } from 'vitest';
import { HOME_PACK_IDS } from '../../rules/assessment/skill/skill-enums.ts';
import { buildHomeSession } from '../../rules/home/home-session.ts';
import { THEME_PACK_IDS } from '../../rules/model/club-constants.ts';
import { LESSON_IDS } from '../../rules/model/lesson-ids.ts';
import { TRACKS } from '../../rules/model/tracks.ts';
import { aPayload } from '../../testing/course/home-plans.ts';
import { homeLessonContext } from './lesson-context.ts';

// A gate without steps has no Next button: the child would be stuck before it.
test.each(THEME_PACK_IDS)('no link or code of %s leads to an empty gate', async theme_pack => {
  // Failures are collected rather than asserted one by one, so a single run names every
  // combination that breaks.
  const empty: string[] = [];
  for (const level of TRACKS) {
    for (const lesson of LESSON_IDS) {
      const payload = aPayload({ theme_pack, level, lesson });
      const content = await homeLessonContext(payload);
      for (const pack of HOME_PACK_IDS) {
        const { gates } = buildHomeSession({ ...payload, pack }, content, 0);
        if (gates.some(gate => gate.steps.length === 0)) empty.push(`${level} ${lesson} ${pack}`);
      }
    }
  }
  expect(empty).toEqual([]);
});
