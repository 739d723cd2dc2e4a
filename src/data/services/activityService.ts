import { openBackend } from '../clients/backend.ts';

/** Tells the backend that the signed-in pupil uses the app now. */
export async function touchActivity(): Promise<void> {
  try {
    const backend = await openBackend();
    await backend?.rpc('touch_activity').throwOnError();
  } catch (error) {
    console.warn('touch_activity error:', error);
  }
}
