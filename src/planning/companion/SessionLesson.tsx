/*
 * Builds the teacher's companion page for one session. The level chip picks a team, and from it
 * follow the week's lesson record, the skills to re-teach and the lessons of the levels. The page
 * works with either those level lessons or the single record, never both. The running block of the
 * timeline chooses the tab until a teacher taps one. Both tabs take the same `panel` of children
 * and attempts and share one `scoring`, which writes through `records`. The picks are held here,
 * above the tabs, because a tab's panel goes away when the other one opens.
 */
import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import type { CompanionData } from '../../data/planning/quiz-attempts.ts';
import { useLessonStatus } from '../../lessons/controls/use-lesson-status.ts';
import { presentChildren } from '../../rules/assessment/queue/present-children.ts';
import { lessonSkillsFor } from '../../rules/assessment/sounds/week-skills.ts';
import { trackOfStudent } from '../../rules/club/classes/team-members.ts';
import { readyMadePlan } from '../../rules/club/run/ready-made-plan.ts';
import { sessionTimeline } from '../../rules/club/run/session-timeline.ts';
import { isOneAdult, mySeat } from '../../rules/club/sessions/session-adults.ts';
import { activeMentors } from '../../rules/course/buddies/mentors.ts';
import { lessonRecordFor, unitForWeek } from '../../rules/course/weekly/lesson-units.ts';
import { teamPhonicsWeek } from '../../rules/course/words/phonics-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { phonicsTeamOf } from '../../rules/model/club-constants.ts';
import { lessonNumber } from '../../rules/model/lesson-ids.ts';
import { shortLevelName } from '../../rules/model/levels.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import type { Track } from '../../rules/model/tracks.ts';
import {
  callOnSteps,
  reteachSkills,
  seatTeam,
  skillsForChild,
  weekOfLastSession,
} from '../../rules/planning/companion/call-on-steps.ts';
import { quizBankOfLevel } from '../../rules/planning/companion/lesson-quiz.ts';
import {
  type LevelLesson,
  lessonsOfLevels,
  skillsOfLessons,
  soundsOfLevels,
} from '../../rules/planning/companion/level-lessons.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { isLedElsewhere } from '../../shell/phones/led-elsewhere.ts';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import type { PageRecords } from '../../shell/use-records.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Tabs } from '../../ui/layout/Tabs.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { CallOnPanel, useCallOnChoice } from './CallOnPanel.tsx';
import { ChipRow } from './ChipRow.tsx';
import { QuizPanel, useQuizChoices } from './QuizPanel.tsx';
import { ScoreNews } from './ScoreNews.tsx';
import styles from './SessionLesson.module.css';
import type { ScorePanelProps } from './score-panel.ts';
import { ThisLesson } from './ThisLesson.tsx';
import { TEAM_LABELS, type TeamChoice } from './team-labels.ts';
import { useRunningBlock } from './use-running-block.ts';
import { useScoring } from './use-scoring.ts';

interface SessionLessonProps {
  club: Cohort;
  classSession: ClassSession;
  data: CompanionData;
  records: PageRecords<CompanionData>;
}

/**
 * `Object.entries` types its keys as plain strings, so the cast gives the chips their `TeamChoice`
 * values back. They stand in the key order of `TEAM_LABELS`, with 'ALL' last.
 */
const TEAM_CHIPS = Object.entries(TEAM_LABELS) as [TeamChoice, string][];

/**
 * `as const` keeps the values as the literals 'CALL' and 'QUIZ', which are what `pickedTab` can
 * hold besides null.
 */
const TABS = [
  { value: 'CALL', label: 'Call on', testid: 'tab-call' },
  { value: 'QUIZ', label: 'End-of-class quiz', testid: 'tab-quiz' },
] as const;

