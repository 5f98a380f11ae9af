/*
 * Builds the summary of one class: a heading, key figures, the season's lessons, follow-ups,
 * recent attendance and class notes. Much of it comes ready in the context and the model; the card
 * derives the recent sessions, the usual lead seat, the season and the notes of the counted weeks,
 * then hands each part to its own component. The functions at the end word the class's present,
 * last and next lesson.
 */
import type { ComponentChildren } from 'preact';
import { childrenText } from '../../../base/figure-text.ts';
import { classSlotHad, slotLessonCode } from '../../../rules/club/classes/class-lessons.ts';
import {
  FIRST_WEEK_TEXT,
  lessonTitleText,
  NO_LESSON_TEXT,
} from '../../../rules/club/classes/lesson-texts.ts';
import { usualLeadSeat } from '../../../rules/club/classes/plan-rows.ts';
import { noteCount, notesByChild } from '../../../rules/club/figures/classes-overview.ts';
import type { ClassesContext, ClassModel } from '../../../rules/club/overview/class-model.ts';
import { planRowsAt } from '../../../rules/club/overview/plan-rows-at.ts';
import { seasonLessonStrip, seasonOfClass } from '../../../rules/club/overview/season-strip.ts';
import {
  nextColumnOf,
  RECENT_SESSIONS,
  slotOfColumn,
} from '../../../rules/club/overview/session-split.ts';
import { countedWeeks } from '../../../rules/course/calendar/club-cycles.ts';
import { LESSON_THEME_TITLES } from '../../../rules/course/lesson/lesson-titles.ts';
import { hasBegun } from '../../../rules/model/begun.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import { seatLabel } from '../../../rules/model/seats.ts';
import { formatSessionDate, sessionLabel } from '../../../rules/model/session-label.ts';
import type { Team } from '../../../rules/model/team.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { factsLine } from '../class-looks.ts';
import { FollowUpList } from '../FollowUpList.tsx';
import { AttendanceTable } from './AttendanceTable.tsx';
import styles from './ClassCards.module.css';
import { ClassNotesFeed } from './ClassNotesFeed.tsx';
import { ClassPill } from './ClassPill.tsx';
import { LessonsThisSeason } from './LessonsThisSeason.tsx';
import { Part } from './Part.tsx';

interface ClassOverviewCardProps {
  context: ClassesContext;
  model: ClassModel;
  /**
   * Called from the attendance column heads with a class_session_id, which serves as the pick key.
   */
  onPick: (key: string) => void;
}

