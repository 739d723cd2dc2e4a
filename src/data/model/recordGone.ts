/** The error of an `update…` action whose record was deleted, mostly on another device. */
export const RECORD_GONE = 'Dieser Eintrag wurde inzwischen gelöscht.';
