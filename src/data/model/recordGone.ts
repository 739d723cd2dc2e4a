export const RECORD_GONE = 'Dieser Eintrag wurde inzwischen gelöscht.';
