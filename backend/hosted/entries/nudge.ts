/*
 * Hands the nudge handler to `serve` when the module loads.
 */
import { handle } from '../../functions/nudge.ts';
import { serve } from '../serve.ts';

serve(handle);
