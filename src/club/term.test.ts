/*
 * Walks one club through a term, asks each place that names a lesson, story, game or set of sounds
 * for its answer, and demands that the answers agree. sessionOn makes a bare session, planned adds
 * the schedule the builder would store, and started adds the run and the taught lessons. namedAt
 * feeds one such session to the planner, screen, prompts, script cards, home rows and dashboard
 * and returns what they say, grouped by kind. Order matters: what a session teaches depends on the
 * sessions handed over as held before it, so the tests build up that list in turn.
 */
import { expect, test } from 'vitest';
import { dateOfDay, dayNumberOf } from '../base/dates.ts';
import { lessonStoryOf } from '../content/seasons/lesson-stories.ts';
import { seasonRegistry } from '../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../content/seasons/sample-lesson.ts';
import { practiceRows as familyRows } from '../home/hub/class-rows.ts';
import { buddyBooks } from '../rules/club/buddies/buddy-books.ts';
import { returneeRows } from '../rules/club/buddies/returnee-rows.ts';
import { planClasses } from '../rules/club/classes/band-rows.ts';
import { lessonOfChild } from '../rules/club/classes/child-lesson.ts';
import { classSlotFor, slotLessonCode } from '../rules/club/classes/class-lessons.ts';
import { readyMadePlan } from '../rules/club/run/ready-made-plan.ts';
import { sessionTimeline } from '../rules/club/run/session-timeline.ts';
import { withTaughtLessons } from '../rules/club/run/taught-lessons.ts';
import { isPhonemeId, phonemeCardLabel } from '../rules/course/board/sound-cards.ts';
import { type GameScreen, screenOf } from '../rules/course/lesson/lesson-script.ts';
import { classTimelines } from '../rules/course/plan/classes/class-timelines.ts';
import type { LessonPlan } from '../rules/course/plan/lesson-plan.ts';
import { addBlock, setBlockContent, switchPreset } from '../rules/course/plan/plan-edits.ts';
import { planFromPreset } from '../rules/course/plan/plan-from-preset.ts';
import { setBlockLesson } from '../rules/course/plan/plan-lesson-edits.ts';
import {
  CLUB_TEMPLATE_PRESETS,
  templateForSession,
} from '../rules/course/plan/session-templates.ts';
import { startPlanRunAtSegment } from '../rules/course/run/plan-run.ts';
import { firstSentence } from '../rules/course/run/script-adults.ts';
import { PHONEMES } from '../rules/course/words/phonemes.ts';
import { dashboardModel } from '../rules/dashboard/dashboard-model.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import { lessonCode } from '../rules/model/lesson-codes.ts';
import { withPickedBook } from '../rules/planning/builder/book-choice.ts';
import { rowSubLine } from '../rules/planning/builder/class-row.ts';
import { classSummaries } from '../rules/planning/builder/class-summaries.ts';
import { gameChoice } from '../rules/planning/builder/game-choice.ts';
import { planDay } from '../rules/planning/builder/plan-day.ts';
import { openedPlan, settledPlan } from '../rules/planning/builder/settled-plan.ts';
import { scriptCards } from '../rules/print/script-cards.ts';
import { scriptDayOf, sessionScriptOf } from '../rules/print/script-day.ts';
import { clubDayOf, clubViewOf } from '../rules/screen/club/club-day.ts';
import { clubPromptOf, menuHeadingOf } from '../rules/screen/club/club-notes.ts';
import { clubRunOf } from '../rules/screen/club/club-run.ts';
import { clubSlotOf } from '../rules/screen/club/club-slot.ts';
import { setStoryReview } from '../rules/stories/story-reviews.ts';
import { aChild, aClass, aClub, aSession, marks } from '../testing/club/club.ts';
import { aStoryPack } from '../testing/stories/stories.ts';
import { promptedView, promptsDayOf, promptsOfView } from './run/prompts/prompts-of-view.ts';

/*
 * A term of one club, step by step: each session is planned, or started without a plan, and before
 * it is stored every window, sheet and phone is asked what it teaches.
 */

