import { messageOf } from '../../base/message-of.ts';
import type { CatchUpResult } from '../../rules/assessment/sounds/catch-up-groups.ts';
import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import type { ClassSoundMatrix } from '../../rules/club/overview/class-sounds.ts';
import type { SeasonRegistry } from '../../rules/course/lesson/season-registry.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { getStore } from '../../store/store.ts';
import { loadClassesData } from './classes-data.ts';
import { tryClassesCheck } from './try-classes-check.ts';

export interface ClassesRecords {
  data: ClassesData;
  seasons: SeasonRegistry;
  /** Null where they could not be read: the rest of the screen does without them. */
  catchUp: CatchUpResult | null;
  sounds: ClassSoundMatrix | null;
  soundsFailure: string | null;
}

/** All at once: the sounds stand above the rest, which would move if they came later. */
export async function loadClassesRecords(club: Cohort, today: string): Promise<ClassesRecords> {
  const [data, { seasonRegistry }] = await Promise.all([
    loadDataWithClasses(club),
    import('../../content/seasons/registry.ts'),
  ]);
  return { data, seasons: seasonRegistry, ...(await loadSounds(club, data, today)) };
}

/** On the first day the children may have levels, but no classes yet. */
async function loadDataWithClasses(club: Cohort): Promise<ClassesData> {
  const data = await loadClassesData(club);
  const lacksClasses = data.teams.length === 0 && data.students.some(child => child.current_group);
  const hasMade = lacksClasses && (await tryClassesCheck(() => makeClasses(club.cohort_id)));
  return hasMade ? loadClassesData(club) : data;
}

async function makeClasses(clubId: string): Promise<boolean> {
  const { ensureTeams } = await import('./teams.ts');
  return ensureTeams(clubId);
}

/** A running class moves every few minutes: only its session is read again, not the whole club. */
export async function withSessionReadAgain(
  club: Cohort,
  today: string,
  shown: ClassesRecords,
  sessionId: string,
): Promise<ClassesRecords> {
  const stored = await getStore().classSessions.get(sessionId);
  const others = shown.data.sessions.filter(session => session.class_session_id !== sessionId);
  const sessions = stored?.cohort_id === club.cohort_id ? [...others, stored] : others;
  const data = { ...shown.data, sessions };
  return { ...shown, data, ...(await loadSounds(club, data, today)) };
}

async function loadSounds(club: Cohort, data: ClassesData, today: string) {
  try {
    const { loadClassSounds } = await import('./class-sounds.ts');
    return { ...(await loadClassSounds(club, data, today)), soundsFailure: null };
  } catch (error) {
    return { catchUp: null, sounds: null, soundsFailure: messageOf(error) };
  }
}
