/*
 * Turns a choice of lesson, adults and plan into printable cards. `scriptCards` settles the
 * blocks, the staff mode and the lesson script once for all adults, then builds a card for each
 * chosen adult. A plan outweighs the template and staff mode of the choice. A session brings its
 * own script, questions and lessons by class, which are otherwise worked out from the one chosen
 * lesson. The smaller functions supply the templates, adults and labels to choose from.
 */
import { isOneOf } from '../../base/fields.ts';
import { trackListText } from '../course/calendar/lesson-sets.ts';
import {
  type LessonScreen,
  type LessonScript,
  SCRIPT_ADULTS,
  type ScriptAdult,
} from '../course/lesson/lesson-script.ts';
import type { SeasonPack } from '../course/lesson/season-pack.ts';
import { blockTypeLabel } from '../course/plan/block-types/block-type-label.ts';
import type { TypesConfig } from '../course/plan/block-types/block-types.ts';
import { blocksForAdults } from '../course/plan/block-types/type-tasks.ts';
import { applyPlanToLesson } from '../course/plan/lessons/applied-lesson.ts';
import { type LessonRef, sameLessonRef } from '../course/plan/lessons/block-lessons.ts';
import { SESSION_PRESETS } from '../course/plan/session-presets.ts';
import {
  CLUB_TEMPLATE_PRESETS,
  CLUB_TEMPLATES,
  type ClubTemplate,
} from '../course/plan/session-templates.ts';
import { type AdultScript, adultScript, type ScriptRow } from '../course/run/adult-scripts.ts';
import { presetPacing } from '../course/run/pacing.ts';
import { ADULT_TRACKS } from '../course/run/script-adults.ts';
import { planBlockForView } from '../course/run/stop-navigation.ts';
import { storyLessonOfPlan } from '../course/story/story-questions.ts';
import { CHECKER_LEXICON } from '../course/words/lists/phonics-lexicon.ts';
import { TRICKY_FAMILIES } from '../course/words/lists/tricky-words.ts';
import { PHONEMES } from '../course/words/phonemes.ts';
import type { StaffMode, ThemePackId } from '../model/club-constants.ts';
import { lessonCode } from '../model/lesson-codes.ts';
import { type LessonId, lessonNumber } from '../model/lesson-ids.ts';
import { TRACKS, type Track } from '../model/tracks.ts';
import type { SessionScript } from './script-day.ts';
import type { ScriptPlan } from './script-plan.ts';

export interface ScriptChoice {
  /**
   * This season and `lesson_id` hold for every track to which the session gives no lesson of its
   * own.
   */
  readonly season: SeasonPack;
  readonly lesson_id: LessonId;
  /**
   * Tested only for membership, so order and duplicates have no effect, and A3 gets no card when
   * there are two adults.
   */
  readonly adults: readonly ScriptAdult[];
  /** Used only when there is no plan. */
  readonly template: ClubTemplate;
  readonly plan: ScriptPlan | null;
  /** Of the session, where no plan says it. */
  readonly staff_mode?: StaffMode | undefined;
  /** Null for a lesson of no session. */
  readonly session?: SessionScript | null;
  readonly config: TypesConfig;
  /** Stands in for a lesson that the pack lacks. */
  readonly sample: LessonScript;
}

export interface ScriptCard extends AdultScript {
  /**
   * One code for each of the adult's tracks, joined by ` / `.
   */
  readonly code: string;
}

/** The first week's template tests the children and has no lesson. */
export const SCRIPT_TEMPLATES = CLUB_TEMPLATES.filter(id => id !== 'CLUB_BASELINE');

/**
 * `90` finds `CLUB_90`. Null, an unknown length and `BASELINE` find nothing and give `CLUB_120`,
 * so a text from outside needs no check first.
 */
export function templateOfLength(minutes: string | null): ClubTemplate {
  return SCRIPT_TEMPLATES.find(id => id === `CLUB_${minutes}`) ?? 'CLUB_120';
}

export function presetLabel(template: ClubTemplate): string {
  return SESSION_PRESETS[CLUB_TEMPLATE_PRESETS[template]].label;
}

/**
 * An undefined mode counts as three adults, matching the default in `scriptCards`.
 */
export function adultsOnOffer(staffMode: StaffMode | undefined): readonly ScriptAdult[] {
  return staffMode === '2_ADULTS' ? ['A1', 'A2'] : SCRIPT_ADULTS;
}

