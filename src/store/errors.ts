/** The store's failures. Screens show the message after their own words ("Could not save: …"). */

export class LockedError extends Error {
  override name = 'LockedError';
  constructor() {
    super('The data store is locked. Unlock with a teacher PIN first.');
  }
}

export class WrongPinError extends Error {
  override name = 'WrongPinError';
  constructor() {
    super('Wrong PIN.');
  }
}

export class ConsentRequiredError extends Error {
  override name = 'ConsentRequiredError';
  constructor(studentId: string) {
    super(
      `Student ${studentId} cannot be saved without verified guardian consent and a consent form reference.`,
    );
  }
}

export const CHILD_GONE = 'This child is not on this device.';

/** A parent took back consent: nothing of the child may be stored on this device again. */
export class ChildGoneError extends Error {
  override name = 'ChildGoneError';
  constructor() {
    super(CHILD_GONE);
  }
}

/** A stored row does not decrypt. `cause` is the cipher's own error, which has no message. */
export class DamagedRecordError extends Error {
  override name = 'DamagedRecordError';
  constructor(cause: unknown) {
    super('A record on this device is damaged. Ask an admin to restore the last backup.', {
      cause,
    });
  }
}

export class NotInitializedError extends Error {
  override name = 'NotInitializedError';
  constructor() {
    super('This device has not been set up yet.');
  }
}

export class StoreValidationError extends Error {
  override name = 'StoreValidationError';
}

/** Another window keeps the database open, so it can be neither deleted nor upgraded. */
export class OtherWindowsError extends Error {
  override name = 'OtherWindowsError';
  constructor() {
    super('Close the other windows of this app.');
  }
}
