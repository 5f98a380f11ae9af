const SILENCE_MS = 30_000;

/**
 * A weak mobile line often goes silent without breaking off, and a download then never ends. This gives
 * up all downloads once none of them has brought a byte for a while; a slow line is left to take its time.
 */
export class LineWatch {
  readonly #givingUp = new AbortController();
  #timer: ReturnType<typeof setTimeout> | undefined;

  /** The response with all of its body there. */
  async fetchWhole(address: string, options: RequestInit): Promise<Response> {
    this.#waitAnew();
    const response = await fetch(address, { ...options, signal: this.#givingUp.signal });
    const body = response.clone().body?.getReader();
    do this.#waitAnew();
    while (body && !(await body.read()).done);
    return response;
  }

  end(): void {
    clearTimeout(this.#timer);
  }

  #waitAnew(): void {
    this.end();
    this.#timer = setTimeout(() => this.#givingUp.abort(), SILENCE_MS);
  }
}
