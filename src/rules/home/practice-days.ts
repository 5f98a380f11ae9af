import { clamp } from '../../base/clamp.ts';
import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import { twoDigits } from '../../base/figure-text.ts';
import {
  HOME_PROGRESS_SKILLS,
  type HomeProgressLevel,
  type HomeProgressSkill,
} from '../assessment/skill/skill-enums.ts';
import type { HomePayload } from './home-payload.ts';
import { homeSegments } from './home-session.ts';
import type { PracticePayload } from './home-step.ts';
import { dayMaskFor, dayMaskText } from './report-codes.ts';

const ENOUGH_MINUTES = 10;
const DAYS_IN_WEEK = 7;
const LINK_IS_FRESH_DAYS = 6;
/** A tick that comes late, after the phone slept, is no practice time. */
const TICK_CREDIT_MAX_MS = 5000;

/** One day of practice as the family's phone keeps it. */
export interface PracticeDay {
  date: string;
  minutes: number;
  /** Positions of the gates that were finished. */
  stages_done: number[];
}

function homeGateCount(plan: Pick<PracticePayload, 'pack' | 'track'>): number {
  return homeSegments(plan).length;
}

/** All gates done, or ten minutes of practice. */
export function isPracticeDay(
  day: Pick<PracticeDay, 'minutes' | 'stages_done'>,
  gateCount: number,
): boolean {
  const gates = Array.from({ length: gateCount }, (_, i) => i);
  const allDone = gateCount > 0 && gates.every(gate => day.stages_done.includes(gate));
  return allDone || day.minutes >= ENOUGH_MINUTES;
}

function practisedDayMask(
  issuedOn: string,
  days: readonly PracticeDay[],
  gateCount: number,
): number {
  const practised = days.filter(day => isPracticeDay(day, gateCount));
  return dayMaskFor(
    issuedOn,
    practised.map(day => day.date),
  );
}

function countMaskDays(mask: number): number {
  return [...dayMaskText(mask)].filter(bit => bit === '1').length;
}

export function daysSinceIssue(issuedOn: string, today: string): number {
  return Math.max(0, dayNumberOf(today) - dayNumberOf(issuedOn));
}

export function isOldPractice(issuedOn: string, today: string): boolean {
  return daysSinceIssue(issuedOn, today) > LINK_IS_FRESH_DAYS;
}

/**
 * "This week" begins on the weekday of the link, as a family goes on with its practice when the next link
 * is late. That is mostly the club day: until somebody practises on it, the days to tell the teacher are shown.
 */
export function daysPractisedThisWeek(
  plan: Pick<HomePayload, 'issued_on' | 'pack' | 'track'>,
  days: readonly PracticeDay[],
  today: string,
): number {
  const sinceIssue = daysSinceIssue(plan.issued_on, today);
  const week = Math.floor(sinceIssue / DAYS_IN_WEEK);
  const countOf = (weekNumber: number) => {
    const start = dateOfDay(dayNumberOf(plan.issued_on) + weekNumber * DAYS_IN_WEEK);
    return countMaskDays(practisedDayMask(start, days, homeGateCount(plan)));
  };
  const isNewWeek = week > 0 && sinceIssue % DAYS_IN_WEEK === 0;
  return countOf(week) || (isNewWeek ? countOf(week - 1) : 0);
}

export function creditedMs(lastTick: number, now: number, isRunning: boolean): number {
  return isRunning ? clamp(now - lastTick, 0, TICK_CREDIT_MAX_MS) : 0;
}

export function capReached(minutes: number, cap: number): boolean {
  return minutes >= cap;
}

export function practiceTimeText(minutes: number, goal: number, cap: number): string {
  const done = Math.max(0, Math.floor(minutes));
  return `${twoDigits(done)} / ${twoDigits(goal)} min (Cap ${cap}m)`;
}

const PROGRESS_TEXTS: Readonly<Record<HomeProgressLevel, string>> = {
  STRONG: 'Strong',
  GROWING: 'Growing',
  PRACTISING_NEXT: 'Practising next',
};

const SKILL_NAMES: Readonly<Record<HomeProgressSkill, string>> = {
  letters: 'Letters',
  sounds: 'Sounds',
  blend: 'Blend',
  read: 'Read',
  understand: 'Understand',
};

export interface SkillRow {
  skill: HomeProgressSkill;
  label: string;
  level: HomeProgressLevel | null;
  text: string;
}

/** The child's five skills as its family sees them. */
export function skillRows(progress: readonly (HomeProgressLevel | null | undefined)[]): SkillRow[] {
  return HOME_PROGRESS_SKILLS.map((skill, i) => {
    const level = progress[i] ?? null;
    const text = level ? PROGRESS_TEXTS[level] : 'Not checked yet';
    return { skill, label: `${i + 1}. ${SKILL_NAMES[skill]}`, level, text };
  });
}
