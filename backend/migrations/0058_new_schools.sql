-- Nobody told operators of schools that pupils have proposed. The daily job now does, of each one once.
alter table schools add reported boolean not null default false;
