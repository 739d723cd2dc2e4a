/** Build target and promise to pupils; `lib` in tsconfig.browser.json holds what this version knows. */
export const OLDEST_SAFARI = '16.4';
