/*
 * Checks the class editor's rules without any storage: which values are refused and with which
 * errors, what a new class looks like, which children a change of level takes along, and when a
 * class may be deleted. One set of valid fields serves throughout, and single cases replace only
 * what they test.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import type { Team } from '../../model/team.ts';
import {
  deleteTeam,
  newTeam,
  type TeamFields,
  updateTeam,
  validateTeamFields,
} from './team-edits.ts';

const NOW = { now: '2026-02-01T10:00:00.000Z', device_id: 'device-2' };
/**
 * The blanks around the name are there to be cleaned away, and B2 differs from the level of the
 * class below, so that saving these fields changes its level.
 */
const FIELDS: TeamFields = { name: ' Stars ', level: 'B2', logo: { icon: 'star', color: 'BLUE' } };
const sunrise = aClass();
const deleted: Team = { ...sunrise, deleted_at: NOW.now };

// The columns are the case, the fields that differ from the valid ones, the stored classes, the id
// of the edited class and the expected errors in their exact order.
test.each<[string, Partial<TeamFields>, Team[], string | null, string[]]>([
  ['a good class', {}, [sunrise], null, []],
  ['20 letters', { name: 'ọ'.repeat(20) }, [], null, []],
  ['21 letters', { name: 'ọ'.repeat(21) }, [], null, ['NAME_TOO_LONG']],
  ['the name of another class', { name: 'sunrise' }, [sunrise], null, ['NAME_TAKEN']],
  ['its own name', { name: 'sunrise' }, [sunrise], 'class-1', []],
  ['the name of a deleted class', { name: 'Sunrise' }, [deleted], null, []],
  [
    'nothing filled in',
    { name: ' ', level: null, logo: null },
    [],
    null,
    ['NO_NAME', 'BAD_LEVEL', 'BAD_LOGO'],
  ],
])('%s is checked', (_, fields, teams, editedId, errors) => {
  expect(validateTeamFields({ ...FIELDS, ...fields }, teams, editedId)).toEqual(errors);
});

test('a new class has a cleaned name and the stamps of its making', () => {
  const made = newTeam(FIELDS, [], { team_id: 'class-2', cohort_id: 'club-1', ...NOW });
  expect(made).toMatchObject({ ok: true, team: { name: 'Stars', created_at: NOW.now } });
});

test('a class that changes its level takes all its members along, paused ones too', () => {
  // Only the first two should change: the third already has the group of the new level, and the
  // fourth is in another class.
  const children = [
    aChild({ student_id: 'ada', team_id: 'class-1', current_group: 'UGO_A1' }),
    aChild({ student_id: 'paused', team_id: 'class-1', current_group: 'UGO_A1', active: false }),
    aChild({ student_id: 'there', team_id: 'class-1', current_group: 'UGO_A2' }),
    aChild({ student_id: 'other', team_id: 'class-9', current_group: 'UGO_A1' }),
  ];
  const saved = updateTeam(sunrise, FIELDS, [sunrise], children, NOW);
  expect(saved).toMatchObject({ ok: true, levelChanged: true, team: { level: 'B2' } });
  // A list must match in length too, so a third child among the members would fail here.
  expect(saved.ok && saved.members).toMatchObject([
    { student_id: 'ada', current_group: 'UGO_A2', group_assigned_at: NOW.now },
    { student_id: 'paused', current_group: 'UGO_A2' },
  ]);
  // B1 is the level that the class already has, so only its name changes and no child needs
  // saving.
  const renamed = updateTeam(sunrise, { ...FIELDS, level: 'B1' }, [sunrise], children, NOW);
  expect(renamed).toMatchObject({ levelChanged: false, members: [] });
});

test('a class can only be deleted when no child is left in it, not even a paused one', () => {
  const paused = aChild({ team_id: 'class-1', active: false });
  expect(deleteTeam(sunrise, [paused], NOW)).toBeNull();
  expect(deleteTeam(sunrise, [aChild()], NOW)).toMatchObject({ deleted_at: NOW.now });
});