const PACK = aStoryPack({ title: 'The Drum' });
const BOOK = { pack: PACK, origin: 'IMPORTED', images: {} } as const;
const club = aClub();
/**
 * The review of The Drum is already approved here, because libraryBook later puts this story into
 * a plan.
 */
const config = {
  ...club.config,
  story_reviews: setStoryReview({}, PACK, 'APPROVED', 'T1', '2026-01-10T10:00:00.000Z', 'Read.'),
};
const cohort = { ...club, config };
/**
 * The order carries meaning: lessonsOf takes team 0 or 1 and uses the same number for teams,
 * students and families. So sun stays before moon, and ada and obi, one child of each class, stay
 * the first two students.
 */
const teams = [aClass({ team_id: 'sun' }), aClass({ team_id: 'moon', name: 'Moon', level: 'B2' })];
const classes = planClasses(teams);
const students = [
  aChild({ student_id: 'ada', learner_code: 'ZLM-1', team_id: 'sun', current_group: 'UGO_A1' }),
  aChild({ student_id: 'obi', learner_code: 'ZLM-2', team_id: 'moon', current_group: 'UGO_A2' }),
  // Back after a week away, whenever the reading buddies are asked.
  aChild({ student_id: 'uju', learner_code: 'ZLM-3', team_id: 'sun', current_group: 'UGO_A1' }),
  aChild({ student_id: 'eze', learner_code: 'ZLM-4', team_id: 'moon', current_group: 'UGO_A2' }),
];
/**
 * sessionOn marks uju and eze absent, so they miss each stored session. namedAt puts these marks
 * on the current session only when it asks for returnees, which makes the two come back every
 * time, one for each class.
 */
const PRESENT = marks({ ada: 'P', obi: 'P', uju: 'P', eze: 'P' });

/**
 * An edit gets the day as well because picking a library book needs it; the other edits leave it
 * aside.
 */
type Edit = (plan: LessonPlan, day: ReturnType<typeof dayOf>) => LessonPlan;

function sessionOn(week_number: number, day_kind: 'SAT' | 'FRI'): ClassSession {
  // Week 1 has the Saturday 2026-01-10 and each week adds seven days, so week 3 falls on
  // 2026-01-24. A Friday session is the day before the Saturday of its week: week 7 has 2026-02-20
  // and 2026-02-21, which is why Friday stands first in TERM.
  const saturday = dayNumberOf('2026-01-10') + 7 * (week_number - 1);
  return aSession({
    class_session_id: `${day_kind}-${week_number}`,
    week_number,
    day_kind,
    session_date: dateOfDay(day_kind === 'FRI' ? saturday - 1 : saturday),
    attendance_records: marks({ ada: 'P', obi: 'P', uju: 'A', eze: 'A' }),
  });
}

/**
 * The list of sessions has to hold the session itself, so the callers append it to the ones
 * before. Today is the session's own date unless a test looks ahead.
 */
function dayOf(
  session: ClassSession,
  sessions: readonly ClassSession[],
  today = session.session_date,
) {
  return planDay({
    seasons: seasonRegistry,
    storyOf: lessonStoryOf,
    club: cohort,
    session,
    sessions,
    teams,
    today,
  });
}

/** The session as the schedule builder stores it after an edit. */
function planned(session: ClassSession, before: readonly ClassSession[], edit: Edit): ClassSession {
  const day = dayOf(session, [...before, session]);
  // The edit changes the plan as the builder opens it, not a bare preset, so whatever openedPlan
  // draws from the day and the earlier sessions is already in it.
  const settled = settledPlan(edit(openedPlan(day, before).plan, day), day);
  // Throwing stops the test at a plan that does not settle; going on would ask about a session
  // without the schedule that the case needs.
  if (!settled.ok) throw new Error(settled.problems.join(' '));
  return { ...session, club_plan: settled.schedule };
}

