import './conditions.ts';

// Loads the app only now, because it needs the browser features that `conditions.ts` imitates.
await import('./commands.ts');
