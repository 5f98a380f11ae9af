/**
 * Why a backup runs: the first unlock of the day, the end of a session, changes that the last one lacks, or
 * a press of the button.
 */
export type BackupTrigger = 'DAILY' | 'SESSION_END' | 'CATCH_UP' | 'MANUAL';
