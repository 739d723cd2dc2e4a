import { rehearseApp } from './rehearsal/app.ts';
import { rehearseDatabase } from './rehearsal/database.ts';
import { rehearseFunctions } from './rehearsal/functions.ts';
import { installTools } from './rehearsal/tools.ts';
import { rehearseUpdates } from './rehearsal/updates.ts';

// `npm run rehearse`: tries as much of a deployment as is possible without the hosted service.
installTools();
await rehearseDatabase();
await rehearseUpdates();
await rehearseFunctions();
await rehearseApp();
console.log('The rehearsal passed.');
