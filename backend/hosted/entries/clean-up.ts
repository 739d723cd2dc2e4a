/*
 * Hands the clean-up handler to `serve` when the module loads.
 */
import { handle } from '../../functions/clean-up.ts';
import { serve } from '../serve.ts';

serve(handle);
