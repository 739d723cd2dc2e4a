/*
 * Hands the tts handler to `serve` when the module loads.
 */
import { handle } from '../../functions/tts.ts';
import { serve } from '../serve.ts';

serve(handle);
