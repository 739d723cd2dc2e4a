/*
 * Hands the send-reminders handler to `serve` when the module loads.
 */
import { handle } from '../../functions/send-reminders.ts';
import { serve } from '../serve.ts';

serve(handle);
