/*
 * Lays out what a block holds for one class: material, content cards, reminders and staff notes in
 * one column, a copy of the big screen beside it. The lessons of the row are looked up once and
 * feed the cards, the material and the screen copy. The material is the first that applies of a
 * library book, questions on such a book, and the lesson's own preview. The comment field writes
 * straight back to the plan through the planner.
 */
import { useRecordedClips } from '../../../media/audio/use-recorded-clips.ts';
import {
  ASSESSMENT_BLOCK_HINTS,
  assessmentBlockHints,
} from '../../../rules/assessment/hub/assessment-blocks.ts';
import type { LessonScript } from '../../../rules/course/lesson/lesson-script.ts';
import type { PlanBlock } from '../../../rules/course/plan/lesson-plan.ts';
import { lessonOfClass } from '../../../rules/course/plan/lessons/lessons-by-slot.ts';
import { setBlockComment } from '../../../rules/course/plan/plan-edits.ts';
import { STAFF_NOTE_MAX } from '../../../rules/course/plan/staff-notes.ts';
import type { AdultCueCard } from '../../../rules/course/run/adult-cue-cards.ts';
import { libraryStoryId, storyBlockBefore } from '../../../rules/course/story/story-sequence.ts';
import { lessonTrackOfTier } from '../../../rules/model/tiers.ts';
import { rowLessons } from '../../../rules/planning/builder/class-row.ts';
import { lessonPreviewOf, previewView } from '../../../rules/planning/builder/lesson-preview.ts';
import type { PlanDay } from '../../../rules/planning/builder/plan-day.ts';
import { type CardContent, trackCardContents } from '../../../rules/planning/track-cards.ts';
import { BigScreenPreview } from '../../audition/BigScreenPreview.tsx';
import type { BlockRowProps } from '../class-view.ts';
import { PlanTextField } from '../PlanTextField.tsx';
import { CueCards } from './BlockHowTo.tsx';
import { LessonPreview } from './LessonPreview.tsx';
import { BookQuestions, RowBookPanel } from './RowBookPanel.tsx';
import styles from './RowDetails.module.css';

interface RowLessonPanelProps extends BlockRowProps {
  /** The plan's blocks under the club's types, like `block`. */
  blocks: readonly PlanBlock[];
  /** Of whoever leads the row. */
  cues: readonly AdultCueCard[];
}

/**
 * Stands in when the leading seat has no cue cards.
 */
const WITHOUT_ADULT: Readonly<Record<string, string>> = {
  MENTOR: 'The mentors lead this part.',
  SELF: 'The children work on their own in this part.',
};

/** What the block holds for this class, beside a small copy of the big screen. */
export function RowLessonPanel(props: RowLessonPanelProps) {
  const { view, row, block, blocks, cues } = props;
  const { planner, day, cls } = view;
  // One lesson per slot: WHOLE for what the classes share, others for single classes.
  const lessons = rowLessons(day, block, row);
  // Needs the full list of blocks, since the reminders are worked out for a block within its plan.
  const hints = assessmentBlockHints(blocks, block.instance_id);
  const cards = trackCardContents(block, row, lessons, cls.level);
  // A shared row shows the shared lesson. Otherwise the class's own lesson comes first, and the
  // shared one steps in where the class has none.
  const shown = row.whole ? lessons.WHOLE : (lessonOfClass(lessons, cls.level) ?? lessons.WHOLE);
  // False for a row that is not on the big screen, which also drops the copy on the right.
  const screenView = row.on_screen && previewView(block, cls.level);
  // The copy needs both a lesson and a view. Its level is SHARED for a whole-club row and
  // otherwise the track of the class's tier, so that it matches what that class would see.
  return (
    <div class={styles.columns}>
      <div class={styles.column}>
        <Material {...props} lesson={lessons.WHOLE} />
        {cards.map((card, i) => (
          <ContentCard key={i} card={card} />
        ))}
        {hints.length > 0 && (
          <section class={styles.part}>
            <h4>Reminders</h4>
            {hints.map(hint => (
              <p key={hint}>{ASSESSMENT_BLOCK_HINTS[hint]}</p>
            ))}
          </section>
        )}
        <section class={styles.part}>
          <h4>Who does what</h4>
          {cues.length > 0 ? <CueCards cues={cues} /> : <p>{WITHOUT_ADULT[row.who]}</p>}
          <PlanTextField
            label="Comments"
            aria-label="Comments for this part"
            rows={2}
            maxLength={STAFF_NOTE_MAX}
            placeholder="Anything the other adults should know. Shown in the teacher drawer."
            data-testid="row-comment"
            value={block.comment ?? ''}
            onValue={text =>
              planner.changeBlock(block.instance_id, (plan, at) => setBlockComment(plan, at, text))
            }
          />
        </section>
      </div>
      {shown && screenView && (
        <BigScreenPreview
          pack={seasonIn(day)(shown).pack}
          lesson={shown.lesson_id}
          level={row.whole ? 'SHARED' : lessonTrackOfTier(cls.level)}
          view={screenView}
          game={block.content?.game}
        />
      )}
    </div>
  );
}

