import { utf8Bytes } from '../../../base/bytes.ts';
import { crc32 } from '../../../base/crc32.ts';
import { uuidv7 } from '../../../base/ids.ts';
import { seededRandom } from '../../../base/seeded-random.ts';

/**
 * The id of a club's session on a day. Every device works out the same one, so that a session which two of them have made
 * is one in a merge. A day whose session was deleted gets the next id. Ids sort like the dates.
 */
export function sessionIdOf(clubId: string, date: string, deletedIds: readonly string[]): string {
  for (let number = 0; ; number += 1) {
    const random = seededRandom(crc32(utf8Bytes(`${clubId} ${number}`)));
    const bytes = Uint8Array.from({ length: 10 }, () => random() * 256);
    const id = uuidv7(Date.parse(date), bytes);
    if (!deletedIds.includes(id)) return id;
  }
}
