import './conditions.ts';

// `commands.ts` loads the app, which needs the browser features that `conditions.ts` imitates.
await import('./commands.ts');
