import type { BundleFileError } from './sealed-bundle.ts';

/** Why a file or a pack is refused: it does not open, or its header names another club. */
export type BundleRefusal = BundleFileError | 'OTHER_COHORT';

const FILE_TEXTS: Readonly<Record<BundleRefusal, string>> = {
  NOT_QVB: 'This is not a Zembri Lumbrel file. Pick a file that ends in .qvb or .qvbak.',
  UNSUPPORTED: 'This file comes from a newer version of the app. Update this device first.',
  WRONG_SECRET: 'That transfer code does not open this file. Check it with the lead teacher.',
  CORRUPT: 'This file is damaged. Ask for it to be sent again.',
  OTHER_COHORT:
    'This file belongs to a different club than the one on this device. Nothing was imported.',
};

const PACK_TEXTS: Readonly<Record<BundleRefusal, string>> = {
  NOT_QVB: 'This is not a Lumbrel data pack.',
  UNSUPPORTED: 'This pack comes from a newer version of the app. Update this device first.',
  WRONG_SECRET: 'The transfer code does not open this pack. Check it with the lead teacher.',
  CORRUPT: 'The pack is damaged. Ask the phone to send it again.',
  OTHER_COHORT: 'This pack belongs to a different club than the one on this laptop.',
};

/** For a file that an adult picked. */
export function fileErrorText(error: BundleRefusal): string {
  return FILE_TEXTS[error];
}

/** For a pack that came through the connection helper. */
export function packErrorText(error: BundleRefusal): string {
  return PACK_TEXTS[error];
}
