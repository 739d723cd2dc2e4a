// Learns the weights by which the app recognises a call for help. Run it after every change of the
// lines, signs or words that they are learned from.
import { writeFile } from 'node:fs/promises';
import { CALL_WEIGHTS_FILE, callWeightsSource, learnCallWeights } from './callLearning.ts';

await writeFile(CALL_WEIGHTS_FILE, callWeightsSource(learnCallWeights()));
