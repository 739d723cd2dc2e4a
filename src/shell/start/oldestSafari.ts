/** The oldest supported version. Keep `lib` in tsconfig.browser.json to the features it has. */
export const OLDEST_SAFARI = '16.4';
