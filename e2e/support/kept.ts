import type { Page } from 'playwright-core';
import { expect } from 'vitest';

/** Well over a thousand files are fetched, checked and stored, on a machine that may be busy. */
export const INSTALL_MS = 180_000;

/** Asks the page again and again until it says yes. */
export const until = (page: Page, question: () => Promise<boolean>) =>
  expect.poll(() => page.evaluate(question).catch(() => false), { timeout: INSTALL_MS }).toBe(true);

/** The whole application is on the device and would open without a network. */
export const isKept = (page: Page) =>
  until(page, async () => {
    const registration = await navigator.serviceWorker.getRegistration('./');
    return registration?.active?.state === 'activated' && !!navigator.serviceWorker.controller;
  });
