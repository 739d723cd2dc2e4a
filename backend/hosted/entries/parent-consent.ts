/*
 * Hands the parent-consent handler to `serve` when the module loads.
 */
import { handle } from '../../functions/parent-consent.ts';
import { serve } from '../serve.ts';

serve(handle);
