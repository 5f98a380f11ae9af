/** Why a backup runs: the first unlock of the day, the end of a session, or a press of the button. */
export type BackupTrigger = 'DAILY' | 'SESSION_END' | 'MANUAL';
