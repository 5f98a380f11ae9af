import { appendFileSync, existsSync, readFileSync } from 'node:fs';

/** What the application is to reach: a figure meets its goal when it is no larger than `most`. */
const GOALS = {
  lockScript: { row: 'script before the lock screen', most: 58, unit: 'KB' },
  lockScreen: { row: 'lock screen usable, slowed 4 times', most: 400, unit: 'ms' },
  pageScript: { row: "a page's own script", most: 100, unit: 'KB' },
  screen: { row: 'a screen with 500 children, complete', most: 250, unit: 'ms' },
  tap: { row: 'nine grid taps in ten, slowed 6 times', most: 14, unit: 'ms' },
  read: { row: 'reading 5,000 records', most: 1.4, unit: 'times' },
  merge: { row: 'merging into an empty device', most: 1.8, unit: 'times' },
  mergeAgain: { row: 'merging again, nothing new', most: 0.9, unit: 'times' },
  key: { row: 'a key on the projector', most: 40, unit: 'ms' },
  press: { row: 'a press on a phone, through the helper', most: 60, unit: 'ms' },
  frame: { row: 'nine story frames in ten, slowed 4 times', most: 16, unit: 'ms' },
  familyLink: { row: "a family's link until the first sound", most: 3500, unit: 'ms' },
  update: { row: 'download after a change to one page', most: 50, unit: 'KB' },
  package: { row: 'the offline package', most: 35, unit: 'MB' },
};

/** Prints a figure with its goal, and keeps it for the table that `npm run bench` ends with. */
export function report(goal, what, figure) {
  const { most, unit } = GOALS[goal];
  console.log(`${what}: ${figureText(figure, unit)} (goal: ${most} ${unit})`);
  const file = process.env.BENCH_FIGURES;
  if (file) appendFileSync(file, `${JSON.stringify({ goal, what, figure })}\n`);
}

export function readFigures(file) {
  if (!existsSync(file)) return [];
  const lines = readFileSync(file, 'utf8').trimEnd().split('\n');
  return lines.map(line => JSON.parse(line));
}

/** One line a goal. Where it has several figures, the worst stands for it. */
export function goalTable(figures, { everyGoal }) {
  const lines = Object.entries(GOALS).flatMap(([goal, { row, most, unit }]) => {
    const own = figures.filter(figure => figure.goal === goal);
    if (own.length === 0) return everyGoal ? [[row, `${most} ${unit}`, '', 'NOT MEASURED']] : [];
    const worst = own.reduce((a, b) => (b.figure > a.figure ? b : a));
    const missed = own.filter(({ figure }) => figure > most).length;
    const verdict = missed > 0 ? 'MISSED' : 'met';
    const among = ` by ${missed || 'all'} of ${own.length}; worst: ${worst.what}`;
    const result = own.length > 1 ? verdict + among : verdict;
    return [[row, `${most} ${unit}`, figureText(worst.figure, unit), result]];
  });
  return inColumns([['row', 'goal', 'figure', 'result'], ...lines]);
}

/** The value that this share of the values stays within: 0.5 is the middle one. */
export function within(share, values) {
  return [...values].sort((a, b) => a - b)[Math.round((values.length - 1) * share)];
}

function figureText(figure, unit) {
  const decimals = unit === 'times' ? 2 : figure < 100 ? 1 : 0;
  return `${figure.toFixed(decimals)} ${unit}`;
}

function inColumns(lines) {
  const widthOf = column => Math.max(...lines.map(cells => cells[column].length));
  const padded = cells => cells.map((cell, column) => cell.padEnd(widthOf(column)));
  return lines.map(cells => padded(cells).join('  ').trimEnd()).join('\n');
}
