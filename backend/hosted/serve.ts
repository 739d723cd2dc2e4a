import type { FunctionHandler } from '../functions/context.ts';
import { hostedHandler } from './hostedHandler.ts';

declare const Deno: {
  env: { toObject(): Record<string, string> };
  serve(handler: (request: Request) => Promise<Response>): void;
};

/** Starts a function in the hosted service's runtime. No other file of the backend needs Deno. */
export function serve(handle: FunctionHandler): void {
  Deno.serve(hostedHandler(handle, Deno.env.toObject()));
}