/** The session as it is stored when the big screen starts it. */
function started(session: ClassSession, before: readonly ClassSession[]): ClassSession {
  // A session without a stored plan runs on the preset of its template. The rows of TERM with null
  // as their edit take this path.
  const plan =
    session.club_plan ?? planFromPreset(CLUB_TEMPLATE_PRESETS[templateForSession(session)], null);
  const at = `${session.session_date}T10:00:00.000Z`;
  const running = { ...session, timeline_run: startPlanRunAtSegment(plan, null, at, null) };
  // The list holds the session as it was before the start, while the running one is handed over by
  // itself.
  const sessions = [...before, session];
  const facts = { config, sessions, classes, today: session.session_date, now: new Date(at) };
  return withTaughtLessons(running, facts);
}

/**
 * Gives back its argument unchanged. It is there for the type: each group becomes a record from
 * place to name, or to nothing, so groups with different places can go through the same checks.
 */
const codes = (taken: Record<string, string | null | undefined>) => taken;

/** What each place names, under the name of the place. */
function namedAt(
  session: ClassSession,
  before: readonly ClassSession[],
  today = session.session_date,
) {
  const sessions = [...before, session];
  const day = dayOf(session, sessions, today);
  const { plan } = openedPlan(day, before);
  const timelines = classTimelines(plan, day.lessons, day.options);
  const rowOf = (cls: string, id: string) => timelines.get(cls)!.find(row => row.key === id)!;
  const classBar = classSummaries(day, plan, timelines, students);
  const blockOf = (id: string) => plan.blocks.find(block => block.instance_id === id)!;

  const preset = planFromPreset(CLUB_TEMPLATE_PRESETS[templateForSession(session)], null);
  // The clock stands at 10:30, half an hour after the time at which started begins a run, so a
  // started session is asked in the middle. Without a stored plan the preset is the same one that
  // started uses.
  const run = clubRunOf(session, config, session.club_plan ?? preset, `${today}T10:30:00.000Z`);
  const records = { sessions, students, teams, plans: [], observations: [], homeCap: undefined };
  const screen = clubDayOf(
    { seasons: seasonRegistry, config, records, session, today, run, chosenClass: null },
    SAMPLE_LESSON,
  );
  // Goes to the first stop with this view and asks the slot and the phone at that one place, so
  // their answers belong together. The view must have a stop in the run.
  const shown = (view: string) => {
    const at = clubViewOf(screen, run.stops.find(stop => stop.view === view)!);
    return { at, slot: clubSlotOf(screen, at, BOOK), phone: clubPromptOf(screen, at, BOOK) };
  };
  // Checks on the way that the menu heading is the theme of the lesson at this stop. Only a SPLIT
  // slot gives a code; any other kind gives null, which then differs from the expected code.
  const atScreen = (view: string) => {
    const { at, slot } = shown(view);
    const { season, lesson } = at.atScreen;
    expect(menuHeadingOf(screen, at, slot)).toBe(lesson.theme.en);
    return slot.kind === 'SPLIT' ? lessonCode(season.pack, slot.left.track, slot.lesson) : null;
  };

  const promptsDay = promptsDayOf(
    {
      config,
      session,
      records: { ...records, session, teachers: [], device_id: 'laptop' },
      timeline: sessionTimeline(session, config, readyMadePlan({ config, sessions }, session))!,
    },
    seasonRegistry,
    SAMPLE_LESSON,
    today,
  );
  // The asked view is first turned into the one that the prompts show, and the words are read from
  // that.
  const prompts = (view: 'P1' | 'P2' | 'P3' | 'P4' | 'P6' | 'QA') => {
    const prompted = promptedView(promptsDay, { view, part: null }).shown;
    return promptsOfView(promptsDay, prompted, { part: null, seat: 'T1', scope: 'ALL' }, BOOK);
  };

  const facts = { config, sessions };
  const buddies = buddyBooks(facts, teams, session, today, seasonRegistry, SAMPLE_LESSON);
  const scriptDay = scriptDayOf(
    cohort,
    { classSessions: sessions, teams, students },
    { session: session.class_session_id, week: null },
    today,
    seasonRegistry,
    SAMPLE_LESSON,
  );
  // A1's card stands for track B1 and A2's for B2. Just one adult is asked for at a time, so the
  // first card is the wanted one.
  const scriptCardOf = (track: 'B1' | 'B2') => {
    const lesson = scriptDay.lesson!;
    const { cards } = scriptCards({
      season: seasonRegistry.seasonOf(lesson.pack),
      lesson_id: lesson.lesson,
      adults: [track === 'B1' ? 'A1' : 'A2'],
      template: 'CLUB_120',
      plan: scriptDay.plan,
      session: sessionScriptOf(scriptDay, lesson, BOOK),
      config,
      sample: SAMPLE_LESSON,
    });
    return cards[0]!;
  };
  const onCard = (view: string, track: 'B1' | 'B2' = 'B1') =>
    scriptCardOf(track).rows.find(({ screen_id }) => screen_id === view)!;
  // flatMap drops the rows that give an empty list; what is left are the P3 and P4 rows in the
  // order of the card.
  const roundsOnCard = (track: 'B1' | 'B2') =>
    scriptCardOf(track).rows.flatMap(({ screen_id }) => (/P[34]/.test(screen_id) ? screen_id : []));
  const families = familyRows(
    cohort,
    { sessions, students, teams, cap: 15 },
    { week: session.week_number, today, base: 'https://club.example/' },
  );
  const dashboard = dashboardModel({
    data: {
      ...{ sessions, students, teams, teachers: [], assessments: [], diagnostics: [], plans: [] },
      ...{
        vrnhForms: [],
        bookLoans: [],
        staffMode: '3_ADULTS',
        deviceLastForm: null,
        unexported: { count: 0, oldest: null },
      },
      ...{ backup: null, cloud: null, staffMode: '3_ADULTS' as const },
    },
    cohort,
    today,
    extras: null,
    can: () => true,
    phonePacks: 0,
  });
  // The view decides the rest: P3 goes with track B1 and the block station_split-1, P4 with B2 and
  // station_split-2. Each place is brought down to one lesson code. The class bar joins its codes,
  // so two lessons for one class would give a text like "SA-F1-L02 · SA-F1-L03", which equals no
  // single code. The reading buddies are asked twice, by their code and by the title of the little
  // book, traced back to its lesson.
  const lessonsOf = (team: number, view: 'P3' | 'P4') => {
    const { team_id, level } = teams[team]!;
    const track = view === 'P3' ? 'B1' : 'B2';
    const code = (ref: Parameters<typeof lessonCodeOf>[0]) => lessonCodeOf(ref, level);
    const row = dashboard.classes.rows.find(({ id }) => id === team_id)!;
    return codes({
      planner: code(rowOf(team_id, view === 'P3' ? 'station_split-1' : 'station_split-2').lesson),
      'class bar': classBar
        .find(({ cls }) => cls.key === team_id)!
        .lessons.map(code)
        .join(' · '),
      'big screen': atScreen(view),
      prompts: prompts(view).lessonCode,
      'script card': scriptCardOf(track).code,
      'reading buddies': buddies[track].code,
      'reading buddies, book': lessonOfLittleBook(track, buddies[track].title),
      'class page': slotLessonCode(
        config,
        classSlotFor(facts, teams[team]!, session),
        session.week_number,
        level,
      ),
      'phone notes': code(lessonOfChild(facts, students[team]!, { students, teams }, session)),
      families: families[team]!.practice?.code,
      dashboard: code(row.slot && { pack: row.pack!, lesson: row.slot.lesson }),
    });
  };

  const story = shown('P2').slot;
  const questions = shown('QA').slot;
  // Takes the text in the first pair of curly quotes. A line without a quoted title gives
  // undefined, which fails the later check for one shared string.
  const subLine = (cls: string, id: string) =>
    /“(.+?)”/.exec(rowSubLine(day, plan, rowOf(cls, id), () => PACK))?.[1];
  const warmUp = shown('P1').slot;
  const { signal } = prompts('P1').card!;
  const game = shown('P6').slot;
  const played = game.kind === 'GAME' ? game.ui.game_id : null;
  // In olderSounds and answers a place may have nothing to say, so "none" takes the place of the
  // gap and silence everywhere still counts as agreement. In the groups for sounds, game and words
  // a gap stays null or undefined and makes the test fail.
  return {
    F1: lessonsOf(0, 'P3'),
    F2: lessonsOf(1, 'P4'),
    book: codes({
      planner: subLine('sun', 'storytelling-1'),
      'planner, other class': subLine('moon', 'storytelling-1'),
      'planner, questions': subLine('sun', 'tiered_qa-1'),
      'big screen': story.kind === 'STORY' ? story.story.title : story.kind,
      'big screen, questions': questions.kind === 'QUESTIONS' ? questions.board.story_title : null,
      prompts: bookOfWords(prompts('P2').card!.actions[0]!.text),
      'prompts, questions': prompts('QA').card!.qa!.story_title,
      'script card': onCard('P2').bring[0]?.replace('Picture book on the screen: ', ''),
    }),
    sounds: codes({
      'big screen': warmUp.kind === 'WARM_UP' ? warmUp.ui.flashcards.map(labelOf).join(', ') : null,
      prompts: signal!.cards.join(', '),
      'script card': onCard('P1').bring[0]?.replace(/^.+: /, ''),
    }),
    olderSounds: codes({
      prompts: signal!.note ?? 'none',
      'script card, A1': onCard('P1').signal[0] ?? 'none',
      'script card, A2': onCard('P1', 'B2').signal[0] ?? 'none',
    }),
    questions: codes({
      'big screen': questions.kind === 'QUESTIONS' ? questions.board.cards[0]!.question : null,
      prompts: prompts('QA').card!.qa!.lines[0]!.question,
    }),
    answers: codes({
      prompts: prompts('QA').card!.qa!.lines[0]!.answer ?? 'none',
      'script card': onCard('QA').bring[0]?.replace('F1 answer: ', '') ?? 'none',
    }),
    game: codes({
      planner: gameChoice(day, blockOf('learning_game-1'), rowOf('sun', 'learning_game-1')).played,
      'big screen': played,
      prompts: gameOfWords(prompts('P6').card!.actions[0]!.text),
      phone: gameOfWords(shown('P6').phone.lines[0]!.text),
      'script card': gameOfWords(onCard('P6').doing),
    }),
    alert: codes({
      prompts: prompts('P1').card!.alert.accent!.watch,
      'script card': scriptCardOf('B1').accent!.watch,
    }),
    words: codes({
      planner: rowOf('sun', 'learning_game-1').what,
      'big screen': game.kind === 'GAME' ? game.ui.tiers.B1.join(', ') : null,
      'script card': /F1 (.+?) · F2/.exec(onCard('P6').bring[0]!)?.[1],
    }),
    returnees: returneeRows(
      {
        current: { ...session, attendance_records: PRESENT },
        ...{ students, sessions, teams, config },
      },
      seasonRegistry,
    ).map(({ text }) => /from (\S+):/.exec(text?.sounds ?? '')?.[1]),
    rounds: { A1: roundsOnCard('B1'), A2: roundsOnCard('B2') },
    plan: dashboard.todos.find(({ id }) => id === 'PLAN')?.detail,
  };
}

