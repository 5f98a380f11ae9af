/*
 * Runs `joiningNotes` and `sameLogoNotes` on small clubs and matches the sentences they return. A
 * move is not written into the children's `team_id` but given in a map from child to new class,
 * because `joiningNotes` compares the club as it was with the moves. The lists are compared whole,
 * so an empty list means that no note of another kind slipped in either.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { ChildLevel } from '../../model/student.ts';
import { joiningNotes, sameLogoNotes } from './joining-notes.ts';

const WEEK_9 = { sessions: [sessionOfWeek(9)], today: saturdayOf(9) };
const FIRST_DAY = { sessions: [sessionOfWeek(1)], today: saturdayOf(1) };

// Three L0 children are the smallest group that gets the “New class” note, so two give none.
// Moon's row needs just one child, as an empty class is told of before beginners are counted. On
// the first day the next lesson is lesson 1, which gives no note.
test.each([
  [
    'three who know no letter join others',
    3,
    'L0',
    'sun',
    WEEK_9,
    [/^Sunrise .* SA-F1-L09.*: new 0, new 1 and new 2\. .*“New class”/],
  ],
  ['two join others', 2, 'L0', 'sun', WEEK_9, []],
  ['three who know letters join others', 3, 'L1', 'sun', WEEK_9, []],
  ['one comes to an empty class', 1, 'L1', 'moon', WEEK_9, [/^Moon was empty .* lesson 1/]],
  ['the first lesson is still to come', 3, 'L0', 'moon', FIRST_DAY, []],
] as const)('beginners are thought of when %s', (_, count, level, team_id, day, notes) => {
  const children = Array.from({ length: count }, (__, i) => `new ${i}`);
  const students = [
    aChild({ student_id: 'ada', team_id: 'sun' }),
    ...children.map(student_id =>
      aChild({ student_id, display_name: student_id, current_level: level as ChildLevel }),
    ),
  ];
  const teams = ['Sunrise', 'Moon'].map(name =>
    aClass({ team_id: name === 'Moon' ? 'moon' : 'sun', name }),
  );
  const joining = new Map(children.map(id => [id, team_id] as const));
  const found = joiningNotes(
    { club: aClub(), students, teams, sessions: day.sessions },
    joining,
    day.today,
  );
  expect(found).toEqual(notes.map(note => expect.stringMatching(note)));
});

test.each([
  ['sun', 'moon', [/^moon goes on with SA-F1-L09, but sun was at SA-F1-L03\./]],
  ['moon', 'sun', []],
])('whoever goes from %s to %s misses no lesson unnoticed', (from, to, notes) => {
  const lessons = {
    'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L02' },
    'station_split-1@moon': { pack: 'SEASON_A', lesson: 'L08' },
  } as const;
  // The session of week 8 gave sun L02 and moon L08, so they go on with L03 and L09. Going from
  // moon to sun gives no note, as the former class is further on.
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const teams = ['sun', 'moon'].map(id => aClass({ team_id: id, name: id }));
  // The third child moves while the first two stay, so neither class is emptied.
  const students = ['sun', 'moon', from].map((team_id, i) =>
    aChild({ student_id: `child ${i}`, team_id }),
  );
  const club = { club: aClub(), students, teams, sessions: [sessionOfWeek(8, {}, { club_plan })] };
  const found = joiningNotes(club, new Map([['child 2', to]]), saturdayOf(9));
  expect(found).toEqual(notes.map(note => expect.stringMatching(note)));
});

test('a class that its last child leaves can be deleted, unless a paused one is still in it', () => {
  const teams = ['sun', 'moon'].map(id => aClass({ team_id: id, name: id }));
  const notesWith = (active: boolean) => {
    const students = [
      aChild({ student_id: 'ada', team_id: 'sun' }),
      aChild({ student_id: 'obi', team_id: 'moon' }),
      aChild({ student_id: 'uju', team_id: active ? 'sun' : 'moon', active }),
    ];
    const club = { club: aClub(), students, teams, sessions: [] };
    return joiningNotes(club, new Map([['obi', 'sun']]), saturdayOf(1));
  };
  expect(notesWith(true)).toEqual([expect.stringMatching(/^moon has no children left/)]);
  expect(notesWith(false)).toEqual([]);
});

test('a class that was just made is told from the one with its logo', () => {
  const sunrise = aClass();
  const made = aClass({ team_id: 'made', name: 'Sunrise 2' });
  // The logos match both ways, but Sunrise was there before, so the new class alone gets the note.
  expect(sameLogoNotes([sunrise], [sunrise, made])).toEqual([
    expect.stringMatching(/^Sunrise 2 has the same logo as Sunrise\./),
  ]);
  const deleted = { ...sunrise, deleted_at: '2026-01-10T10:00:00.000Z' };
  expect(sameLogoNotes([deleted], [deleted, made])).toEqual([]);
  expect(sameLogoNotes([sunrise, made], [sunrise, made])).toEqual([]);
});
