/*
 * Collects the picture story of each lesson together with its questions, and finds it again by
 * pack and lesson. The index is built once, when the module loads, from the written packs.
 */
import type {
  LessonScript,
  PictureStory,
  TieredQuestions,
} from '../../rules/course/lesson/lesson-script.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { seasonRegistry } from './registry.ts';

/** The picture book of a lesson with its questions. */
export interface LessonStoryEntry {
  readonly pack: ThemePackId;
  readonly lesson_id: LessonId;
  readonly story: PictureStory;
  readonly qa: TieredQuestions;
}

/** The lessons that tell a story to the whole class. */
export function lessonStories(
  packs: readonly { readonly pack: ThemePackId; readonly lessons: readonly LessonScript[] }[],
): LessonStoryEntry[] {
  return packs.flatMap(({ pack, lessons }) =>
    lessons.flatMap(({ lesson_id, screens, tiered_qa }) => {
      // Only the first story on a whole-class screen counts. Other screens add an empty list, and
      // a lesson without a story drops out.
      const [story] = screens.flatMap(screen =>
        screen.layout_mode === 'WHOLE_CLASS' ? (screen.big_screen_ui.story ?? []) : [],
      );
      return story ? { pack, lesson_id, story, qa: tiered_qa } : [];
    }),
  );
}

/** `SEASON_A:L03` */
export function packLessonKey(pack: ThemePackId, lesson: LessonId): string {
  return `${pack}:${lesson}`;
}

const STORIES: ReadonlyMap<string, LessonStoryEntry> = new Map(
  lessonStories(seasonRegistry.written.map(seasonRegistry.seasonOf)).map(entry => [
    packLessonKey(entry.pack, entry.lesson_id),
    entry,
  ]),
);

/**
 * Null means that the lesson tells no story or that its pack is not among the written ones.
 */
export function lessonStoryOf(pack: ThemePackId, lesson: LessonId): LessonStoryEntry | null {
  return STORIES.get(packLessonKey(pack, lesson)) ?? null;
}
