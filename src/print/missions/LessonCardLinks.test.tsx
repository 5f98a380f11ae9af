/*
 * Checks in a browser when the row of print links appears and what it holds. The cases vary three
 * things: which lesson each slot has reached, which blocks the plan enables, and which classes
 * have their lesson set to null.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { everySlot } from '../../rules/course/plan/lessons/lessons-by-slot.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { mount } from '../../testing/mount.tsx';
import { LessonCardLinks } from './LessonCardLinks.tsx';

test('certificates are needed where most classes with a lesson that day have their show', async () => {
  const levels = ['B1', 'B2', 'INT'] as const;
  const teams = levels.map(level => aClass({ team_id: `class-${level}`, name: level, level }));
  const behind = seasonRegistry.lessonOf('SEASON_A', 'L03');
  const show = seasonRegistry.lessonOf('SEASON_A', 'L12');
  // Only the B1 slot has reached the show. While all three classes have a lesson that is one of
  // three, too few for certificates.
  const someBehind = { ...everySlot(behind), B1: show };
  const rounds = aPlan([aBlock('station_split')]);
  // The part after the @ is a `team_id`, and null takes that class out of the count. With B2 and
  // INT gone, B1 is one of one, which is most.
  const withoutLesson = { 'station_split-1@class-B2': null, 'station_split-1@class-INT': null };
  const links = (plan: typeof rounds, lessons = someBehind) =>
    mount(<LessonCardLinks lessons={lessons} plan={plan} club={{ teams, students: [] }} />);
  const certificates = page.getByRole('link', { name: 'Certificates' });
  links(rounds);
  // Its lesson waits for a session with group rounds.
  links(aPlan([aBlock('learning_game')]), everySlot(show));
  // This wait must come first: a page on which nothing is drawn yet would have no certificates
  // either.
  await expect.element(page.getByTestId('lesson-cards').first()).toBeVisible();
  expect(certificates.elements()).toEqual([]);
  links({ ...rounds, lessons: withoutLesson });
  await expect.element(certificates).toBeVisible();
});

test('a child whose class has no lesson that day is nobody’s partner', async () => {
  const levels = ['INT', 'ADV'] as const;
  const teams = levels.map(level => aClass({ team_id: level, name: level, level }));
  const students = levels.map(level => aChild({ student_id: level, team_id: level }));
  const lessons = everySlot(seasonRegistry.lessonOf('SEASON_A', 'L03'));
  const plan = { ...aPlan([aBlock('station_split')]), lessons: { 'station_split-1@INT': null } };
  mount(<LessonCardLinks lessons={lessons} plan={plan} club={{ teams, students }} />);
  const note = page.getByTestId('only-child');
  // The pattern starts at ADV, so a note that opened with INT fails, though that class has one
  // child too.
  await expect.element(note).toHaveTextContent(/^ADV: only one child\. .* sits near an adult\.$/);
});

test('with its group rounds hidden a lesson waits, and so do its cards', async () => {
  const lessons = everySlot(seasonRegistry.lessonOf('SEASON_A', 'L03'));
  for (const enabled of [false, true]) {
    const plan = aPlan([aBlock('station_split', { enabled }), aBlock('learning_game')]);
    mount(<LessonCardLinks lessons={lessons} plan={plan} club={{ teams: [], students: [] }} />);
  }
  const links = page.getByTestId('lesson-cards');
  // The row waited for belongs to the plan mounted last, the one with its rounds enabled. A count
  // of one then leaves no room for a row from the hidden rounds.
  await expect.element(links.last()).toHaveTextContent('Card #3A (INT)');
  expect(links.elements()).toHaveLength(1);
});
