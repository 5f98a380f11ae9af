/*
 * Checks the guides' texts against the application they describe. The strings of all guides listed
 * here are gathered and split into pieces once, and the tests then compare the pieces with the
 * navigation, the source of the screens and the teaching moves. A guide that is missing from the
 * list goes unchecked.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { textPieces } from '../../content/guides/guide-text.ts';
import { VRNH_PREFILL_HELP } from '../../content/guides/help/assessment-help.ts';
import { helpSections } from '../../content/guides/help/help-sections.ts';
import { ROUTINE_TIPS } from '../../content/guides/routine-tips.ts';
import { TEACHING_MOVES } from '../../content/guides/teaching-moves.ts';
import { volunteerGuide } from '../../content/guides/volunteer-guide.ts';
import { locateNav, NAV_GROUPS } from '../../shell/routing/nav-table.ts';

/* A button that is renamed, or a tab that moves, must not leave the guides pointing at nothing. */

function textsIn(value: unknown): string[] {
  // Walks arrays and objects to any depth and returns every string, ids included; numbers,
  // booleans and null give nothing.
  if (typeof value === 'string') return [value];
  return typeof value === 'object' && value ? Object.values(value).flatMap(textsIn) : [];
}

const GUIDES = [
  helpSections(10),
  volunteerGuide(10),
  ROUTINE_TIPS,
  TEACHING_MOVES,
  VRNH_PREFILL_HELP,
];
const PIECES = textsIn(GUIDES).flatMap(textPieces);
/**
 * Everything but plain words: the texts of links and of bold names.
 */
const NAMED = PIECES.filter(({ kind }) => kind !== 'words').map(({ text }) => text);

function screenSources(): string {
  const source = new URL('../../', import.meta.url);
  // Leaves out tests, content and any path with 'guides' in it; otherwise a name would be found in
  // the very guide that uses it. White space is squeezed below, so a label that is broken over two
  // lines still matches.
  return readdirSync(source, { recursive: true, encoding: 'utf8' })
    .filter(path => /(?<!\.test)\.tsx?$/.test(path) && !/^(content|testing)\b|guides/.test(path))
    .map(path => readFileSync(new URL(path, source), 'utf8'))
    .join()
    .replace(/\s+/g, ' ');
}

test('every menu path is one of the navigation', () => {
  const paths = NAV_GROUPS.flatMap(group => group.tabs.map(tab => `${group.label} › ${tab.label}`));
  const named = NAMED.filter(text => text.includes(' › '));
  // Makes sure that paths were found at all, since the check below would also pass on an empty
  // list.
  expect(named).toContain('Settings › Audit log');
  // Only the group and tab are compared: 'A › B › C' is checked as 'A › B'.
  const tabOf = (path: string) => path.split(' › ').slice(0, 2).join(' › ');
  expect(named.filter(path => !paths.includes(tabOf(path)))).toEqual([]);
});

test('every button and heading that is named is written in a screen', () => {
  const sources = screenSources();
  // Of a menu path only the last step is looked for, so 'Settings › Audit log' needs 'Audit log'
  // in a screen.
  const labels = NAMED.map(text => text.split(' › ').at(-1)!);
  const missing = labels.filter(label => !sources.includes(label));
  // This phrase contains the 10 minutes passed in above, so no screen has it word for word. The
  // exact list also fails if the phrase leaves the guides or turns up twice.
  expect(missing).toEqual(['locks itself after 10 minutes']);
});

test('every link leads to a page, and no mark is left open', () => {
  const links = PIECES.flatMap(piece => (piece.kind === 'link' ? [piece.path.split('?')] : []));
  const paths = links.map(([path = '']) => path);
  // '/cards' is let through without a place in the navigation.
  expect(paths.filter(path => path !== '/cards' && !locateNav(path))).toEqual([]);
  const sections = links.flatMap(([, query]) => new URLSearchParams(query).get('section') ?? []);
  const moves = TEACHING_MOVES.map(({ id }) => id);
  // A `section` in a link must be the id of a teaching move, whichever page the link leads to.
  expect(sections.filter(section => !moves.includes(section))).toEqual([]);
  // A star or a '](' left in plain words means that a mark was not closed and would show on the
  // page.
  expect(PIECES.filter(({ kind, text }) => kind === 'words' && /\*|\]\(/.test(text))).toEqual([]);
});
