/*
 * Hands the live-activity-register handler to `serve` when the module loads.
 */
import { handle } from '../../functions/live-activity-register.ts';
import { serve } from '../serve.ts';

serve(handle);
