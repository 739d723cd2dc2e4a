/*
 * Hands the google-tasks-sync handler to `serve` when the module loads.
 */
import { handle } from '../../functions/google-tasks-sync.ts';
import { serve } from '../serve.ts';

serve(handle);
