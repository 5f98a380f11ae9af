/** What a build is made with; `.env` files or the environment of `npm run build` set it. */

// The backup server's address, VITE_CLOUD_BACKUP_ADDRESS, is read in data/sync/cloud-backup/.

/** Lending levelled paper books. */
export const BOOK_BANK: boolean = import.meta.env.VITE_BOOK_BANK === 'on';

/** Reading buddies in the class timeline's navigation. */
export const READING_BUDDIES: boolean = import.meta.env.VITE_READING_BUDDIES === 'on';

/** Exchanging backups between a club's devices through a sync server of its own. */
export const CLOUD_SYNC: boolean = import.meta.env.VITE_CLOUD_SYNC === 'on';

/** The address of the hosted copy, which families open from a link or a printed code; empty without one. */
export const HOSTED_ADDRESS: string = import.meta.env.VITE_HOSTED_ADDRESS ?? '';

/** The address of the online story library; empty without one. */
export const ONLINE_LIBRARY_ADDRESS: string = import.meta.env.VITE_ONLINE_LIBRARY_ADDRESS ?? '';

/** The address of the folder that holds the song pack online; empty without one. */
export const SONG_PACK_ADDRESS: string = import.meta.env.VITE_SONG_PACK_ADDRESS ?? '';

const demoPin: string = import.meta.env.VITE_DEMO_PIN ?? '';

/**
 * Set in demo builds only, which offer sample data and type this PIN by themselves. The comparison with the empty
 * text is worked out while building, and leaves all that out of other builds.
 */
export const DEMO_PIN: string = demoPin !== '' && /^\d{6}$/.test(demoPin) ? demoPin : '';
