/*
 * Lists by name whatever the check can draw. Every view of a written lesson appears twice, on the
 * club screen and as a preview, and after them come slots that no lesson has. A preview slot needs
 * only the pack and the lesson. A club slot takes the longer way through an invented session, its
 * run, the club's day and the view of that day, with the same children and classes each time.
 */
import { seasonRegistry } from '../../src/content/seasons/registry.ts';
import { SAMPLE_BUDDY_SEATS } from '../../src/rules/course/buddies/buddy-board.ts';
import { TAKE_HOME_REMINDER } from '../../src/rules/course/lesson/lesson-builders.ts';
import { type LessonScript, screenOf } from '../../src/rules/course/lesson/lesson-script.ts';
import type { WrittenPack } from '../../src/rules/course/lesson/season-pack.ts';
import type { BlockView } from '../../src/rules/course/plan/block-types/block-catalogue.ts';
import { LESSON_IDS, lessonNumber } from '../../src/rules/model/lesson-ids.ts';
import { BANDS } from '../../src/rules/model/levels.ts';
import { GROUP_CODE_OF_TRACK } from '../../src/rules/model/tracks.ts';
import { clubDayOf, clubViewOf } from '../../src/rules/screen/club/club-day.ts';
import { clubRunOf } from '../../src/rules/screen/club/club-run.ts';
import { clubSlotOf } from '../../src/rules/screen/club/club-slot.ts';
import { PREVIEW_VIEWS, previewSlotOf } from '../../src/rules/screen/club/preview-views.ts';
import type { StageSlot } from '../../src/rules/screen/club/stage-slot.ts';
import { aChild, aClass, aClub } from '../../src/testing/club/club.ts';
import { sessionOfWeek } from '../../src/testing/club/club-weeks.ts';

/** A large club with long class names, two classes at the first track, and a mentor. */
const TEAMS = (
  [
    ['B1', 'Sunbirds'],
    ['B1', 'Little Tortoises'],
    ['B2', 'Kingfishers'],
    ['INT', 'Golden Lions'],
    ['ADV', 'Eagles'],
  ] as const
).map(([level, name]) => aClass({ team_id: name, level, name }));

const NAMES = ['Adaeze', 'Chukwuemeka', 'Ngozi', 'Ọbịnna', 'Ifeanyi', 'Nkechi', 'Somtochukwu'];

/**
 * Names return after seven children, so child-0 and child-7 are both Adaeze Okafor and differ in
 * id and learner code. The groups go round the bands in the same way, and the fifth child is the
 * mentor.
 */
const CHILDREN = Array.from({ length: 40 }, (_, index) =>
  aChild({
    student_id: `child-${index}`,
    learner_code: `L${index}`,
    display_name: `${NAMES[index % NAMES.length]} Okafor`,
    current_group: GROUP_CODE_OF_TRACK[BANDS[index % BANDS.length]!],
    ...(index === 4 && { mentor_since: '2026-01-01' }),
  }),
);

export interface ViewToDraw {
  /**
   * Sets the dots on the stage as well: a preview is drawn with eight, other views with none.
   */
  readonly isPreview: boolean;
  /**
   * A function, so that a lesson's slot is built when its view is walked and not for the whole
   * list at once.
   */
  slot(): StageSlot;
}

const LONG_LINE =
  'Wash your hands, line up at the door and walk quietly to the mango tree with your buddy.';