/** A library book, the questions on it, or what the lesson brings. */
function Material(props: RowLessonPanelProps & { lesson: LessonScript | null }) {
  const { view, row, block, blocks, lesson } = props;
  const { day, plan, cls, stories } = view;
  // Called before the returns below, as hooks must run in the same order on each render.
  const clips = useRecordedClips();
  const storyId = libraryStoryId(block, day.config);
  // A library book replaces the lesson's story, so this comes before any lesson preview. It also
  // precedes the on_screen test, so the book shows for a row away from the screen too.
  if (storyId) return <RowBookPanel storyId={storyId} stories={stories} />;

  // Questions follow the story block before them. If that block reads a library book, the
  // questions must come from the same book; for other block types this is false and the lookup
  // below is skipped.
  const before =
    block.block_type === 'tiered_qa' && storyBlockBefore(blocks, block.instance_id, day.config);
  const askedId = before && libraryStoryId(before, day.config);
  if (askedId) return <BookQuestions block={block} storyId={askedId} stories={stories} />;

  if (!row.on_screen) return null;
  // A row with its own lesson set is previewed against that set, other rows against the day's
  // lessons.
  const preview = lessonPreviewOf({
    block,
    blocks,
    staff_mode: plan.staff_mode,
    lesson,
    set: row.lesson_set ? rowLessons(day, block, row) : day.lessons,
    seasonOf: seasonIn(day),
    clips,
  });
  // The pack is that of the lesson's own season, which may differ from the day's.
  const ref = lesson && { pack: seasonIn(day)(lesson).pack, lesson: lesson.lesson_id };
  // A null level makes the heading name the story instead of a class's lesson code.
  return (
    preview && (
      <LessonPreview
        preview={preview}
        of={ref}
        level={row.whole ? null : cls.level}
        isOfSession={day.session !== null}
      />
    )
  );
}

/**
 * The separator carries meaning: a chain reads "cat → cap", as each word leads to the next, while
 * a loose list reads "cat · cap".
 */
function ContentCard({ card }: { card: CardContent }) {
  return (
    <section class={styles.part}>
      <h4>{card.title}</h4>
      {card.kind === 'WORDS' ? (
        <p class={styles.words}>{card.words.join(card.chain ? ' → ' : ' · ')}</p>
      ) : (
        <ol class={styles.lines}>
          {card.lines.map((line, i) => (
            <li key={i}>{line}</li>
          ))}
        </ol>
      )}
    </section>
  );
}

/**
 * Falls back to the day's season when none is found for the lesson. Being a const, it can be used
 * above its place only because the components call it at render, after the module has loaded.
 */
const seasonIn = (day: PlanDay) => (lesson: LessonScript) =>
  day.seasonOfLesson(lesson) ?? day.season;
