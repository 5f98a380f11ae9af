/*
 * Fails when a record table has no entry in TABLE_OF_LIST; `cohorts` is added because no list
 * covers it.
 */
import { expect, test } from 'vitest';
import { RECORD_TABLE_NAMES } from '../../store/tables.ts';
import { TABLE_OF_LIST } from './cohort-state.ts';

test('every table of records travels to the other devices and into backups', () => {
  const travelling = ['cohorts', ...Object.values(TABLE_OF_LIST)];
  expect(travelling.sort()).toEqual([...RECORD_TABLE_NAMES].sort());
});
