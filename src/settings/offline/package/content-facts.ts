/*
 * Gathers what the built-in content contains and which parts pass their checks, as plain facts for
 * the items of the package report. Most of it is computed from tables and rule checks; only the
 * family pages are loaded to see whether they open. A lesson, form or page that fails becomes a
 * lower count or a false flag. Theme packs without content keep their name but have no measures.
 */
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import {
  MOTION_CLIP_KEYS,
  RECORDABLE_PHONEMES,
  RECORDED_WORDS,
} from '../../../content/media/shipped-clips.ts';
import { linePictureUrl, PICTURE_IDS } from '../../../content/pictures/picture-table.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { PLAN_RULES } from '../../../rules/assessment/skill/next-step-rules.ts';
import { PLAN_ENGINE_VERSION } from '../../../rules/assessment/skill/next-step-suggestion.ts';
import { checkSkillCheckForm } from '../../../rules/assessment/skill/skill-check-bank.ts';
import { THEME_PACKS } from '../../../rules/course/calendar/club-cycles.ts';
import { HOME_PACKS } from '../../../rules/course/cards/home-packs.ts';
import { checkLesson } from '../../../rules/course/lesson/check-lesson.ts';
import type { SeasonPack } from '../../../rules/course/lesson/season-pack.ts';
import { presetBlocks, STANDARD_PRESET_IDS } from '../../../rules/course/plan/session-presets.ts';
import { checkBlocks } from '../../../rules/course/run/pacing.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import { ACTION_CLIP_SOUNDS } from '../../../rules/media/motion-plan.ts';
import { PACK_CODES } from '../../../rules/model/lesson-codes.ts';
import { LESSON_IDS } from '../../../rules/model/lesson-ids.ts';
import { isLazyPage, loadPage, pageForPath } from '../../../shell/routing/pages.ts';

export interface Measure {
  readonly have: number;
  readonly need: number;
}

/**
 * A false ok can mean that the thing failed its check or, for a lesson, that it isn't there.
 */
export interface Checked {
  readonly id: string;
  readonly ok: boolean;
}

/** The measures are missing for a pack without any content. */
export interface ThemePackFacts {
  readonly name: string;
  readonly written: boolean;
  readonly pictures?: Measure;
  readonly colorPictures?: Measure;
  readonly words?: Measure;
}

/** What the built-in content has and lacks. */
export interface ContentFacts {
  readonly fonts: readonly string[];
  readonly phonemes: number;
  readonly phonemeRecordings: readonly string[];
  readonly wordRecordings: readonly string[];
  readonly demoVoice: boolean;
  readonly diagnosticForms: readonly Checked[];
  readonly rules: { readonly version: string; readonly count: number; readonly homePacks: number };
  readonly home: { readonly pages: number; readonly loaded: number };
  readonly lessons: readonly Checked[];
  readonly presets: readonly Checked[];
  readonly themePacks: readonly ThemePackFacts[];
  readonly actionClips: Measure;
}

/**
 * Only the routes that lead to a lazily loaded page are counted, so the number of pages can be
 * lower than this list.
 */
const FAMILY_ROUTES = ['/home', '/home/play', '/home/parent', '/home/book'];

export async function gatherContentFacts(): Promise<ContentFacts> {
  const packs = seasonRegistry.with_content;
  return {
    fonts: ['Andika-Regular', 'Andika-Bold'],
    phonemes: PHONEMES.length,
    phonemeRecordings: PHONEMES.map(sound => sound.id).filter(id => RECORDABLE_PHONEMES.has(id)),
    wordRecordings: [...RECORDED_WORDS],
    demoVoice: true,
    diagnosticForms: skillCheckBank.forms.map(form => ({
      id: form.form_id,
      ok: checkSkillCheckForm(form).length === 0,
    })),
    rules: {
      version: PLAN_ENGINE_VERSION,
      count: PLAN_RULES.length,
      homePacks: Object.keys(HOME_PACKS).length,
    },
    home: await loadFamilyPages(),
    lessons: packs.flatMap(checkedLessons),
    presets: STANDARD_PRESET_IDS.map(id => ({
      id,
      ok: checkBlocks(presetBlocks(id)).length === 0,
    })),
    themePacks: THEME_PACKS.map(({ id, name }) => {
      // Undefined for a pack without content. Spreading that adds no keys, so the measures stay
      // absent instead of reading 0 of 0.
      const content = packs.find(({ pack }) => pack === id);
      return { name, written: seasonRegistry.isWritten(id), ...(content && measuresOf(content)) };
    }),
    actionClips: measure(ACTION_CLIP_SOUNDS, id => MOTION_CLIP_KEYS.includes(`sound-${id}`)),
  };
}

async function loadFamilyPages(): Promise<ContentFacts['home']> {
  const pages = FAMILY_ROUTES.map(pageForPath).filter(isLazyPage);
  // Unlike Promise.all, allSettled waits for every page and doesn't reject. If one of four fails,
  // the result is four pages with three loaded.
  const loads = await Promise.allSettled(pages.map(loadPage));
  return { pages: pages.length, loaded: loads.filter(load => load.status === 'fulfilled').length };
}

/** Season A stands in for every unwritten season, so all of its lessons must be there. */
function checkedLessons({ pack, lessons }: SeasonPack): Checked[] {
  // For the other seasons the ids come from the lessons they have, so a lesson not yet written
  // there is not reported as missing.
  const ids = pack === 'SEASON_A' ? LESSON_IDS : lessons.map(lesson => lesson.lesson_id);
  return ids.map(id => {
    const lesson = lessons.find(({ lesson_id }) => lesson_id === id);
    // A missing lesson stops at the first test, so checkLesson is never called with undefined. The
    // code and id are joined with a hyphen, which lessonRanges later splits at.
    return { id: `${PACK_CODES[pack]}-${id}`, ok: lesson !== undefined && checkLesson(lesson).ok };
  });
}

function measuresOf({ lessons, red_alerts }: SeasonPack) {
  // A picture used in several lessons counts once.
  const pictures = [...new Set(pictureIdsIn(lessons))];
  const isDrawn = (id: string) => linePictureUrl(id) !== null;
  // Both sides of each pair are needed. They are put in lower case before duplicates go, so "Ship"
  // and "ship" are one word.
  const words = Object.values(red_alerts)
    .flatMap(alert => alert.pairs)
    .flatMap(({ left, right }) => [left.toLowerCase(), right.toLowerCase()]);
  // Colour is measured against the drawn pictures only. With ten pictures, eight of them drawn and
  // five of those in colour, the results are 8 of 10 and 5 of 8.
  return {
    pictures: measure(pictures, isDrawn),
    colorPictures: measure(pictures.filter(isDrawn), id => PICTURE_IDS.includes(id)),
    words: measure([...new Set(words)], word => RECORDED_WORDS.has(word)),
  };
}

/**
 * Walks through nested objects and arrays and collects each string placeholder_id. An object that
 * has one isn't searched further. Null needs its own test, as its typeof is 'object'. The content
 * must not contain cycles, or the walk would not end.
 */
function pictureIdsIn(value: unknown): string[] {
  if (typeof value !== 'object' || value === null) return [];
  if ('placeholder_id' in value && typeof value.placeholder_id === 'string')
    return [value.placeholder_id];
  return Object.values(value).flatMap(pictureIdsIn);
}

/**
 * Counts within the needed list, so have can't exceed need. An empty list gives 0 of 0, which
 * isFull accepts as full.
 */
function measure(needed: readonly string[], isThere: (id: string) => boolean): Measure {
  return { have: needed.filter(isThere).length, need: needed.length };
}