/**
 * The screen's cards may be phoneme ids, while the other places give labels, so ids are turned
 * into labels before the comparison.
 */
const labelOf = (card: string) => (isPhonemeId(card) ? phonemeCardLabel(card, PHONEMES) : card);

function lessonCodeOf(
  ref: { pack: 'SEASON_A' | 'SEASON_B' | 'SEASON_C'; lesson: `L${string}` } | null | undefined,
  level: 'B1' | 'B2' | 'INT' | 'ADV',
) {
  // A place without a lesson gives null instead of throwing, so the comparison can show which
  // place it was. The cast is for the compiler only: the lesson has a wider text type here than
  // lessonCode takes.
  return ref ? lessonCode(ref.pack, level, ref.lesson as never) : null;
}

/** The book that the adults are told how to read. */
function bookOfWords(text: string): string | undefined {
  // Words that belong to a written lesson are looked up among its P2 screens, and the title comes
  // from there. Only when that gives no title is it read from the words themselves: Read “The
  // Drum” gives The Drum.
  const ofLesson = screensOf('P2').find(screen => says(screen, text))?.big_screen_ui.story?.title;
  return ofLesson ?? /^(?:Book:|Read) “(.+?)”/.exec(text)?.[1];
}

/** The game that the adults are told how to play. */
function gameOfWords(text: string): string | undefined {
  // The first P6 screen with these words wins, so two games are told apart only where their words
  // differ. Words that no written lesson has give undefined.
  return screensOf('P6').find(screen => says(screen, text))?.big_screen_ui.game_id;
}

