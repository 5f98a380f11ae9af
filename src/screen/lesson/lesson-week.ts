/*
 * Gathers what the lesson screen needs for one team and one week from the week's records, an
 * optional story and the fixed catalogues. The columns are made first, because the page count and
 * the tier texts in the content are worked out from them. Both are returned from one call and so
 * always belong to the same records and story.
 */
import { LESSON_RECORDS } from '../../content/lessons/lesson-records.ts';
import { LETTER_STROKES } from '../../content/media/letter-strokes.ts';
import { GAME_BOARDS } from '../../rules/course/games/boards/game-boards.ts';
import { PICTURE_SHAPE_IDS } from '../../rules/course/games/boards/picture-shapes.ts';
import { PHONICS_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { TRAP_CATALOGUE } from '../../rules/course/words/lists/trap-catalogue.ts';
import { phonemeOf } from '../../rules/course/words/phonemes.ts';
import {
  advancedPageCount,
  type LevelTexts,
  levelTexts,
  tierTexts,
} from '../../rules/lessons/levels/level-texts.ts';
import type { LessonTeam } from '../../rules/lessons/messages/lesson-terms.ts';
import type { LessonRecord } from '../../rules/lessons/records/lesson-record.ts';
import { warmupPackFor } from '../../rules/lessons/records/warmup-pack.ts';
import type { LessonContent } from '../../rules/lessons/state/lesson-content.ts';
import { IGBO_PROMPT_PLACEHOLDER, type StoryPack } from '../../rules/stories/pack/story-pack.ts';

/** The week's lesson of each team; null outside its course. */
export type WeekRecords = Readonly<Record<LessonTeam, LessonRecord | null>>;

export interface LessonWeek {
  readonly content: LessonContent;
  readonly columns: LevelTexts;
}

/** All that the screen can show a team in one week. */
export function lessonWeek(
  records: WeekRecords,
  team: LessonTeam,
  story: StoryPack | null,
): LessonWeek {
  // Null when the team is outside its course; the rest is built all the same. The columns don't
  // depend on `team`: they take the UGO and ODUM records in each case.
  const pack = records[team];
  const columns = levelTexts({
    catalog: PHONICS_LEXICON,
    ugo: records.UGO,
    odum: records.ODUM,
    // An unknown id gives undefined here and does not throw.
    graphemeOf: id => phonemeOf(id)?.grapheme,
    story: story && { title: story.title, question: firstQuestion(story) },
  });
  // Without a story the `story` field stays null through `&&`. With one, `page_texts` has an entry
  // for each page, in page order, so its length equals `pages`.
  const content: LessonContent = {
    pack,
    warmup_pack: warmupPackFor(pack, LESSON_RECORDS),
    catalog: PHONICS_LEXICON,
    story: story && {
      story_id: story.story_id,
      pages: story.pages.length,
      questions: story.review_stage.questions.length,
      page_texts: story.pages.map(page => page.text_en),
    },
    traps: { catalog: TRAP_CATALOGUE, contrast_packs: PHONICS_LEXICON.contrast_packs },
    writing: { phonemes: PHONICS_LEXICON.phonemes, letters: LETTER_STROKES },
    t4_pages: advancedPageCount(columns),
    tier_texts: tierTexts(columns),
    pictured_words: PICTURE_SHAPE_IDS,
    boards: GAME_BOARDS,
  };
  return { content, columns };
}

/**
 * Null for a story without questions. Later questions are left out, as a column has room for one
 * `question`.
 */
function firstQuestion({ review_stage }: StoryPack) {
  const [question] = review_stage.questions;
  if (!question) return null;
  // The placeholder stands where no Igbo prompt has been written. It becomes null, so that it is
  // not handed on as if it were a text for the class.
  const igbo = question.igbo_support_prompt;
  return { en: question.en_prompt, igbo: igbo === IGBO_PROMPT_PLACEHOLDER ? null : igbo };
}
