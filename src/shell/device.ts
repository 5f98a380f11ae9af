import { HOSTED_ADDRESS } from './build-settings.ts';

export { isTouchDevice } from '../base/touch-device.ts';

interface NativeScope {
  Capacitor?: { isNativePlatform?: () => boolean };
}

/** Whether the application runs inside the native application shell of a phone. */
export function isNativeShell(scope: object = globalThis): boolean {
  return (scope as NativeScope).Capacitor?.isNativePlatform?.() === true;
}

/**
 * The address that family links begin with: this page's own, but the hosted copy's where the page's
 * address means something on this device or in this room only.
 */
export function appLinkBase(
  isNative: boolean,
  origin: string,
  path: string,
  hosted = HOSTED_ADDRESS,
): string {
  const isOutOfReach = isNative || isPrivateOrigin(origin);
  if (!isOutOfReach || !hosted) return origin + path;
  // Phones end a link in a message at a host without a slash, and drop what follows.
  return /^https?:\/\/[^/]+$/i.test(hosted) ? `${hosted}/` : hosted;
}

const PRIVATE_HOST =
  /^(localhost|.*\.(localhost|local|lan|internal)|127\..*|10\..*|192\.168\..*|169\.254\..*|172\.(1[6-9]|2\d|3[01])\..*|\[(::1|f[cd].*|fe80.*)\])$/;

/** Whether an address means something on this device or in this room only. */
export function isPrivateOrigin(origin: string): boolean {
  try {
    return PRIVATE_HOST.test(new URL(origin).hostname);
  } catch {
    // A page opened from a file has the origin "null".
    return true;
  }
}

/** Whether the application was installed and opened from the home screen. */
export function isInstalled(): boolean {
  const isHomeScreenApp = (navigator as { standalone?: boolean }).standalone === true;
  return isHomeScreenApp || matchMedia('(display-mode: standalone)').matches;
}

/**
 * Safari, or any browser of an iPhone or iPad. It deletes what a page has stored after seven days without a
 * visit. The app on the home screen keeps its data, but begins with none of the page's.
 */
export function isPassingPage(): boolean {
  return navigator.vendor.startsWith('Apple') && !isInstalled() && !isNativeShell();
}

/** What a device loads for its offline copy, once. */
export const OFFLINE_COPY_SIZE = 'about 32 MB';

/** Whether the offline copy is complete: until then nothing opens without the internet. */
export function isKeptOffline(): boolean {
  return isNativeShell() || Boolean(navigator.serviceWorker?.controller);
}

/** Whether there can be one: some private windows, and the browsers inside other apps, have no offline workers. */
export function canKeepOffline(): boolean {
  return isNativeShell() || 'serviceWorker' in navigator;
}
