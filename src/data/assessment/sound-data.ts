import { nowIso } from '../../base/dates.ts';
import { waveBundle } from '../../content/assessment/big-forms.ts';
import { placementBundle } from '../../content/assessment/placement.ts';
import { skillCheckBank } from '../../content/assessment/skill-check-bank.ts';
import {
  type SoundEvidenceInput,
  type SoundEvidenceItem,
  soundEvidence,
} from '../../rules/assessment/sounds/sound-evidence.ts';
import type { SoundMatrix } from '../../rules/assessment/sounds/sound-matrix.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { csvExportEntry, type Exporter } from '../../rules/records/csv/export-entry.ts';
import { soundsByChildFile } from '../../rules/records/csv/sounds-file.ts';
import { ALL_DATES } from '../../rules/records/date-range.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub, loadClubFromWeek } from '../load-club.ts';
import { handOut, type MadeFile } from '../records/hand-out.ts';

export interface SoundData {
  students: Student[];
  /** The children and classes as they are stored. */
  stored: { students: Student[]; teams: Team[] };
  evidence: SoundEvidenceItem[];
}

/** With a first week, the evidence of earlier weeks is left unread. */
export async function loadSoundData(
  clubId: string,
  firstWeek?: number,
  store: Store = getStore(),
): Promise<SoundData> {
  const [stored, results] = await Promise.all([
    loadClub(clubId, ['students', 'teams'], store),
    loadClubFromWeek(clubId, ['quizAttempts', 'assessments', 'diagnostics'], firstWeek, store),
  ]);
  const students = withGroupsOfToday(stored.students, stored.teams);
  return { students, stored, evidence: builtInSoundEvidence(results) };
}

/** The evidence from a week on, for a screen that lacks only the quiz answers. */
export async function loadSoundEvidence(
  clubId: string,
  firstWeek: number | undefined,
  { assessments, diagnostics }: Pick<SoundEvidenceInput, 'assessments' | 'diagnostics'>,
): Promise<SoundEvidenceItem[]> {
  const { quizAttempts } = await loadClubFromWeek(clubId, ['quizAttempts'], firstWeek);
  const counts = ({ week_number }: { week_number: number }) =>
    firstWeek === undefined || week_number >= firstWeek;
  return builtInSoundEvidence({
    quizAttempts,
    assessments: assessments.filter(counts),
    diagnostics: diagnostics.filter(counts),
  });
}

/** What these results say about sounds, read against the built-in forms. */
function builtInSoundEvidence(
  results: Pick<SoundEvidenceInput, 'quizAttempts' | 'assessments' | 'diagnostics'>,
): SoundEvidenceItem[] {
  return soundEvidence({
    ...results,
    phonemes: PHONEMES,
    placementLetters,
    waveLetters,
    skillCheckSounds,
  });
}

// Content that failed its check has no letters: what was read from it then counts for nothing.

function placementLetters(formId: string): readonly string[] | null {
  const forms = placementBundle.ok ? placementBundle.bundle.forms : [];
  const letters =
    forms.find(form => form.form_id === formId)?.letter_sounds ??
    waveFormOf(formId)?.gate.letter_sounds;
  return letters?.map(({ grapheme }) => grapheme) ?? null;
}

function waveLetters(formId: string): readonly string[] | null {
  return waveFormOf(formId)?.letter_grid.items ?? null;
}

function waveFormOf(formId: string) {
  return waveBundle.ok ? waveBundle.bundle.forms.find(form => form.form_id === formId) : undefined;
}

function skillCheckSounds(formId: string): readonly string[] | null {
  const form = skillCheckBank.forms.find(({ form_id }) => form_id === formId);
  return form?.sounds.items.map(({ grapheme }) => grapheme) ?? null;
}

/** The spreadsheet of the sounds screen; the activity log knows of it before it leaves the device. */
export async function makeSoundsFile(
  matrix: SoundMatrix,
  children: readonly Student[],
  by: Exporter,
  options: { readonly include_names: boolean; readonly cycle_no: number | null },
): Promise<MadeFile> {
  const table = soundsByChildFile(matrix, children, options, options.cycle_no);
  const event = csvExportEntry([table], { ...options, range: ALL_DATES }, by, nowIso());
  const [made] = await handOut([table], event);
  return made!;
}
