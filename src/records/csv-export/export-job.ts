/*
 * Runs an export through its steps: choose, PIN if names are wanted, making, then ready. A failure
 * leads back to choose with a message. The state is one signal replaced as a whole, so a component
 * that reads it while rendering follows along by itself.
 */
import { signal } from '@preact/signals';
import { formatDate, localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { makeCohortProgressFile, makeCsvFiles } from '../../data/records/csv-files.ts';
import type { MadeFile } from '../../data/records/hand-out.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { CsvFile } from '../../rules/records/csv/csv-file.ts';
import type { Exporter } from '../../rules/records/csv/export-entry.ts';
import type { DateRange } from '../../rules/records/date-range.ts';
import { session } from '../../shell/session/session.ts';
import type { ExportFileName } from './file-texts.ts';

/** What the adult asked for, fixed at the press: a box ticked later changes nothing in it. */
export type ExportOrder =
  | { kind: 'all'; include_names: boolean; range: DateRange }
  | { kind: 'cohort'; include_names: boolean; include_alumni: boolean };

export type ExportedFile = MadeFile<CsvFile<ExportFileName>>;

/**
 * The order travels with every step after choose, and files exist only in ready, so neither can be
 * read too early.
 */
export type ExportState =
  | { step: 'choose'; error: string | null }
  | { step: 'pin' | 'making'; order: ExportOrder }
  | { step: 'ready'; order: ExportOrder; files: ExportedFile[] };

/** One export from the press to its files. Nothing is kept between two: each asks for its own PIN. */
export class ExportJob {
  readonly #club: Cohort;
  readonly #state = signal<ExportState>({ step: 'choose', error: null });

  constructor(club: Cohort) {
    this.#club = club;
  }

  get state(): ExportState {
    return this.#state.value;
  }

  start(order: ExportOrder): void {
    // A second press is dropped once an order is under way.
    if (this.state.step !== 'choose') return;
    if (order.include_names) this.#state.value = { step: 'pin', order };
    else void this.#make(order);
  }

  /**
   * An arrow field, like chooseAgain, because both are passed on as bare callbacks and would lose
   * this as methods. Outside the PIN step it does nothing.
   */
  readonly pinAccepted = (): void => {
    if (this.state.step === 'pin') void this.#make(this.state.order);
  };

  readonly chooseAgain = (): void => {
    this.#state.value = { step: 'choose', error: null };
  };

  async #make(order: ExportOrder): Promise<void> {
    const { teacher } = session;
    // The files are made in the name of a signed-in teacher; without one no step is taken.
    if (!teacher) return;
    // Set before the first await, so the guard in start already holds when the press returns.
    this.#state.value = { step: 'making', order };
    try {
      const files = await makeFiles(this.#club, teacher, order);
      this.#state.value = { step: 'ready', order, files };
    } catch (error) {
      // The order is given up here; the ticked boxes live outside the job and stay as they were.
      this.#state.value = { step: 'choose', error: messageOf(error) };
    }
  }
}

async function makeFiles(club: Cohort, by: Exporter, order: ExportOrder): Promise<ExportedFile[]> {
  if (order.kind === 'all') return makeCsvFiles(club, by, order);
  // Wrapped in an array so that both kinds of order end in the same list. The day is taken when
  // the file is made, not when the page was opened.
  return [await makeCohortProgressFile(club, by, { ...order, today: localDate() })];
}

/** `from 7 Mar 2026 · codes only, no names` */
export function orderText(order: ExportOrder): string {
  const names = order.include_names ? 'with names' : 'codes only, no names';
  if (order.kind === 'all') return `${rangeText(order.range)} · ${names}`;
  return `By entry cohort${order.include_alumni ? ', with alumni' : ''} · ${names}`;
}

/**
 * A missing end is open: only from gives “from 7 Mar 2026”, only to gives “up to 7 Mar 2026”, and
 * neither gives “all dates”.
 */
function rangeText({ from, to }: DateRange): string {
  if (from && to) return `${formatDate(from)} to ${formatDate(to)}`;
  if (from) return `from ${formatDate(from)}`;
  return to ? `up to ${formatDate(to)}` : 'all dates';
}