/**
 * A lesson without this view adds nothing, since flatMap flattens the empty list. The type
 * parameter keeps the shape of the view, so P2 results have a story and P6 results a game_id.
 */
function screensOf<View extends 'P2' | 'P6'>(view: View) {
  return seasonRegistry.written
    .flatMap(pack => seasonRegistry.lessonsOf(pack))
    .flatMap(lesson => screenOf(lesson, view) ?? []);
}

type Told = Pick<GameScreen, 'teacher_actions' | 'teacher_cues'>;

/**
 * A place may give A1's instruction in full, its first sentence or the cue; all three count as the
 * same words.
 */
const says = ({ teacher_actions: { A1 }, teacher_cues }: Told, text: string) =>
  [A1, firstSentence(A1), teacher_cues?.A1].includes(text);

function lessonOfLittleBook(track: 'B1' | 'B2', title: string): string | undefined {
  const lessons = seasonRegistry.written.flatMap(pack =>
    seasonRegistry.lessonsOf(pack).map(lesson => ({ pack, lesson })),
  );
  // Titles are compared within one track, so a title given to the wrong track finds no lesson
  // unless both tracks share it.
  const found = lessons.find(
    ({ lesson }) => screenOf(lesson, 'P5')?.big_screen_ui.reading[track] === title,
  );
  return found && lessonCode(found.pack, track, found.lesson.lesson_id);
}

