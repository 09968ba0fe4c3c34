/** For forms without a `BegunWork`, which does the same. */
export { holdWork as guardWork } from '@app/services/unsaved-work';
