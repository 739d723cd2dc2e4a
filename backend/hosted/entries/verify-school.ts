/*
 * Hands the verify-school handler to `serve` when the module loads.
 */
import { handle } from '../../functions/verify-school.ts';
import { serve } from '../serve.ts';

serve(handle);
