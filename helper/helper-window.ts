const SAY_AGAIN_MS = 60_000;
/** A stranger must not be able to push the address out of sight. */
const MAX_PROBLEMS_AT_ONCE = 10;

/** What the adult reads in the helper's window. Never a key, a pack or an address with a query. */
export class HelperWindow {
  readonly #write: (line: string) => void;
  readonly #recentProblems = new Set<string>();
  #addresses: string | null = null;

  constructor(write: (line: string) => void) {
    this.#write = write;
  }

  welcome(version: string): void {
    this.#write(`
  Lumbrel connection helper ${version}

  Leave this window open during the club. Closing it stops the helper.
  If the laptop asks about the firewall or the network, press "Allow".`);
  }

  /** Says nothing while they stay the same. */
  showAddresses(lan: readonly string[], port: number): void {
    const [first, ...others] = lan.map(address => `${address}:${port}`);
    const more = others.length > 0 ? `\n  On other networks:  ${others.join(', ')}` : '';
    const text = first
      ? `Address for phones: ${first}${more}`
      : 'This laptop is not on a network. Turn on Wi-Fi or the hotspot.';
    if (text !== this.#addresses) this.#write(`\n  ${text}\n`);
    this.#addresses = text;
  }

  say(news: string): void {
    this.#write(`${new Date().toTimeString().slice(0, 5)}  ${news}`);
  }

  /** Once a minute at most: the application asks again every few seconds. */
  problem(text: string): void {
    const recent = this.#recentProblems;
    if (recent.has(text) || recent.size >= MAX_PROBLEMS_AT_ONCE) return;
    recent.add(text);
    setTimeout(() => recent.delete(text), SAY_AGAIN_MS).unref();
    this.say(text);
  }
}
