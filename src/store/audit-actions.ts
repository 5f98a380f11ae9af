/** What the activity log can tell, in the order in which screens offer it, with its words. */
export const AUDIT_ACTION_LABELS = {
  PIN_LOCKOUT: 'Too many wrong PINs',
  EXPORT_QR: 'Sent data by QR codes',
  EXPORT_FILE: 'Saved or shared a data file',
  EXPORT_CSV: 'Made CSV files',
  IMPORT_MERGE: 'Imported from another device',
  STUDENT_DELETE: 'Deleted a child',
  DEVICE_WIPE: 'Erased all data on this device',
  TEACHER_ADD: 'Added a teacher',
  TEACHER_UPDATE: "Changed a teacher's profile",
  TEACHER_DELETE: 'Deleted a teacher',
  PIN_CHANGE: 'Set a new PIN',
  GROUP_OVERRIDE: "Changed a child's level",
  PROMOTION_DECISION: 'Decided on moving up',
  SPLIT_BASE: 'Split the base',
  UNSPLIT_BASE: 'Back to three levels',
  SEAT_GROUP_CHANGE: 'Changed which level a seat teaches',
  SPLIT_TRACKS: 'Split Fundamental into F1 and F2',
  STORY_REVIEW: 'Reviewed a story',
  CHILD_RECORDS_EXPORT: "Exported a child's records",
  REPORT_EXPORT: 'Printed or saved the summary report',
  AUDIT_LOG_EXPORT: 'Saved the activity log',
  CLOUD_UPLOAD: 'Uploaded to the cloud',
  FAMILY_CARD: 'Made a card for a family',
  EXPORT_PLAIN_JSON: 'Saved an unencrypted backup (.json)',
  SESSION_DELETE: 'Deleted a session',
  CYCLE_START: 'Started the next cycle',
  STORY_IMPORT: 'Added story packs',
  STORY_DELETE: 'Deleted an added story',
  TEAM_SAVE: 'Saved a class',
  TEAM_DELETE: 'Deleted a class',
} as const;

/**
 * Derived from the labels, so an action can't be logged without words for it. Entries in the log
 * keep the key itself: the words can be changed freely, but a renamed key would leave older
 * entries with an action that has no label.
 */
export type AuditAction = keyof typeof AUDIT_ACTION_LABELS;

/**
 * Object.keys() keeps the order of the literal for names like these, so PIN_LOCKOUT comes first
 * and TEAM_DELETE last; the cast is needed as it returns plain strings.
 */
export const AUDIT_ACTIONS = Object.keys(AUDIT_ACTION_LABELS) as readonly AuditAction[];