export function SessionLesson({ club, classSession, data, records }: SessionLessonProps) {
  const { config } = club;
  const { class_session_id: id, week_number: week } = classSession;
  const { teacher } = session;
  // Taken from the signed-in teacher, not from this session: it sets the starting team and goes
  // into the scores as the rater's seat. `seatToday` below is worked out from the session and
  // serves the timeline.
  const seat = teacher?.seat ?? null;
  // A phone may not have heard that the class has come to its quiz.
  const pickedTab = useSignal<'CALL' | 'QUIZ' | null>(router.query.has('quiz') ? 'QUIZ' : null);
  const callOn = useCallOnChoice();
  const quizChoices = useQuizChoices();
  // Null until a level is tapped, and then the quiz is that of the first level.
  const quizLevel = useSignal<Track | null>(null);
  // It can ask its quiz before the session's clock is started, and a phone that steers it may not
  // have heard of the start.
  const onLessonScreen = useLessonStatus(id) !== null || router.path === '/remote';

  // Memoized because `useRunningBlock` depends on the identity of this object: a new one at each
  // render would make it work out the block again each time. Null when the session has no
  // timeline, and then there is no running block either.
  const day = useMemo(() => {
    const ready = readyMadePlan({ config, sessions: data.sessions }, classSession);
    const timeline = sessionTimeline(classSession, config, ready);
    if (!timeline) return null;
    const isAlone =
      timeline.staff_mode === '2_ADULTS' &&
      isOneAdult(classSession.club_plan, data.teachers, !isTouchDevice());
    return { config, records: data, session: classSession, timeline, isAlone };
  }, [classSession, config, data]);
  // Without a seat in this session the timeline is followed as 'T1'.
  const seatToday = mySeat(classSession, data.teachers, teacher);
  const isElsewhere = isLedElsewhere(classSession, data.device_id);
  const block = useRunningBlock(isElsewhere ? null : day, seatToday ?? 'T1');
  const ownTeam = seatTeam(seat);
  // The own team is just the starting value; a later change of seat does not move the chip.
  const chip = useSignal<TeamChoice>(ownTeam);

  // "All" lists every child, but the lesson stays that of the teacher's own team.
  const team = chip.value === 'ALL' ? ownTeam : chip.value;
  // The record of the team for this week. Scores from the "Call on" tab take their lesson id from
  // it even while the page shows the lessons of the levels.
  const ofWeek = lessonRecordFor(data.lessons, config, team, week);
  const skillsOf = useMemo(() => lessonSkillsFor(club), [config]);
  // Looks back to the week of the last session that concerns this team's children and picks the
  // skills to re-teach from their attempts of that week. With 'ALL' chosen, `team` is still the
  // teacher's own, so the other teams' scores do not count.
  const reteach = useMemo(() => {
    const ofTeam = data.students.filter(child => phonicsTeamOf(child.current_group) === team);
    const ids = new Set(ofTeam.map(child => child.student_id));
    const lastWeek = weekOfLastSession(data.sessions, classSession, ids);
    const ofLastWeek = data.attempts.filter(
      ({ student_id, week_number }) => week_number === lastWeek && ids.has(student_id),
    );
    return reteachSkills(ofLastWeek, lastWeek);
    // A new score must not wait for this.
  }, [team, classSession, data.sessions, data.students]);
  // Null on the lesson screen and on the remote, which switches everything below to the week's
  // record. An empty list is not null: the page then stays with levels and has neither a lesson
  // nor a record to show.
  const levels = useMemo(
    () => (onLessonScreen ? null : lessonsOfLevels(classSession, team, { ...data, config })),
    [onLessonScreen, classSession, team, data, config],
  );
  // Cleared when there are levels, so that the title, the lesson card and the quiz bank cannot mix
  // the two sources.
  const record = levels ? null : ofWeek;
  const earlier = useMemo(() => {
    if (!levels) return teamPhonicsWeek(config, team, week).mastered;
    return soundsOfLevels(levels);
  }, [config, team, levels]);
  const skills = levels ? skillsOfLessons(levels) : skillsOf(team, week);
  // Works out the skills for one child by the child's own track, which may differ from the team on
  // the chip. Without levels it gets an empty list plus the skills to re-teach.
  const skillsFor = (child: Student) =>
    skillsForChild(trackOfStudent(child, data.teams), levels ?? [], reteach);
  // Falls back to the first level when the tapped one is not in the list, as can happen after the
  // team chip changes. Undefined when there are no levels, and then the bank is the week's record.
  const quizOf = levels?.find(({ level }) => level === quizLevel.value) ?? levels?.[0];
  const bank = useMemo(
    () => (quizOf ? quizBankOfLevel(quizOf, data.lessons) : record),
    [quizOf, record],
  );
  // A tapped tab wins for good. Until then the tab follows the class: it turns to 'QUIZ' while the
  // running scene is 'MOD_GAME_QUIZ' and back to 'CALL' when that scene is over.
  const tab = pickedTab.value ?? (block?.scene === 'MOD_GAME_QUIZ' ? 'QUIZ' : 'CALL');
  // The lesson id depends on the open tab, because the quiz may belong to a level's lesson while
  // calling on children goes by the week's record. It is null when there is neither.
  const scoring = useScoring(club, records, {
    session: classSession,
    lesson_id: (tab === 'QUIZ' ? bank : ofWeek)?.unit ?? null,
    rater_seat: seat,
  });
  // `data.attempts` also holds other sessions, as the look back for `reteach` needs them, so the
  // panels get a list cut down to this one. `present` follows the chip itself, so 'ALL' does list
  // everyone who is there.
  const panel = {
    sessionId: id,
    students: data.students,
    present: presentChildren(classSession, data.students, chip.value),
    listed: TEAM_LABELS[chip.value],
    attempts: data.attempts.filter(attempt => attempt.class_session_id === id),
    scoring,
  };
  const unitNumber = unitForWeek(config, team, week)?.lesson_number;
  // With unit number 5 and a record titled "Ships" this reads "Lesson 5 · Ships"; without either
  // it is just "Lesson".
  const title = levels
    ? lessonsTitle(levels)
    : `Lesson${unitNumber ? ` ${unitNumber}` : ''}${record ? ` · ${record.title}` : ''}`;

  return (
    <div class={styles.lesson} data-testid="lesson-companion">
      {classSession.timeline_run && !classSession.ended_at ? (
        <BackLink href={href('/class', { session: id })}>Run the session</BackLink>
      ) : (
        <BackLink href={href('/sessions', { id })}>{sessionLabel(classSession)}</BackLink>
      )}
      <PageHeader title={title} />
      <div class={styles.note}>
        <p class="muted small">
          For teachers only: nothing here goes on the big screen. No recordings.
        </p>
        <LinkButton size="small" href={href('/teacher/live-log', { session: id })}>
          Class notes (3 taps)
        </LinkButton>
      </div>
      <ChipRow
        label="Level"
        chips={TEAM_CHIPS}
        value={chip.value}
        testid="level-chip"
        onValue={next => {
          chip.value = next;
          // The chosen child may not be in the new group, so the choice is dropped while the rest
          // of `callOn` stays.
          callOn.value = { ...callOn.value, childId: null };
        }}
      />
      <ThisLesson
        sessionId={id}
        team={team}
        record={record}
        levels={levels ?? []}
        reteach={reteach}
        block={block}
        isLedElsewhere={isElsewhere}
        hasMentors={activeMentors(data.students).length > 0}
      />
      {records.failure && <Alert tone="alert">Could not read the club: {records.failure}</Alert>}
      <Tabs label="Scoring" tabs={TABS} value={tab} onValue={next => (pickedTab.value = next)}>
        <div class={styles.scoring}>
          {tab === 'CALL' ? (
            <CallOnPanel
              {...panel}
              choice={callOn}
              steps={callOnSteps(skills, { reteach, earlier })}
              scene={block?.scene ?? null}
              skillsFor={skillsFor}
            />
          ) : (
            <>
              {quizOf && levels && levels.length > 1 && (
                <ChipRow
                  label="Quiz for"
                  chips={levels.map(({ level }) => [level, shortLevelName(level)] as const)}
                  value={quizOf.level}
                  testid="quiz-level"
                  onValue={level => (quizLevel.value = level)}
                />
              )}
              <QuizPanel
                {...panel}
                {...(quizOf && ofLevel(panel, quizOf.level, data.teams))}
                choices={quizChoices}
                team={team}
                group={quizOf?.level ?? team}
                bank={bank}
                onLessonScreen={onLessonScreen}
                lessons={data.lessons}
              />
              <ScoreNews scoring={scoring} />
            </>
          )}
        </div>
      </Tabs>
    </div>
  );
}

