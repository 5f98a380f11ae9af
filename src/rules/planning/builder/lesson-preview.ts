/*
 * Gathers what a plan block takes from its lesson, so that an adult can see it before class: new
 * sounds with their recordings, the first pages of a story, or the question cards. The block's
 * type picks a builder from a table, and that builder reads the lesson, the season it belongs to
 * and, for questions, the other blocks of the plan. The result is plain data whose kind tells a
 * screen what to draw. The view where a small big screen starts is chosen separately, from block
 * type and level.
 */
import type { SoundTrack } from '../../course/board/sound-cards.ts';
import { bringsNewSounds } from '../../course/calendar/course-outline.ts';
import {
  type LessonScript,
  type PictureStory,
  screenOf,
} from '../../course/lesson/lesson-script.ts';
import type { RedAlert } from '../../course/lesson/red-alert-lines.ts';
import type { SeasonPack } from '../../course/lesson/season-pack.ts';
import {
  type BlockView,
  isScreenId,
  LEFT_GROUP_SCREENS,
  viewsOfBlockType,
} from '../../course/plan/block-types/block-catalogue.ts';
import { leftGroupOf, type PlanBlock } from '../../course/plan/lesson-plan.ts';
import { applyBlockSettings } from '../../course/plan/lessons/applied-lesson.ts';
import type { LessonsBySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import {
  type QuestionDeck,
  questionCardDeck,
  storyLessonOfPlan,
} from '../../course/story/story-questions.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import { wordChainOf } from '../../course/words/word-chains.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { ClubTier } from '../../model/tiers.ts';
import {
  type PairRecording,
  pairRecordings,
  type RecordedLookup,
} from '../curriculum/lesson-recordings.ts';
import { newSoundLabels } from '../curriculum/sound-labels.ts';
import { type JourneyNote, journeyNotes } from '../journey/journey-notes.ts';
import { soundJourneyFor } from '../journey/sound-journey.ts';

/** What a block brings from its lesson, for the adult who prepares it. */
export type LessonPreview =
  | { readonly kind: 'NO_LESSON' | 'NO_STORY' }
  | SoundsPreview
  | ({ readonly kind: 'STORY'; readonly from: LessonId } & Pick<PictureStory, 'title' | 'pages'>)
  | ({ readonly kind: 'QA' } & QuestionDeck);

/**
 * Shared by the warm-up, which covers the tracks B1 and B2, and a groups block, which covers the
 * one track at the big screen.
 */
export interface SoundsPreview {
  readonly kind: 'SOUNDS';
  readonly tracks: readonly SoundTrack[];
  readonly alert: RedAlert | null;
  readonly sounds: readonly { id: string; label: string; recorded: boolean }[];
  /**
   * Empty without an alert, and for a groups block also when its screen has no MINIMAL_PAIRS
   * widget. The same holds for model_pairs.
   */
  readonly pairs: readonly PairRecording[];
  readonly model_pairs: readonly PairRecording[];
  /**
   * Null when the lesson brings new sounds for the track, or when it has no word chain.
   */
  readonly chain: { readonly track: SoundTrack; readonly words: readonly string[] } | null;
  /** How to teach the sound pages of a groups block. */
  readonly pages: readonly JourneyNote[];
}

export interface PreviewInputs {
  readonly block: PlanBlock;
  /**
   * The plan's blocks are needed for questions: which story they ask about can depend on another
   * block.
   */
  readonly blocks: readonly PlanBlock[];
  readonly staff_mode: StaffMode;
  readonly lesson: LessonScript | null;
  /** The lesson of each track. */
  readonly set: LessonsBySlot;
  /** The pack that a lesson belongs to: a class that fell behind is still in the season before. */
  readonly seasonOf: (lesson: LessonScript) => SeasonPack;
  readonly clips: RecordedLookup;
}

/**
 * A story of 10 pages is cut to its first 4; one of 3 pages is shown whole.
 */
const PREVIEWED_PAGES = 4;

/** Null for a type of block that has no preview. */
export function lessonPreviewOf(inputs: PreviewInputs): LessonPreview | null {
  const { block, lesson } = inputs;
  const preview = PREVIEWS[block.block_type];
  // The type is checked before the lesson, so a block without a preview gives null even when there
  // is no lesson either.
  if (!preview) return null;
  return lesson ? preview(inputs, lesson) : { kind: 'NO_LESSON' };
}

/** The view that the small big screen starts at; null for a block that shows no lesson. */
export function previewView({ block_type }: PlanBlock, level: ClubTier): BlockView | null {
  // B2 in the groups starts at its own screen. Other levels take the first view of the block type
  // that is a screen or the questions, in catalogue order.
  if (block_type === 'station_split' && level === 'B2') return 'P4';
  return viewsOfBlockType(block_type).find(view => isScreenId(view) || view === 'QA') ?? null;
}

type Previewer = (inputs: PreviewInputs, lesson: LessonScript) => LessonPreview;

/**
 * Partial, because most lookups by type may find nothing; a type left out here simply has no
 * preview. A new entry must accept a lesson that is not null.
 */
const PREVIEWS: Partial<Record<PlanBlock['block_type'], Previewer>> = {
  silent_signal: soundsPreviewOf,
  station_split: soundsPreviewOf,
  storytelling: storyPreviewOf,
  tiered_qa: questionsPreviewOf,
};

function soundsPreviewOf(inputs: PreviewInputs, lesson: LessonScript): SoundsPreview {
  const { block, set, seasonOf, clips } = inputs;
  const isWarmUp = block.block_type === 'silent_signal';
  const track = isWarmUp ? 'B1' : leftGroupOf(block);
  const tracks = isWarmUp ? (['B1', 'B2'] as const) : [track];
  // A track without a lesson of its own falls back to the block's lesson.
  const lessonOf = (of: SoundTrack) => set[of] ?? lesson;
  const leading = lessonOf(track);

  // The warm-up takes its alert from the block's lesson, a groups block from the lesson of its
  // track. With L01 for the block and L05 in the slot B2, a groups block with B2 at the screen
  // shows the alert of L05.
  const alerted = isWarmUp ? lesson : leading;
  const alert = seasonOf(alerted).red_alerts[alerted.lesson_id] ?? null;
  const widgets = screenOf(leading, LEFT_GROUP_SCREENS[track])?.big_screen_ui.left.widgets ?? [];
  // The warm-up shows the pairs whenever there is an alert; a groups block needs the widget on its
  // screen as well.
  const hasPairs = alert && (isWarmUp || widgets.some(({ type }) => type === 'MINIMAL_PAIRS'));
  const chain = bringsNewSounds(track, leading.lesson_id) ? null : wordChainOf(leading, track);
  const journey = isWarmUp ? null : soundJourneyFor(leading.lesson_id, track);
  // Each track keeps just its own sounds from its lesson. Without that filter, the warm-up could
  // list a sound twice when both tracks have the same lesson.
  return {
    kind: 'SOUNDS',
    tracks,
    alert,
    sounds: tracks.flatMap(of =>
      newSoundLabels(lessonOf(of).lesson_id, PHONEMES)
        .filter(sound => sound.track === of)
        .map(({ id, label }) => ({ id, label, recorded: clips.sound(id) })),
    ),
    pairs: hasPairs ? pairRecordings(alert, clips) : [],
    model_pairs: hasPairs ? pairRecordings({ pairs: alert.model_pairs ?? [] }, clips) : [],
    chain: chain && { track, words: chain.map(({ word }) => word) },
    pages: journey ? journeyNotes(journey) : [],
  };
}

function storyPreviewOf({ block, seasonOf }: PreviewInputs, lesson: LessonScript): LessonPreview {
  const storyOf = (script: LessonScript) => screenOf(script, 'P2')?.big_screen_ui.story;
  // The story named in the block is looked for in the season of the block's lesson, not in other
  // seasons.
  const named = seasonOf(lesson).lessons.find(
    ({ lesson_id }) => lesson_id === block.content?.story,
  );
  // A name that is missing, unknown or of a lesson without a story falls back to the block's own
  // lesson. NO_STORY follows only if that one has no story either.
  const told = named && storyOf(named) ? named : lesson;
  const story = storyOf(told);
  if (!story) return { kind: 'NO_STORY' };
  const pages = story.pages.slice(0, PREVIEWED_PAGES);
  // The lesson given here is the one the story came from, which may differ from the block's.
  return { kind: 'STORY', from: told.lesson_id, title: story.title, pages };
}

function questionsPreviewOf(inputs: PreviewInputs, lesson: LessonScript): LessonPreview {
  const { block, blocks, staff_mode, seasonOf } = inputs;
  const season = seasonOf(lesson).lessons;
  const context = { lesson_id: lesson.lesson_id, season, staff_mode };
  const { qa } = applyBlockSettings(lesson, block, context, 'QA');
  // The block's settings are applied to the questions first, and the deck then joins them with the
  // story that the plan tells.
  const deck = questionCardDeck(storyLessonOfPlan(lesson, blocks, season), qa);
  return { kind: 'QA', ...deck };
}
