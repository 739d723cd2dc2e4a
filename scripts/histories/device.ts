import './conditions.ts';

// Imported after `conditions.ts`, because the app checks for browser features while it is loaded.
await import('./commands.ts');
