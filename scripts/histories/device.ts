import './conditions.ts';

// Imported only now, because the app looks for the browser's features while it is loaded.
await import('./commands.ts');
