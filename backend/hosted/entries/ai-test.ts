/*
 * Hands the ai-test handler to `serve` when the module loads.
 */
import { handle } from '../../functions/ai-test.ts';
import { serve } from '../serve.ts';

serve(handle);