const asItIs: Edit = plan => plan;
/**
 * The book is picked for moon. namedAt reads the story row of sun as well as of moon, so week 10
 * also checks that one pick reaches both classes.
 */
const libraryBook: Edit = (plan, day) =>
  withPickedBook(
    plan,
    { instance_id: 'storytelling-1', mode: 'LESSON', picked: null },
    { src: 'LIBRARY', story_id: PACK.story_id },
    'moon',
    day,
  );
/**
 * setBlockContent takes a position, so the block is found by its type and the edit does not depend
 * on where the preset puts it.
 */
const bingo: Edit = plan =>
  setBlockContent(
    plan,
    plan.blocks.findIndex(({ block_type }) => block_type === 'learning_game'),
    { game: 'BINGO_3X3' },
  );
/**
 * Only moon is set back, to the lesson it had the time before. From week 8 on F2 therefore runs
 * one lesson behind F1: in week 15 sun begins SB-F1-L01 while moon is still at SA-F2-L12.
 */
const moonRepeats =
  (lesson: 'L06'): Edit =>
  plan =>
    setBlockLesson(plan, 'station_split-1@moon', { pack: 'SEASON_A', lesson });

/** Each session with what it must teach; a week that is missing here had no club. */
const TERM: readonly [
  week: number,
  day: 'SAT' | 'FRI',
  how: Edit | null,
  F1: string,
  F2: string,
][] = [
  [3, 'SAT', asItIs, 'SA-F1-L02', 'SA-F2-L02'],
  [4, 'SAT', null, 'SA-F1-L03', 'SA-F2-L03'],
  [6, 'SAT', null, 'SA-F1-L04', 'SA-F2-L04'],
  [7, 'FRI', null, 'SA-F1-L05', 'SA-F2-L05'],
  [7, 'SAT', asItIs, 'SA-F1-L06', 'SA-F2-L06'],
  [8, 'SAT', moonRepeats('L06'), 'SA-F1-L07', 'SA-F2-L06'],
  [9, 'SAT', null, 'SA-F1-L08', 'SA-F2-L07'],
  [10, 'SAT', libraryBook, 'SA-F1-L09', 'SA-F2-L08'],
  [11, 'SAT', bingo, 'SA-F1-L10', 'SA-F2-L09'],
  [13, 'SAT', null, 'SA-F1-L11', 'SA-F2-L10'],
  [14, 'SAT', asItIs, 'SA-F1-L12', 'SA-F2-L11'],
  [15, 'SAT', null, 'SB-F1-L01', 'SA-F2-L12'],
  [16, 'SAT', asItIs, 'SB-F1-L02', 'SB-F2-L01'],
  [20, 'SAT', null, 'SB-F1-L03', 'SB-F2-L02'],
  [21, 'FRI', null, 'SB-F1-L04', 'SB-F2-L03'],
  [21, 'SAT', null, 'SB-F1-L05', 'SB-F2-L04'],
  [23, 'SAT', asItIs, 'SB-F1-L06', 'SB-F2-L05'],
];

