/*
 * Hands the ai-assistant handler to `serve` when the module loads.
 */
import { handle } from '../../functions/ai-assistant.ts';
import { serve } from '../serve.ts';

serve(handle);
