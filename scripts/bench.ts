import { benchFirstPage } from './bench/firstPage.ts';
import { benchGradesPage } from './bench/gradesBench.ts';
import { benchWhatIf } from './bench/whatIfBench.ts';
import { launchChromium } from './chromium.ts';

/**
 * `npm run bench`: how the app compares with a floor measured in the same run, since machines
 * differ. Nothing fails here.
 */
benchGradesPage();
const browser = await launchChromium();
await benchFirstPage(browser);
await benchWhatIf(browser);
await browser.close();