/** What no written lesson has: the club's own blocks, and settings that are off. */
function otherSlots(lesson: LessonScript): Record<string, StageSlot> {
  // Runs while the module loads, so the lesson handed in must have a P2 screen; its story also
  // serves the cards below.
  const story = screenOf(lesson, 'P2')!.big_screen_ui.story!;
  return {
    break: { kind: 'BREAK' },
    card: {
      kind: 'CARD',
      card: { title: 'Drumming time', lines: ['Find a drum.', 'Copy the beat!'] },
      quiet: false,
    },
    'long-card': {
      kind: 'CARD',
      card: { title: 'Before we go outside together', lines: Array(6).fill(LONG_LINE) },
      quiet: true,
    },
    words: { kind: 'WORDS', words: ['sun', 'responsibilities'] },
    cards: { kind: 'CARDS', ui: { flashcards: ['ai', 'said'], story } },
    'take-home': { kind: 'FOLD', guide: false, reminder: TAKE_HOME_REMINDER, bookCircle: true },
    buddies: { kind: 'BUDDY', seats: Array(23).fill(SAMPLE_BUDDY_SEATS[0]), withA3: true },
  };
}

/**
 * Used both as the club's starting week and as the base of the session's week. The two must agree,
 * or the calendar lands on another lesson.
 */
const FIRST_LESSON_WEEK = 2;

/** The lesson as a running session of the club shows it, in the week in which its turn comes. */
function clubSlot(pack: WrittenPack, lesson: LessonScript, view: BlockView): StageSlot {
  const config = { ...aClub().config, club_season_start_week: FIRST_LESSON_WEEK };
  // Counts the lessons of earlier packs and those before this one in its own. If a pack had 12
  // lessons, the third lesson of the second pack would have 12 + 3 - 1 = 14 before it, and its
  // session would fall in week 16.
  const lessonsBefore =
    seasonRegistry.written.indexOf(pack.pack) * LESSON_IDS.length +
    lessonNumber(lesson.lesson_id) -
    1;
  // Every child gets the same mark in the session, and the first six wait for an assessment, so
  // the screen has names to show for both.
  const session = sessionOfWeek(
    FIRST_LESSON_WEEK + lessonsBefore,
    Object.fromEntries(CHILDREN.map(child => [child.student_id, 'P'])),
    { scheduled_assessment_queue: CHILDREN.slice(0, 6).map(child => child.student_id) },
  );
  const records = {
    sessions: [session],
    students: CHILDREN,
    observations: [],
    plans: [],
    teams: TEAMS,
    homeCap: 20,
  };
  // Today is the session's own date, so the result doesn't change with the day on which the check
  // runs.
  const today = session.session_date;
  const run = clubRunOf(session, config, null, session.created_at);
  const day = clubDayOf(
    { seasons: seasonRegistry, config, records, session, today, run, chosenClass: null },
    lesson,
  );
  const shown = clubViewOf(day, { view, segment: null });
  // Compares the very object, not its id. If the week worked out above led to another lesson, its
  // text would otherwise be checked under this one's name.
  if (shown.atScreen.lesson !== lesson) throw new Error(`${view} shows another lesson`);
  return clubSlotOf(day, shown, null);
}

/**
 * The names are what the script's arguments are matched against by part, so "club SEASON_A L03"
 * picks all club views of that lesson. They must differ, as a later entry with the same name would
 * replace the earlier one.
 */
export const VIEWS: ReadonlyMap<string, ViewToDraw> = new Map<string, ViewToDraw>([
  ...seasonRegistry.written.map(seasonRegistry.seasonOf).flatMap(pack =>
    pack.lessons.flatMap(lesson =>
      PREVIEW_VIEWS.flatMap(({ view }): [string, ViewToDraw][] => {
        // Pack, lesson and view together keep the name unique; the word in front separates the
        // club screen from the preview.
        const name = `${pack.pack} ${lesson.lesson_id} ${view}`;
        return [
          [`club ${name}`, { isPreview: false, slot: () => clubSlot(pack, lesson, view) }],
          [`preview ${name}`, { isPreview: true, slot: () => previewSlotOf(pack, lesson, view) }],
        ];
      }),
    ),
  ),
  ...Object.entries(otherSlots(seasonRegistry.lessonsOf('SEASON_A')[0]!)).map(
    ([name, slot]): [string, ViewToDraw] => [
      `other ${name}`,
      { isPreview: false, slot: () => slot },
    ],
  ),
]);
