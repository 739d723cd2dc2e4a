/*
 * Hands the ai-homework handler to `serve` when the module loads.
 */
import { handle } from '../../functions/ai-homework.ts';
import { serve } from '../serve.ts';

serve(handle);
