/*
 * Hands the ai-schedule handler to `serve` when the module loads.
 */
import { handle } from '../../functions/ai-schedule.ts';
import { serve } from '../serve.ts';

serve(handle);