/** Who was away catches up on it; a season begins without one. */
function lessonBefore(code: string): string | undefined {
  // Works on the last two digits: SA-F1-L10 gives 9, padded to SA-F1-L09. A first lesson gives 0
  // and so undefined, which means that nobody catches up across seasons: SB-F1-L01 does not lead
  // back to SA-F1-L12.
  const number = Number(code.slice(-2)) - 1;
  return number > 0 ? `${code.slice(0, -2)}${String(number).padStart(2, '0')}` : undefined;
}

const KINDS_OF_NAMES = [
  'sounds',
  'olderSounds',
  'book',
  'questions',
  'answers',
  'game',
  'words',
  'alert',
] as const;

test('through a term every window, sheet and phone names the same lesson, book, questions and game', () => {
  // Week 1 had the first assessments, and the second week fell out.
  let held: ClassSession[] = [started(sessionOn(1, 'SAT'), [])];
  // Lessons follow the sessions held and not the weeks: week 4 has L03, week 5 is missing, and
  // week 6 goes on with L04. The rows must therefore stay in the order of their dates.
  for (const [week, kind, how, F1, F2] of TERM) {
    const fresh = sessionOn(week, kind);
    const session = how ? planned(fresh, held, how) : fresh;
    // Both states are asked with the same history, so starting a session must not move a class on
    // to its next lesson.
    const running = started(session, held);
    for (const [when, at] of [
      ['before', session],
      ['during', running],
    ] as const) {
      // The rounds are left out here; a test of their own checks them.
      const { returnees, plan, rounds: _, ...named } = namedAt(at, held);
      const place = `${fresh.class_session_id} ${when}`;
      const only = (names: Record<string, unknown>) => [...new Set(Object.values(names))];
      // The place stands on both sides so that a failure names the session and its state. allAre
      // keeps the keys that were found and sets the expected code for each, so the difference
      // shows which place disagrees.
      expect({ place, ...named.F1 }).toEqual({ place, ...allAre(named.F1, F1) });
      expect({ place, ...named.F2 }).toEqual({ place, ...allAre(named.F2, F2) });
      for (const kindOfName of KINDS_OF_NAMES) {
        const names = named[kindOfName];
        // Exactly one distinct value is allowed, and it must be a string. Two places that differ
        // give two entries, and places that agree on undefined fail as well.
        expect(only(names), `${place}: ${JSON.stringify(names)}`).toEqual([expect.any(String)]);
      }
      // The to-do for planning is checked only for a session that has no stored plan and has not
      // started.
      if (when === 'before' && !how)
        expect(plan).toContain(`Fundamental 1 ${F1}, Fundamental 2 ${F2}`);
      // uju and eze missed the session before, so each is expected to catch up on the lesson just
      // before the one of their class, or on none at the start of a season.
      expect({ place, returnees }).toEqual({ place, returnees: [F1, F2].map(lessonBefore) });
    }
    // The started session joins the history with an end two hours after its start, and the next
    // row builds on what it taught.
    held = [...held, { ...running, ended_at: `${running.session_date}T12:00:00.000Z` }];
  }
});