export function ClassOverviewCard({ context, model, onPick }: ClassOverviewCardProps) {
  const { config, cohortStart, today, data, split, nextWeek } = context;
  // A rate of null means there is no figure and shows as a dash. It is compared with null and not
  // just tested for truth, so a rate of 0 still reads 0%.
  const { team, roster, now, nowText, rate, follow } = model;
  // split.done runs newest first, so this takes the latest sessions, or all of them when there are
  // fewer than RECENT_SESSIONS. The attendance table wants the oldest first and gets a reversed
  // copy, which leaves this array as it is.
  const recent = split.done.slice(0, RECENT_SESSIONS);
  // Judged by the same recent sessions as the attendance table, so older plans have no say. When
  // no seat comes back, the phrase drops out of the line under the title.
  const lead = usualLeadSeat(recent.map(session => planRowsAt(context, team, session)));
  // Derived from today's week number in the cohort. The notes are limited to this range once, and
  // both the notes figure and the feed read that result, so they cannot disagree.
  const range = countedWeeks(config, weekNumberOf(today, cohortStart));
  const notes = notesByChild(data.observations, roster, { range });
  // The feed needs the full list, since a note within the counted weeks may belong to a session
  // that is not among the recent ones.
  const all = data.sessions;
  // Picks both the pack that is shown and the set of theme titles, so lessons and titles come from
  // the same season.
  const season = seasonOfClass(config, nextWeek, now);
  return (
    <Card data-testid="class-overview">
      <div class={styles.head}>
        <ClassPill team={team} />
        <h2 data-testid="class-overview-title">
          {team.name} · {nowLine(context, model)}
        </h2>
        <p class="muted" data-testid="class-overview-sub">
          {factsLine(
            lastTaught(context, team),
            lead && `usually led by ${seatLabel(lead)}`,
            childrenText(roster.length),
          )}
        </p>
      </div>
      <div class={styles.stats} data-testid="class-stats">
        <Stat
          id="stat-now"
          figure={nowText}
          words={`Now (next session ${nextLabel(context, team)})`}
        />
        <Stat
          id="stat-here"
          figure={rate === null ? '—' : `${rate}%`}
          words={`here, last ${RECENT_SESSIONS} sessions`}
        />
        <Stat id="stat-notes" figure={noteCount(notes)} words="class notes, current 24 weeks" />
        <Stat id="stat-follow" figure={follow.open.length} words="to follow up" />
      </div>
      <Part title="Lessons this season">
        <LessonsThisSeason
          pack={season}
          level={team.level}
          lessons={seasonLessonStrip({
            facts: context.lessons,
            week: nextWeek,
            sessions: split,
            team,
            now,
          })}
          titleOf={lesson => LESSON_THEME_TITLES[season][lesson]}
        />
      </Part>
      <Part title="Follow up" data-testid="overview-follow-up">
        <FollowUpList {...follow} />
      </Part>
      <Part title="Attendance">
        <AttendanceTable
          roster={roster}
          columns={[...recent].reverse()}
          done={split.done}
          sessions={all}
          onPick={onPick}
        />
      </Part>
      <Part title="Class notes (current 24 weeks)">
        <ClassNotesFeed
          config={config}
          byChild={notes}
          roster={roster}
          sessions={all}
          showSession
          empty="No class notes for this class in the current 24 weeks."
        />
      </Part>
    </Card>
  );
}

interface StatProps {
  id: string;
  figure: string | number;
  words: ComponentChildren;
}

/**
 * The figure is drawn without a test, so a count of 0 shows as 0.
 */
function Stat({ id, figure, words }: StatProps) {
  return (
    <p>
      <b data-testid={id}>{figure}</b> {words}
    </p>
  );
}

function nowLine({ config, nextWeek }: ClassesContext, { team, now }: ClassModel): string {
  // Week 1 comes before the slot test, so the first-week text shows even when the class has a
  // slot.
  if (nextWeek === 1) return FIRST_WEEK_TEXT;
  return now.slot ? `Now ${lessonTitleText(config, team.level, nextWeek, now)}` : NO_LESSON_TEXT;
}

function lastTaught({ config, lessons, split }: ClassesContext, team: Team): string | null {
  const slotIn = (session: ClassSession) => classSlotHad(lessons, team, session);
  // Goes from the newest done session backwards and stops at the first that has begun and in which
  // this class had a lesson. If the latest session had none for the class but the one before did,
  // the earlier one is named.
  const session = split.done.find(held => hasBegun(held) && !slotIn(held).none);
  // Null makes factsLine leave the phrase out, as for a class that has not had a lesson yet.
  if (!session) return null;
  const slot = slotIn(session);
  // Takes the week number of that session and not the coming week, because the code describes what
  // was taught then.
  const code = slotLessonCode(config, slot, session.week_number, team.level);
  return `Last taught ${code} at ${sessionLabel(session)}`;
}

function nextLabel({ split, lessons }: ClassesContext, team: Team): string {
  const next = nextColumnOf(split);
  // A next day without a session has no session label, so its date is formatted directly and the
  // lesson slot is not looked at.
  if (!next.session) return `${formatSessionDate(next.date)}, not created yet`;
  const label = sessionLabel(next.session);
  // The session is still named when the class has no lesson in it, with that fact added behind the
  // label.
  return slotOfColumn(lessons, team, next).none ? `${label}: no lesson` : label;
}
