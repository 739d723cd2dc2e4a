/** What an `update…` action fails with when its record was deleted, mostly on another device. */
export const RECORD_GONE = 'Dieser Eintrag wurde inzwischen gelöscht.';