test('after a long break the calendar has the story, but the classes their own game and little book', () => {
  // Two levels have no class: they must not outvote the two that do, of which the younger one counts.
  const apart = planned(sessionOn(3, 'SAT'), [], plan =>
    setBlockLesson(plan, 'station_split-1@sun', { pack: 'SEASON_A', lesson: 'L02' }),
  );
  const held = [started(apart, [])];
  // Seven weeks lie between the two sessions. The game and the little book go on from sun's L02 to
  // L03, while the questions take L10, in step with week 10.
  const late = sessionOn(10, 'SAT');
  const withFolding = planned(late, held, plan => addBlock(plan, 'fold_and_bookbank'));
  const next = { pack: 'SEASON_A', lesson: 'L03' };
  const ofCalendar = { pack: 'SEASON_A', lesson: 'L10' };
  expect(withFolding.club_plan?.lessons).toMatchObject({
    'learning_game-1': next,
    'fold_and_bookbank-1': next,
    'tiered_qa-1': ofCalendar,
  });
  // The expected game and words are read from the lesson itself, so the test holds when the
  // content of L03 is changed.
  const ownGame = screenOf(seasonRegistry.lessonOf('SEASON_A', 'L03')!, 'P6')!.big_screen_ui;
  for (const session of [late, withFolding]) {
    const { game, words } = namedAt(session, held);
    expect(game).toEqual(allAre(game, ownGame.game_id));
    expect(words['big screen']).toBe(ownGame.tiers.B1.join(', '));
  }
});

test('classes that repeat a lesson fold its little book again; another preset starts anew', () => {
  const held = [started(sessionOn(3, 'SAT'), [])];
  const L03 = { pack: 'SEASON_A', lesson: 'L03' } as const;
  const repeat = (plan: LessonPlan, cls: string) =>
    setBlockLesson(plan, `station_split-1@${cls}`, L03);
  // The folding block is added first, then both classes are set to L03 one after the other, each
  // edit working on the plan that the last one gave.
  const repeated = planned(sessionOn(4, 'SAT'), held, plan =>
    ['sun', 'moon'].reduce(repeat, addBlock(plan, 'fold_and_bookbank')),
  );
  expect(repeated.club_plan?.lessons?.['fold_and_bookbank-1']).toMatchObject(L03);
  // Starts from the repeated session, whose little book is on L03. After the switch the game is
  // expected at L04, the lesson after the one of week 3.
  const anew = planned(repeated, held, plan => switchPreset(plan, 'compact_90'));
  expect(anew.club_plan?.lessons?.['learning_game-1']?.lesson).toBe('L04');
});

test('in a round without a lesson the script card leaves A1 free, and the helpers their tables', () => {
  const noLesson: Edit = plan => setBlockLesson(plan, 'station_split-1@sun', null);
  // Only sun loses its lesson, and its round is P3. So A1's card keeps just P4, while A2's card
  // still has both rounds.
  const { rounds } = namedAt(planned(sessionOn(3, 'SAT'), [], noLesson), []);
  expect(rounds).toEqual({ A1: ['P4'], A2: ['P3', 'P4'] });
});

test('a look at a later session takes the ones before it as taught, planned or not', () => {
  const held = [started(sessionOn(3, 'SAT'), [])];
  // Week 4 is a bare session, neither planned nor started, and its date is used as today. It is
  // still taken to teach L04, which makes week 5 the turn of L05.
  const before = [...held, sessionOn(4, 'SAT')];
  const { F1, book, game } = namedAt(sessionOn(5, 'SAT'), before, before[1]!.session_date);
  // The others speak of the next session, or of what was taught so far.
  const {
    'class page': _page,
    'phone notes': _notes,
    families: _families,
    dashboard,
    ...named
  } = F1;
  expect(named).toEqual(allAre(named, 'SA-F1-L05'));
  // Today is the day of week 4, so the dashboard gives that session's lesson and not the one
  // looked at.
  expect(dashboard).toBe('SA-F1-L04');
  for (const names of [book, game]) expect(new Set(Object.values(names)).size).toBe(1);
});

function allAre(names: Record<string, unknown>, name: string) {
  return Object.fromEntries(Object.keys(names).map(place => [place, name]));
}
