import './conditions.ts';

// Only now, since the app looks for its surroundings while it is loaded.
await import('./commands.ts');
