import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { LESSON_RECORDS } from '../../content/lessons/lesson-records.ts';
import type { CompanionData } from '../../data/planning/quiz-attempts.ts';
import { presentChildren } from '../../rules/assessment/queue/present-children.ts';
import { lessonSkillsFor } from '../../rules/assessment/sounds/week-skills.ts';
import { activeMentors } from '../../rules/course/buddies/mentors.ts';
import { lessonRecordFor, unitForWeek } from '../../rules/course/weekly/lesson-units.ts';
import { teamPhonicsWeek } from '../../rules/course/words/phonics-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import {
  callOnSteps,
  reteachSkills,
  seatTeam,
} from '../../rules/planning/companion/call-on-steps.ts';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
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

const TEAM_CHIPS = Object.entries(TEAM_LABELS) as [TeamChoice, string][];

const TABS = [
  { value: 'CALL', label: 'Call on', testid: 'tab-call' },
  { value: 'QUIZ', label: 'End-of-class quiz', testid: 'tab-quiz' },
] as const;

export function SessionLesson({ club, classSession, data, records }: SessionLessonProps) {
  const { config } = club;
  const { class_session_id: id, week_number: week } = classSession;
  const seat = session.teacher?.seat ?? null;
  const chip = useSignal<TeamChoice>(seatTeam(seat));
  const pickedTab = useSignal<'CALL' | 'QUIZ' | null>(null);
  const callOn = useCallOnChoice();
  const quizChoices = useQuizChoices();
  const block = useRunningBlock(classSession, config, seat ?? 'T1', data);

  // "All" lists every child, but the lesson stays that of the teacher's own team.
  const team = chip.value === 'ALL' ? seatTeam(seat) : chip.value;
  const record = lessonRecordFor(LESSON_RECORDS, config, team, week);
  const skillsOf = useMemo(() => lessonSkillsFor(club), [config]);
  const reteach = useMemo(() => reteachSkills(data.attempts, week), [data.attempts, week]);
  const earlier = teamPhonicsWeek(config, team, week).mastered;
  const scoring = useScoring(club, records, {
    session: classSession,
    lesson_id: record?.unit ?? null,
    rater_seat: seat,
  });
  const panel = {
    sessionId: id,
    students: data.students,
    present: presentChildren(classSession, data.students, chip.value),
    attempts: data.attempts.filter(attempt => attempt.class_session_id === id),
    scoring,
  };
  const tab = pickedTab.value ?? (block?.scene === 'MOD_GAME_QUIZ' ? 'QUIZ' : 'CALL');
  const lessonNumber = unitForWeek(config, team, week)?.lesson_number;
  const title = `Lesson${lessonNumber ? ` ${lessonNumber}` : ''}${record ? ` · ${record.title}` : ''}`;

  return (
    <div class={styles.lesson} data-testid="lesson-companion">
      <BackLink href={href('/sessions', { id })}>{sessionLabel(classSession)}</BackLink>
      <PageHeader title={title} />
      <div class={styles.note}>
        <p class="muted small">
          For teachers only. Scores stay on this phone: nothing here goes on the big screen. No
          recordings.
        </p>
        <LinkButton
          size="small"
          href={href('/teacher/live-log', { session: id })}
          data-testid="lesson-notes"
        >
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
          callOn.value = { ...callOn.value, childId: null };
        }}
      />
      <ThisLesson
        sessionId={id}
        team={team}
        record={record}
        reteach={reteach}
        block={block}
        hasMentors={activeMentors(data.students).length > 0}
      />
      {records.failure && <Alert tone="alert">Could not read the club: {records.failure}</Alert>}
      <Tabs label="Scoring" tabs={TABS} value={tab} onValue={next => (pickedTab.value = next)}>
        <div class={styles.scoring}>
          {tab === 'CALL' ? (
            <CallOnPanel
              {...panel}
              choice={callOn}
              steps={callOnSteps(skillsOf(team, week), { reteach, earlier })}
              scene={block?.scene ?? null}
              listed={chip.value}
            />
          ) : (
            <>
              <QuizPanel {...panel} choices={quizChoices} team={team} record={record} />
              <ScoreNews scoring={scoring} />
            </>
          )}
        </div>
      </Tabs>
    </div>
  );
}
