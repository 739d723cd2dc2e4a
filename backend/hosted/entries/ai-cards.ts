/*
 * Hands the ai-cards handler to `serve` when the module loads.
 */
import { handle } from '../../functions/ai-cards.ts';
import { serve } from '../serve.ts';

serve(handle);
