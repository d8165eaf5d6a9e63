/** Offers something to the device's share sheet. `unavailable` means that the caller has to find another way. */
export async function openShareSheet(data: ShareData): Promise<'shared' | 'cancelled' | 'unavailable'> {
  try {
    await navigator.share(data);
    return 'shared';
  } catch (error) {
    // The second is a second tap, while the sheet of the first is open.
    const isCancelled = error instanceof DOMException && ['AbortError', 'InvalidStateError'].includes(error.name);
    return isCancelled ? 'cancelled' : 'unavailable';
  }
}
