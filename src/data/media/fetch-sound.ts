/**
 * A sound file of the application; null when it is missing, empty or out of reach. Some hosts answer
 * for a missing file with status 200 and a page of their own, so the type counts as well.
 */
export async function fetchSound(path: string): Promise<Blob | null> {
  try {
    const response = await fetch(path);
    const type = response.headers.get('content-type')?.toLowerCase() ?? '';
    if (!response.ok || /^text\/|html|json/.test(type)) return null;
    const bytes = await response.arrayBuffer();
    if (bytes.byteLength === 0) return null;
    return new Blob([bytes], { type: type.startsWith('audio/') ? type : 'audio/ogg' });
  } catch {
    return null;
  }
}
