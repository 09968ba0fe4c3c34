import { screens } from '@app/screen';

export const ondutyRoutes = screens('onduty', {});
