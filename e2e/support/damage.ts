import type { Page } from 'playwright-core';

/** Cuts the last byte off the first stored row of a table. */
export const damageRow = (page: Page, table: string) =>
  page.evaluate(async name => {
    const done = <T>(request: IDBRequest<T>) =>
      new Promise<T>(resolve => request.addEventListener('success', () => resolve(request.result)));
    const database = await done(indexedDB.open('quorvel'));
    const rows = database.transaction(name, 'readwrite').objectStore(name);
    const [row] = await done(rows.getAll(null, 1));
    await done(rows.put({ ...row, enc: row.enc.slice(0, -1) }));
    database.close();
  }, table);
