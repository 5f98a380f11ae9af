/*
 * Follows sound evidence from stored results to the exported spreadsheet. The first tests fill an
 * in-memory store and check which children and which evidence loadSoundData returns for a club,
 * with and without a first week. The last one builds a matrix by hand and passes it to
 * makeSoundsFile, with a hook that collects the export events. That hook is shared by the whole
 * module, so it is reset after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { SOUND_EVIDENCE_SOURCES } from '../../rules/assessment/sounds/sound-evidence.ts';
import { soundMatrix, soundRows } from '../../rules/assessment/sounds/sound-matrix.ts';
import { type CsvExportEvent, setExportAuditHook } from '../../rules/records/export-audit-hook.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { anAttempt } from '../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadSoundData, makeSoundsFile } from './sound-data.ts';

const ADULT = { seat: 'T1', roles: ['ADMIN'] } as const;
const ada = aChild({ student_id: 'ada', current_group: 'UGO_A2' });

afterEach(() => setExportAuditHook(async () => {}));

test('quizzes, big assessments and skill checks of the club together give its sounds', async () => {
  const { store } = await memoryStore();
  await store.students.put(ada);
  await store.quizAttempts.putMany([
    anAttempt({ student_id: 'ada' }),
    anAttempt({ attempt_id: 'elsewhere', cohort_id: 'club-2' }),
  ]);
  await store.assessments.put(aBigAssessment('L1', 'BASELINE', { student_id: 'ada' }));
  await store.diagnostics.put(aSkillCheck({ student_id: 'ada', parts: { subtest2_sounds: {} } }));

  const { students, evidence } = await loadSoundData('club-1', undefined, store);
  expect(students.map(({ student_id }) => student_id)).toEqual(['ada']);
  const countOf = (source: string) => evidence.filter(item => item.source === source).length;
  expect(countOf('QUIZ')).toBe(1);
  // These are lower bounds because the exact number depends on how many letters the built-in forms
  // hold, while one quiz attempt gives exactly one item here.
  expect(countOf('BIG_ASSESSMENT')).toBeGreaterThan(5);
  expect(countOf('SKILL_CHECK')).toBeGreaterThanOrEqual(20);
});

test('a child who moves up on Monday is still listed with its class', async () => {
  const { store } = await memoryStore();
  await store.teams.put(aClass({ level: 'B1' }));
  // Ada's stored group is UGO_A2 but her class is still at level B1, so the list must show her
  // with UGO_A1 until the class changes.
  await store.students.put({ ...ada, team_id: 'class-1' });
  const { students } = await loadSoundData('club-1', undefined, store);
  expect(students).toMatchObject([{ student_id: 'ada', current_group: 'UGO_A1' }]);
});

test('the sounds from a week on are those of the whole club without the earlier weeks', async () => {
  const { store } = await memoryStore();
  // One week before the limit of 25, one on it and one after it, so that an off-by-one at the
  // limit shows.
  for (const week_number of [24, 25, 26]) {
    const id = `week-${week_number}`;
    await store.quizAttempts.put(anAttempt({ attempt_id: id, week_number }));
    await store.assessments.put(
      aBigAssessment('L1', 'BASELINE', { assessment_id: id, week_number }),
    );
    await store.diagnostics.put(aSkillCheck({ id, week_number, parts: { subtest2_sounds: {} } }));
  }
  const all = await loadSoundData('club-1', undefined, store);
  const { evidence } = await loadSoundData('club-1', 25, store);
  // Without this, a source that gave nothing in either load would go unnoticed in the comparison
  // below.
  expect(new Set(evidence.map(({ source }) => source))).toEqual(new Set(SOUND_EVIDENCE_SOURCES));
  expect(evidence).toEqual(all.evidence.filter(({ week }) => week >= 25));
});

test('the sounds file is on record before it is handed out, with names only when asked', async () => {
  const events: CsvExportEvent[] = [];
  setExportAuditHook(async event => {
    events.push(event);
  });
  const evidence = [
    { student_id: 'ada', sound: 's', correct: false, at: '1', week: 2, source: 'QUIZ', ref: '1' },
  ] as const;
  // The matrix also has a child who is not among the children given to the file; that child gets
  // no row, hence rows: 1 in the event.
  const matrix = soundMatrix(evidence, ['gone', 'ada'], soundRows(), null);
  const make = (include_names: boolean) =>
    makeSoundsFile(matrix, [ada], ADULT, { include_names, cycle_no: 1 });

  const { file, table } = await make(false);
  // Three leading columns and 40 sounds make 43; the name column makes it 44.
  expect(table.header).toHaveLength(43);
  const [header, row] = (await file.text()).split('\r\n');
  expect(header).toMatch(/learner_code,tier,cycle_no,sound_s,sound_a,.*,sound_ar$/);
  // The single wrong answer fills sound_s, and the 39 commas after it leave the other 39 sounds
  // empty.
  expect(row).toBe(`ZLM-001,B2,1,NEEDS_WORK${','.repeat(39)}`);
  expect(file).toMatchObject({ name: 'sounds_by_child.csv', type: 'text/csv;charset=utf-8' });

  const named = await make(true);
  expect(named.table.rows[0]!.slice(0, 3)).toEqual(['ZLM-001', 'Ada', 'B2']);
  expect(named.table.header).toHaveLength(44);
  // One event for each file, in the order they were made; a missing or doubled event would change
  // the length and fail.
  expect(events).toMatchObject([
    {
      kind: 'CSV_EXPORT',
      by_seat: 'T1',
      by_roles: ['ADMIN'],
      include_names: false,
      range: { from: null, to: null },
      files: [{ name: 'sounds_by_child.csv', rows: 1 }],
    },
    { include_names: true },
  ]);
});
