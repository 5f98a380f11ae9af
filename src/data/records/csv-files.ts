/*
 * Turns the state of a club into spreadsheets, either a set of tables or a single progress table.
 * Both ways read the club through loadSource, build the tables, describe them in an entry for the
 * activity log and pass both to handOut, which makes the files.
 */
import { nowIso } from '../../base/dates.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import {
  type CohortProgressOptions,
  cohortProgressEntry,
  cohortProgressFile,
} from '../../rules/records/csv/cohort-progress-file.ts';
import type { CsvOptions } from '../../rules/records/csv/csv-file.ts';
import { csvExportEntry, type Exporter } from '../../rules/records/csv/export-entry.ts';
import { buildCsvFiles } from '../../rules/records/csv/file-set.ts';
import { loadCohortState } from '../sync/cohort-state.ts';
import { handOut } from './hand-out.ts';

export async function makeCsvFiles(club: Cohort, by: Exporter, options: CsvOptions) {
  const tables = buildCsvFiles(await loadSource(club), options);
  return handOut(tables, csvExportEntry(tables, options, by, nowIso()));
}

export async function makeCohortProgressFile(
  club: Cohort,
  by: Exporter,
  options: CohortProgressOptions,
) {
  const table = cohortProgressFile(await loadSource(club), options);
  // handOut gives one file for each table, so a list of one table gives exactly one file and the
  // result can't be undefined.
  const [made] = await handOut([table], cohortProgressEntry(table, options, by, nowIso()));
  return made!;
}

async function loadSource(club: Cohort) {
  const state = await loadCohortState(club);
  const students = withGroupsOfToday(state.students, state.teams);
  // The order matters: students comes after the spread, so the ones with today's groups replace
  // the stored ones. Sessions and config are added under the names that the builders read.
  return { ...state, students, sessions: state.class_sessions, config: state.cohort.config };
}
