/*
 * Mounts the team components in a browser and checks what adults read, what children see and what
 * a click does. Names, levels and roles are compared as text, while colours are read from computed
 * styles, so those tests need the real stylesheets. One class, `comets`, serves the badge and the
 * card tests.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { TeamLogo as Logo, Team } from '../../rules/model/team.ts';
import { mount } from '../../testing/mount.tsx';
import { BandMark } from './BandMark.tsx';
import { BuddyShape } from './BuddyShape.tsx';
import { bandKeyName } from './band-names.ts';
import { ClassCard } from './ClassCard.tsx';
import { StudentTeam } from './StudentTeam.tsx';
import { TeamBadge } from './TeamBadge.tsx';
import { TeamLogo } from './TeamLogo.tsx';
import { bandStyle } from './track-colors.ts';

/**
 * Level B2 reads F2 in short and Fundamental 2 in full, and the texts expected below rest on that.
 */
const comets: Team = {
  team_id: 'team-b2-club',
  cohort_id: 'club',
  name: 'Comets',
  level: 'B2',
  logo: { icon: 'star', color: 'BLUE' },
  created_at: '2025-01-04T09:00:00.000Z',
  updated_at: '2025-01-04T09:00:00.000Z',
  updated_by_device: 'laptop',
};

test('a badge names the class and, when asked, its level', async () => {
  mount(<TeamBadge team={comets} withLevel />);
  const badge = page.getByTestId('team-badge');
  // No space before the dot: the name and the level are separate elements, and only a style can
  // set them apart.
  await expect.element(badge).toHaveTextContent('Comets· F2');
  await expect.element(badge).toHaveAttribute('title', 'Comets · Fundamental 2');
});

test('a child without a class shows its level and that it is a mentor', async () => {
  mount(<StudentTeam team={null} level="INT" mentor />);
  const level = page.getByTestId('team-level-only');
  await expect.element(level).toHaveTextContent('INT');
  await expect.element(level).toHaveAttribute('title', 'Intermediate · not in a class yet');
  await expect.element(page.getByTestId('mentor-mark')).toHaveTextContent('Mentor');
});

test('a child with neither class nor level is said to be in none, or nothing is said', () => {
  expect(mount(<StudentTeam team={null} />).textContent).toBe('Not in a class yet');
  // With neither class nor level the component returns before it reaches the mentor mark, so
  // `mentor` has no effect here.
  expect(mount(<StudentTeam team={null} mentor empty={null} />).innerHTML).toBe('');
});

test('a card shows the role in place of the level, and no dot for nothing', () => {
  const text = (card: Parameters<typeof mount>[0]) => mount(card).textContent;
  expect(text(<ClassCard level="B2" team={comets} />)).toBe('CometsF2');
  expect(text(<ClassCard level="B2" team={comets} {...{ role: 'Reader' }} />)).toBe('CometsReader');
  // `noLevel` drops F2, and a badge that counts 0 is not drawn; otherwise the text would end in a
  // 0.
  expect(text(<ClassCard level="B2" team={comets} noLevel badge={{ n: 0 }} />)).toBe('Comets');
  expect(text(<ClassCard level={null} label="No class" badge={{ n: 3 }} />)).toBe('No class3');
});

test('a card is picked by its head and its ground, not by a control on it', async () => {
  const pick = vi.fn();
  const host = mount(
    <ClassCard level="B2" team={comets} onpick={pick} selected data-testid="card">
      <p>8 children</p>
      <button type="button">Open</button>
    </ClassCard>,
  );
  // This click bubbles up to the section too, where it is ignored because it comes from a button.
  await page.getByRole('button', { name: 'Open' }).click();
  expect(pick).not.toHaveBeenCalled();
  await page.getByText('8 children').click();
  expect(pick).toHaveBeenCalledTimes(1);
  // The head button and the section both hear this click, yet the count rises only from 1 to 2.
  await page.getByRole('button', { name: 'Comets', pressed: true }).click();
  expect(pick).toHaveBeenCalledTimes(2);
  // An attribute the card does not know itself goes to the outer section, not to the pick button.
  expect(host.querySelector('[data-testid=card]')).toBe(host.firstElementChild);
});

test('a logo that this version does not know is an empty ring in its colour', () => {
  // The cast is needed because `rocket` is not in the icon type; the colour is a known one, so the
  // ring still has its edge.
  const logo = { icon: 'rocket', color: 'RED' } as unknown as Logo;
  const badge = mount(<TeamLogo logo={logo} label="Rockets" />).firstElementChild!;
  expect(badge.querySelectorAll('path')).toHaveLength(0);
  expect(getComputedStyle(badge).borderColor).toBe('rgb(220, 38, 38)');
});

test('on a band of its own colour the yellow triangle is dark and every other mark white', () => {
  const fills = (['B1', 'B2', 'INT', 'ADV'] as const).map(
    band => getComputedStyle(mount(<BandMark band={band} onBand />).querySelector('svg')!).fill,
  );
  const white = 'rgb(255, 255, 255)';
  // The order follows the list of tracks above, so the dark fill in third place belongs to INT.
  expect(fills).toEqual([white, white, 'rgb(17, 24, 39)', white]);
});

test('the big screen speaks of shapes and of the Book Circle, never of levels', async () => {
  const host = mount(
    <>
      <BuddyShape team="CIRCLE" />
      <BuddyShape team="ADV" />
    </>,
  );
  await expect
    .element(page.getByRole('img', { name: 'Book Circle' }))
    .toHaveAttribute('data-team', 'book');
  await expect.element(page.getByRole('img', { name: 'diamond' })).toBeVisible();
  // Looks for the code as a whole word in capitals; the lower-case colour variable `--adv` in the
  // mark's fill does not count.
  expect(host.innerHTML).not.toMatch(/\bADV\b/);
  // Only the part before the first dash is translated: `B1-2` keeps its 2, and `WHOLE` is not a
  // band, so that key comes back unchanged.
  expect(['B1-2', 'INT', 'WHOLE-1'].map(bandKeyName)).toEqual(['circle-2', 'triangle', 'WHOLE-1']);
});

test('an element with the style of a track has its colours', () => {
  // `bandStyle` gives declarations as text, and `--band-fg` must be among them for the colour to
  // resolve. The result is the same dark tone as the INT mark has on its band.
  const host = mount(<p style={`${bandStyle('INT')}; color: var(--band-fg)`}>Drummers</p>);
  expect(getComputedStyle(host.firstElementChild!).color).toBe('rgb(17, 24, 39)');
});
