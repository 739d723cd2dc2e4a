import type { ComponentType } from 'react';
import { listenForAuthReturn } from '#/data/services/authService.ts';
import { AppRoot } from './AppRoot.tsx';
import { connectAreas } from './connectAreas.ts';

/** Runs once. */
export function startApp(): ComponentType {
  connectAreas();
  listenForAuthReturn();
  return AppRoot;
}
