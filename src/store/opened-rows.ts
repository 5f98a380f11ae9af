import { decryptRows, type Sealed } from './record-cipher.ts';

interface Row {
  readonly id: string;
  readonly enc: Sealed;
}

interface OpenedRow {
  readonly enc: Sealed;
  readonly record: unknown;
}

/** What each key has opened, by table and id. It goes with the key, once the store is locked. */
const openedBy = new WeakMap<CryptoKey, Map<string, OpenedRow>>();

/** The records of the rows. Every page reads whole tables, of which little has changed since the last one did. */
export async function openRows(
  key: CryptoKey,
  table: string,
  rows: readonly Row[],
): Promise<unknown[]> {
  const opened = openedBy.get(key) ?? new Map<string, OpenedRow>();
  openedBy.set(key, opened);
  const before = rows.map(({ id }) => opened.get(`${table}:${id}`));
  const isChanged = ({ enc }: Row, i: number) => before[i]?.enc !== enc;
  const records = (await decryptRows(key, table, rows.filter(isChanged))).values();
  return rows.map((row, i) => {
    if (!isChanged(row, i)) return before[i]!.record;
    const record = records.next().value;
    opened.set(`${table}:${row.id}`, { enc: row.enc, record });
    return record;
  });
}
