/*
 * Runs the lesson logic without a page, on the built-in lessons, words and boards. `lessonContent`
 * puts together what a week's lesson needs, and `aLessonScreen` keeps that content in a context
 * beside the lesson's state. Commands go through `reduceLesson`, and changes of clock or timeline
 * through `followTimeline`; both replace the state, and the getters work out step and status from
 * whatever state is there. Time moves only when a test says so.
 */
import { LESSON_RECORDS } from '../../content/lessons/lesson-records.ts';
import { LETTER_STROKES } from '../../content/media/letter-strokes.ts';
import { GAME_BOARDS } from '../../rules/course/games/boards/game-boards.ts';
import { PICTURE_SHAPE_IDS } from '../../rules/course/games/boards/picture-shapes.ts';
import type { LessonUnit } from '../../rules/course/weekly/lesson-units.ts';
import { PHONICS_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { TRAP_CATALOGUE } from '../../rules/course/words/lists/trap-catalogue.ts';
import {
  advancedPageCount,
  type LevelSources,
  levelTexts,
  tierTexts,
} from '../../rules/lessons/levels/level-texts.ts';
import type { LessonCommand } from '../../rules/lessons/messages/lesson-command.ts';
import type { StepKind } from '../../rules/lessons/messages/lesson-terms.ts';
import type { LessonRecord } from '../../rules/lessons/records/lesson-record.ts';
import { warmupPackFor } from '../../rules/lessons/records/warmup-pack.ts';
import {
  followTimeline,
  initialLessonState,
  reduceLesson,
} from '../../rules/lessons/reduce-lesson.ts';
import type {
  LessonContent,
  LessonContext,
  StoryFacts,
} from '../../rules/lessons/state/lesson-content.ts';
import { currentStep, currentSteps } from '../../rules/lessons/state/scene-steps.ts';
import { lessonStatusOf } from '../../rules/lessons/state/status-of.ts';
import type { TimelinePosition } from '../../rules/lessons/state/timeline-position.ts';

/**
 * `page_texts` has one entry for each of the `pages`, so the two have to change together.
 */
export const A_LESSON_STORY: StoryFacts = {
  story_id: 'cat',
  pages: 3,
  questions: 2,
  page_texts: ['The cat ran.', '', 'It sat.'],
};

/**
 * A unit without a record gives undefined in spite of the return type, so ask only for units that
 * have one.
 */
export function recordOf(unit: LessonUnit): LessonRecord {
  return LESSON_RECORDS.find(record => record.unit === unit)!;
}

export function levelsOf(sources: Partial<LevelSources>) {
  const graphemeOf = (id: string) => PHONICS_LEXICON.phonemes.find(p => p.id === id)?.grapheme;
  // A source that the caller leaves out counts as null. The caller's sources come last and can
  // replace the catalog as well.
  const nothing = { ugo: null, odum: null, story: null };
  return levelTexts({ catalog: PHONICS_LEXICON, graphemeOf, ...nothing, ...sources });
}

/** The built-in content of a week in which both teams take this unit. */
export function lessonContent(
  unit: LessonUnit | null,
  more: Partial<LessonContent> = {},
): LessonContent {
  const pack = unit && recordOf(unit);
  // Both teams get the same record, or null when there is no unit. The levels get no story,
  // although the content below has one.
  const levels = levelsOf({ ugo: pack, odum: pack });
  // `more` replaces finished parts and nothing is worked out again: another `pack` given there
  // leaves `t4_pages` and `tier_texts` as they were for `unit`.
  return {
    pack,
    warmup_pack: warmupPackFor(pack, LESSON_RECORDS),
    catalog: PHONICS_LEXICON,
    story: A_LESSON_STORY,
    traps: { catalog: TRAP_CATALOGUE, contrast_packs: PHONICS_LEXICON.contrast_packs },
    writing: { phonemes: PHONICS_LEXICON.phonemes, letters: LETTER_STROKES },
    t4_pages: advancedPageCount(levels),
    tier_texts: tierTexts(levels),
    pictured_words: PICTURE_SHAPE_IDS,
    boards: GAME_BOARDS,
    ...more,
  };
}

/** The lesson screen without its looks: it holds the state, the content and a clock that a test sets. */
export function aLessonScreen(content = lessonContent('G1W3')) {
  const context: LessonContext = { content, timeline: null, now_ms: 0 };
  // `state` and `context` are replaced and not changed in place, so read them from the screen each
  // time: a copy taken earlier goes stale. The methods use `this` and must be called on the
  // object.
  return {
    context,
    state: initialLessonState(context, 'UGO'),
    get step() {
      return currentStep(this.state, this.context.content);
    },
    get status() {
      return lessonStatusOf(this.state, this.context.content, this.context.now_ms);
    },
    // Each command works on the state that the one before it left. Like the other methods it
    // returns the screen, so calls can be chained, as in `screen.send(command).wait(3)`.
    send(...commands: LessonCommand[]) {
      for (const command of commands) this.state = reduceLesson(this.state, command, this.context);
      return this;
    },
    /** Goes to the first step of a kind in the scene that is shown. */
    goTo(kind: StepKind) {
      // The scene must have a step of this kind: if it has none, the index sent is -1.
      const steps = currentSteps(this.state, this.context.content);
      return this.send({ type: 'GOTO', step: steps.findIndex(step => step.kind === kind) });
    },
    change(changes: Partial<LessonContext>) {
      // The context comes first, because the state has to follow the new clock or timeline and not
      // the old one.
      this.context = { ...this.context, ...changes };
      this.state = followTimeline(this.state, this.context);
      return this;
    },
    // Adds to the clock, which starts at 0: waiting 3 and then 2 seconds sets it to 5000 ms.
    wait(seconds: number) {
      return this.change({ now_ms: this.context.now_ms + seconds * 1000 });
    },
    reach(part: number, position: Partial<TimelinePosition>) {
      // What the position leaves out becomes null and isn't kept from the last call: after
      // `reach(2, {})`, scene, entry and cue are all null.
      return this.change({ timeline: { part, scene: null, entry: null, cue: null, ...position } });
    },
  };
}
