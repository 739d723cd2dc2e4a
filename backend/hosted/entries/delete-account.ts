/*
 * Hands the delete-account handler to `serve` when the module loads.
 */
import { handle } from '../../functions/delete-account.ts';
import { serve } from '../serve.ts';

serve(handle);
