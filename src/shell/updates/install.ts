/** The platform's offer to install the application, as browsers with one send it. */
interface InstallOffer extends Event {
  prompt(): Promise<unknown>;
  userChoice: Promise<{ outcome: 'accepted' | 'dismissed' }>;
}

const FAMILY_FRAGMENT = /^#\/home([/?]|$)/;

let offer: InstallOffer | null = null;
const listeners = new Set<() => void>();

/** Holds the offer back for the family view's own button; elsewhere the browser shows it as it likes. */
export function watchInstallOffer(): void {
  window.addEventListener('beforeinstallprompt', event => {
    if (!FAMILY_FRAGMENT.test(location.hash)) return;
    event.preventDefault();
    hold(event as InstallOffer);
  });
  window.addEventListener('appinstalled', () => hold(null));
}

function hold(next: InstallOffer | null): void {
  offer = next;
  for (const listener of listeners) listener();
}

export function canInstall(): boolean {
  return offer !== null;
}

/** Shows the held offer, which works once; true when the user accepted it. */
export async function promptInstall(): Promise<boolean> {
  const held = offer;
  if (!held) return false;
  offer = null;
  await held.prompt();
  const { outcome } = await held.userChoice;
  hold(offer);
  return outcome === 'accepted';
}

export function onInstallChange(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
