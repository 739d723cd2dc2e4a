/*
 * Hands the ai-grade handler to `serve` when the module loads.
 */
import { handle } from '../../functions/ai-grade.ts';
import { serve } from '../serve.ts';

serve(handle);
