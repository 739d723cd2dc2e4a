/*
 * Hands the calendar handler to `serve` when the module loads.
 */
import { handle } from '../../functions/calendar.ts';
import { serve } from '../serve.ts';

serve(handle);
