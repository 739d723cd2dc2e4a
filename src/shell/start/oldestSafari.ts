/** The oldest supported version. Limit `lib` in tsconfig.browser.json to its features. */
export const OLDEST_SAFARI = '16.4';
