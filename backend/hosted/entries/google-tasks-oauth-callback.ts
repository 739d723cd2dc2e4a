/*
 * Hands the google-tasks-oauth-callback handler to `serve` when the module loads.
 */
import { handle } from '../../functions/google-tasks-oauth-callback.ts';
import { serve } from '../serve.ts';

serve(handle);