/** One card for each chosen adult who is there that day; none where the plan has no lesson. */
export function scriptCards(choice: ScriptChoice): { cards: ScriptCard[]; isSample: boolean } {
  const { season, lesson_id, adults, template, plan, session, config, sample } = choice;
  // Kept apart from `script`, because the questions and `isSample` depend on whether the pack
  // itself has the lesson.
  const own = season.lessons.find(lesson => lesson.lesson_id === lesson_id);
  const script = own ?? sample;
  const blocks = blocksForAdults(config, plan?.blocks ?? []);
  // The plan's staff mode comes first, then the session's, then three adults.
  const staff_mode = plan?.staff_mode ?? choice.staff_mode ?? '3_ADULTS';
  // A session's script is already put together from its own stops, so the plan is applied to the
  // lesson only when there is no session.
  const done =
    session?.script ??
    applyPlanToLesson(script, blocks, { lesson_id, season: season.lessons, staff_mode });
  // The season's lessons are handed over only if the chosen one is among them; otherwise the
  // sample is the whole list.
  const qa = session
    ? session.script.tiered_qa
    : storyLessonOfPlan(script, blocks, own ? season.lessons : [sample]).tiered_qa;
  // Never null: a track whose lesson in the session is null falls back to the chosen one, so its
  // code and theme can still be printed.
  const lessonOf = (track: Track): LessonRef =>
    session?.lessons[track] ?? { pack: season.pack, lesson: lesson_id };
  // A pack that the registry doesn't know falls back to the chosen season.
  const seasonOf = (pack: ThemePackId) => session?.seasons.seasonOf(pack) ?? season;
  // Without a session the last spread adds nothing, so `tracks`, `absent` and `warm_up` are
  // missing from the options.
  const options = {
    template: plan?.pacing ?? presetPacing(CLUB_TEMPLATE_PRESETS[template]),
    version: plan ? `Lesson plan: ${plan.name}` : presetLabel(template),
    phonemes: PHONEMES,
    qa,
    cards: session?.seasons.mission_cards ?? season.mission_cards,
    families: TRICKY_FAMILIES,
    review: {
      // Looked up by track, since classes of one session may follow different packs.
      lessonsOf: (track: Track) => seasonOf(lessonOf(track).pack).lessons,
      lexicon: CHECKER_LEXICON,
    },
    ...(session && {
      tracks: lessonIdsOf(session.lessons),
      absent: session.absent,
      warm_up: session.warm_up,
    }),
  };
  // Without a session all tracks count as taught.
  const taught = TRACKS.filter(track => !session?.absent.includes(track));
  const tracksOf = (adult: ScriptAdult) => {
    const own = taught.filter(track => isOneOf(ADULT_TRACKS[adult], track));
    // An adult whose own classes are all absent joins the first class that is there: with only B2
    // present, A1 gets B2 instead of B1.
    return own.length > 0 ? own : taught.slice(0, 1);
  };
  // As the planner and the big screen call it.
  const nameOf = ({ screen_id, name }: ScriptRow) => {
    const block = planBlockForView(blocks, options.template, screen_id, null);
    return blockTypeLabel(config, block, screen_id, name);
  };
  const cards = adultsOnOffer(staff_mode)
    .filter(adult => adults.includes(adult))
    .map(adult => {
      const tracks = tracksOf(adult);
      // The first track decides the lesson id, theme and alert of the card, even when A3's two
      // classes are at different lessons.
      const { pack, lesson } = lessonOf(tracks[0]!);
      const { lessons, red_alerts } = seasonOf(pack);
      const { theme } = lessons.find(each => each.lesson_id === lesson) ?? script;
      const ofClass = { ...options, lesson_id: lesson, alert: red_alerts[lesson] };
      const codes = tracks.map(track => {
        const taken = lessonOf(track);
        return lessonCode(taken.pack, track, taken.lesson);
      });
      // Only A1 loses the blank screens; the other adults keep their tasks in the same round.
      const isTaught = ({ screen_id }: LessonScreen) =>
        adult !== 'A1' || !session?.blank.has(screen_id);
      // `theme` must follow the spread, or the theme of the day's lesson would replace that of the
      // adult's class.
      const shown = { ...done, theme, screens: done.screens.filter(isTaught) };
      const card = adultScript(shown, adult, ofClass);
      const rows = card.rows.map(row => ({ ...row, name: nameOf(row) }));
      return { ...card, rows, code: codes.join(' / ') };
    })
    .filter(({ rows }) => rows.length > 0);
  // `isSample` speaks of the lesson asked for, and can be true even when no card is left.
  return { cards, isSample: !own };
}

function lessonIdsOf(lessons: SessionScript['lessons']): Partial<Record<Track, LessonId>> {
  // A track with a null lesson gets no key at all, which is why the result is partial.
  const known = TRACKS.flatMap(track => (lessons[track] ? [[track, lessons[track].lesson]] : []));
  return Object.fromEntries(known);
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
  // Classes are named only when some tracks take the lesson and others don't: B2 and INT out of
  // four give `(this week: Fundamental 2, Intermediate)`.
  return `${name} (this week${taking.length < TRACKS.length ? `: ${trackListText(taking)}` : ''})`;
}
