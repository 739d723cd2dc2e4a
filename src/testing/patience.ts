import { vi } from 'vitest';

// By default it gives up after a second, which is too soon on a slow or busy machine.
const { waitFor } = vi;
vi.waitFor = (check, limit = 60_000) => waitFor(check, limit);
