/*
 * Covers moving data off and onto a device: transfer codes, CSV files, reports, cloud settings,
 * import and backup. Pictures that depend on slower work end with a shown step naming the element
 * to be there, such as csv-ready after the PIN. The import visit first hands over a stored bundle,
 * then types its code and opens it.
 */
import { enter, pin, press, pressId, shown, tick, type } from './steps.mjs';
import { ALL, LITTLE, visit } from './visit.mjs';

/**
 * Playwright resolves a relative path against the working directory, so the run has to start at
 * the project root. The transfer code typed below belongs with this file; replace both together.
 */
const BUNDLE_FILE = 'src/data/sync/files/version-1.qvb';

/**
 * pin and tick are passed without parentheses because they are steps themselves, while press and
 * type are called to make one.
 */
export const DATA_VISITS = [
  visit(ALL, '/export', ['data-send']),
  visit(
    LITTLE,
    '/export',
    ['data-send-codes', press('Show QR codes'), tick],
    ['data-send-done', press('The other device has them all')],
  ),
  visit(['no-club', 'little'], '/export/csv', ['export-csv']),
  visit(
    LITTLE,
    '/export/csv',
    ['export-csv-names', tick],
    ['export-csv-pin', press('Make the files')],
    ['export-csv-ready', pin, shown('csv-ready')],
    ['export-csv-columns', enter(page => page.locator('summary'))],
  ),
  visit(ALL, '/report', ['export-report']),
  visit(LITTLE, '/student/records?id=child-003', ['export-child-records']),
  visit(
    ['no-club'],
    '/cloud',
    ['data-cloud-settings', type('Server address', 'http://sync.example.org'), press('Save')],
    [
      'data-cloud-start',
      type('Server address', 'https://sync.example.org'),
      type('Device token', 'device-token-0123456789'),
      press('Save'),
      shown('cloud-server'),
    ],
  ),
  visit(LITTLE, '/import', ['data-import']),
  visit(LITTLE, '/import?via=phones', ['data-import-phones']),
  visit(LITTLE, '/import?via=laptop', ['data-import-laptop']),
  visit(LITTLE, '/import?via=scan', ['data-import-scan']),
  visit(
    ['no-club'],
    '/import?via=file',
    ['data-import-code', page => page.getByTestId('qvb-file').setInputFiles(BUNDLE_FILE)],
    [
      'data-import-preview',
      type('Transfer code', '23456789'),
      press('Open the file'),
      shown('merge-preview'),
    ],
  ),
  visit(
    LITTLE,
    '/data/backup',
    ['data-backup'],
    [
      'data-backup-plain',
      enter(page => page.locator('summary', { hasText: 'More' })),
      pressId('backup-plain'),
    ],
  ),
];
