import { trackListText } from '../course/calendar/lesson-sets.ts';
import {
  type LessonScript,
  SCRIPT_ADULTS,
  type ScriptAdult,
} from '../course/lesson/lesson-script.ts';
import type { SeasonPack } from '../course/lesson/season-pack.ts';
import { applyBlockTypes } from '../course/plan/block-types/block-type-effects.ts';
import type { TypesConfig } from '../course/plan/block-types/block-types.ts';
import { applyPlanToLesson } from '../course/plan/lessons/applied-lesson.ts';
import { type LessonRef, sameLessonRef } from '../course/plan/lessons/block-lessons.ts';
import { SESSION_PRESETS } from '../course/plan/session-presets.ts';
import {
  CLUB_TEMPLATE_PRESETS,
  CLUB_TEMPLATES,
  type ClubTemplate,
} from '../course/plan/session-templates.ts';
import { type AdultScript, adultScript } from '../course/run/adult-scripts.ts';
import { presetPacing } from '../course/run/pacing.ts';
import { storyLessonOfPlan } from '../course/story/story-questions.ts';
import { CHECKER_LEXICON } from '../course/words/lists/phonics-lexicon.ts';
import { TRICKY_FAMILIES } from '../course/words/lists/tricky-words.ts';
import { PHONEMES } from '../course/words/phonemes.ts';
import type { ThemePackId } from '../model/club-constants.ts';
import { lessonCode } from '../model/lesson-codes.ts';
import { type LessonId, lessonNumber } from '../model/lesson-ids.ts';
import { TRACKS, type Track } from '../model/tracks.ts';
import type { ScriptPlan } from './script-plan.ts';
import { type SharedMaterials, withSharedBook, withSharedGame } from './session-materials.ts';

export interface ScriptChoice {
  readonly season: SeasonPack;
  readonly lesson_id: LessonId;
  readonly adults: readonly ScriptAdult[];
  /** Used only when there is no plan. */
  readonly template: ClubTemplate;
  readonly plan: ScriptPlan | null;
  /** What the session has for everybody; null for a lesson of no session. */
  readonly shared?: SharedMaterials | null;
  readonly config: TypesConfig;
  /** Stands in for a lesson that the pack lacks. */
  readonly sample: LessonScript;
}

export interface ScriptCard extends AdultScript {
  readonly code: string;
}

/** The first week's template tests the children and has no lesson. */
export const SCRIPT_TEMPLATES = CLUB_TEMPLATES.filter(id => id !== 'CLUB_BASELINE');

export function templateOfLength(minutes: string | null): ClubTemplate {
  return SCRIPT_TEMPLATES.find(id => id === `CLUB_${minutes}`) ?? 'CLUB_120';
}

export function templateLabel(template: ClubTemplate): string {
  return SESSION_PRESETS[CLUB_TEMPLATE_PRESETS[template]].label;
}

export function adultsOnOffer(plan: ScriptPlan | null): readonly ScriptAdult[] {
  return plan?.staff_mode === '2_ADULTS' ? ['A1', 'A2'] : SCRIPT_ADULTS;
}

/** One card for each chosen adult who is there that day. */
export function scriptCards(choice: ScriptChoice): { cards: ScriptCard[]; isSample: boolean } {
  const { season, lesson_id, adults, template, plan, shared, config, sample } = choice;
  const own = season.lessons.find(lesson => lesson.lesson_id === lesson_id);
  const script = shared ? withSharedBook(own ?? sample, shared) : (own ?? sample);
  const blocks = applyBlockTypes(config, plan?.blocks ?? []);
  const planned = plan
    ? applyPlanToLesson(script, shared ? withSharedGame(blocks, shared) : blocks, {
        lesson_id,
        season: season.lessons,
        staff_mode: plan.staff_mode,
      })
    : script;
  const options = {
    lesson_id,
    alert: season.red_alerts[lesson_id],
    template: plan?.pacing ?? presetPacing(CLUB_TEMPLATE_PRESETS[template]),
    version: plan ? `Lesson plan: ${plan.name}` : templateLabel(template),
    phonemes: PHONEMES,
    qa: shared
      ? script.tiered_qa
      : storyLessonOfPlan(script, blocks, own ? season.lessons : [sample]).tiered_qa,
    review: { lessons: season.lessons, lexicon: CHECKER_LEXICON },
    cards: season.mission_cards,
    families: TRICKY_FAMILIES,
  };
  const cards = adultsOnOffer(plan)
    .filter(adult => adults.includes(adult))
    .map(adult => ({
      ...adultScript(planned, adult, options),
      code: codeOfAdult(season.pack, adult, lesson_id),
    }));
  return { cards, isSample: !own };
}

function codeOfAdult(pack: ThemePackId, adult: ScriptAdult, lesson: LessonId): string {
  const tracks = ({ A1: ['B1'], A2: ['B2'], A3: ['INT', 'ADV'] } as const)[adult];
  return tracks.map(track => lessonCode(pack, track, lesson)).join(' / ');
}

/** `Lesson 4 (this week)`; where the classes are apart it says who takes the lesson. */
export function lessonOptionLabel(
  season: ThemePackId,
  lesson: LessonId,
  taken: Readonly<Record<Track, LessonRef | null>> | null,
): string {
  const name = `Lesson ${lessonNumber(lesson)}`;
  const taking = TRACKS.filter(track => sameLessonRef(taken?.[track], { pack: season, lesson }));
  if (taking.length === 0) return name;
  return `${name} (this week${taking.length < TRACKS.length ? `: ${trackListText(taking)}` : ''})`;
}
