/*
 * Hands the social-notify handler to `serve` when the module loads.
 */
import { handle } from '../../functions/social-notify.ts';
import { serve } from '../serve.ts';

serve(handle);
