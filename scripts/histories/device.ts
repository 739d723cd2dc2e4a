import './conditions.ts';

// Loads the app, which already needs the browser features that `conditions.ts` imitates.
await import('./commands.ts');