/** Without a number when the levels are at different lessons, or at none. */
function lessonsTitle(levels: readonly LevelLesson[]): string {
  // The set folds equal numbers: levels at 5 and 5 give "Lesson 5", while 5 and 6 leave one in
  // `others` and give "Lesson". No levels leave `number` undefined.
  const [number, ...others] = new Set(levels.map(({ lesson }) => lessonNumber(lesson)));
  return number === undefined || others.length > 0 ? 'Lesson' : `Lesson ${number}`;
}

/** A level's questions are for its own children, and for those who have no level yet. */
function ofLevel(
  { students, present, attempts }: ScorePanelProps,
  level: Track,
  teams: readonly Team[],
) {
  // The result is spread after `panel`, so its `present`, `listed` and `attempts` replace those of
  // the whole group, while `students` stays the whole club's.
  const levels = new Map(students.map(child => [child.student_id, trackOfStudent(child, teams)]));
  // A child without a track falls back to the level asked for and so passes for whichever level is
  // open.
  const isFor = ({ student_id }: { student_id: string }) =>
    (levels.get(student_id) ?? level) === level;
  // `asked` is stricter than the other lists: an item answered by a child without a level shows
  // among the attempts but does not count as asked of this level. Attempts without a quiz item are
  // left out of it too.
  return {
    present: present.filter(isFor),
    listed: shortLevelName(level),
    attempts: attempts.filter(isFor),
    asked: attempts.flatMap(({ student_id, quiz_item_id }) =>
      quiz_item_id && levels.get(student_id) === level ? [quiz_item_id] : [],
    ),
  };
}
