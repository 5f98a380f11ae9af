/**
 * Opens and closes the camera stream, and sorts the failures of opening it into three kinds that a
 * caller can turn into a text.
 */
export type CameraError = 'DENIED' | 'NO_CAMERA' | 'UNAVAILABLE';

const ERROR_OF_FAILURE = new Map<string, CameraError>([
  ['NotAllowedError', 'DENIED'],
  ['SecurityError', 'DENIED'],
  ['NotFoundError', 'NO_CAMERA'],
  ['OverconstrainedError', 'NO_CAMERA'],
]);

/** Opens the rear camera where there is one, else any. Fails with what `cameraErrorOf` reads. */
export function openCamera(): Promise<MediaStream> {
  return navigator.mediaDevices.getUserMedia({
    audio: false,
    video: { facingMode: { ideal: 'environment' }, width: { ideal: 1280 }, height: { ideal: 720 } },
  });
}

export function cameraErrorOf(failure: unknown): CameraError {
  // A NotReadableError, or a failure that is no DOMException, has no entry in the map and so
  // becomes UNAVAILABLE.
  const name = failure instanceof DOMException ? failure.name : '';
  return ERROR_OF_FAILURE.get(name) ?? 'UNAVAILABLE';
}

export function closeCamera(stream: MediaStream | null | undefined): void {
  for (const track of stream?.getTracks() ?? []) track.stop();
}
