import { decryptRows, type Sealed } from './record-cipher.ts';

interface Row {
  readonly id: string;
  readonly enc: Sealed;
}

interface OpenedRow {
  readonly enc: Sealed;
  readonly record: unknown;
}

type OpenedTable = Map<string, OpenedRow>;

/** What each key has opened, by table and id. It goes with the key, once the store is locked. */
const openedBy = new WeakMap<CryptoKey, Map<string, OpenedTable>>();

/** The records of the rows. Every page reads whole tables, of which little has changed since the last one did. */
export async function openRows(
  key: CryptoKey,
  table: string,
  rows: readonly Row[],
): Promise<unknown[]> {
  const tables = openedBy.get(key) ?? new Map<string, OpenedTable>();
  const opened: OpenedTable = tables.get(table) ?? new Map();
  openedBy.set(key, tables.set(table, opened));
  const known = rows.map(({ id, enc }) => {
    const before = opened.get(id);
    return before?.enc === enc ? before : undefined;
  });
  const changed = rows.filter((_, i) => !known[i]);
  const records = (await decryptRows(key, table, changed)).values();
  return rows.map(({ id, enc }, i) => {
    if (known[i]) return known[i].record;
    const record = records.next().value;
    opened.set(id, { enc, record });
    return record;
  });
}
