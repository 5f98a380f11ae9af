/*
 * Turns the end of a story round into a single HTML file that a class can keep. classPageOf
 * gathers plain data from the game state, the story and a date, and classPageHtml and
 * classPageFileName both work from that data. Texts stay raw in ClassPage and are escaped only
 * while the HTML is written.
 */
import type { ClassGameState } from './class-game-play.ts';
import type { NextRound } from './correct-next.ts';
import { roundNotes } from './game-notes.ts';

/** The page that the class takes home: the story it corrected, and how the class goes on. */
export interface ClassPage {
  readonly title: string;
  readonly story: readonly string[];
  readonly lines: readonly string[];
  /** Local date, `2026-03-07`. */
  readonly date: string;
}

export function classPageOf(
  state: Pick<ClassGameState, 'round' | 'notes'>,
  { title, story }: Pick<NextRound, 'title' | 'story'>,
  date: string,
): ClassPage {
  // Only notes of the state's current round get in, in typing order, so the state must still stand
  // at the story's round.
  return { title, story, lines: roundNotes(state).map(({ text }) => text), date };
}

export function classPageFileName({ date }: Pick<ClassPage, 'date'>): string {
  return `our-class-page-${date}.html`;
}

/** One file without scripts or pictures: any phone opens it, without a network. */
export function classPageHtml({ title, story, lines, date }: ClassPage): string {
  return [
    '<!doctype html>',
    '<html lang="en"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">',
    `<title>Our class page · ${escapeHtml(title)}</title>`,
    '<style>body{font:1.4rem/1.6 Andika,"Comic Sans MS",sans-serif;color:#1f2430;background:#fff;max-width:42rem;margin:2rem auto;padding:0 1rem}',
    'h1{font-size:2rem}h2{font-size:1.3rem;color:#2b3a67}.ours p{border-left:6px solid #f2b134;padding-left:.75rem}footer{font-size:1rem;color:#545b6b}</style>',
    '</head><body>',
    `<h1>${escapeHtml(title)}</h1>`,
    `<section>${paragraphs(story)}</section>`,
    `<h2>What happened next: our class wrote</h2><section class="ours">${paragraphs(lines)}</section>`,
    `<footer>Our class page · ${escapeHtml(date)} · Zembri Lumbrel</footer>`,
    '</body></html>',
  ].join('\n');
}

/**
 * The ampersand goes first: after the others it would turn "&lt;" into "&amp;lt;". Single quotes
 * stay as they are.
 */
export function escapeHtml(text: string): string {
  return text
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replaceAll('"', '&quot;');
}

/**
 * An empty list gives an empty string, so the section around it stays.
 */
function paragraphs(texts: readonly string[]): string {
  return texts.map(text => `<p>${escapeHtml(text)}</p>`).join('');
}
