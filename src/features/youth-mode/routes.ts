import { type PageRoute, pageRoute } from '@/router/page-route';
import { youthEducationHome } from '@/shared/navigation/youth-mode-lock';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  YouthEducationPlayerRoute,
  YouthEducationRoute,
  YouthModePasswordConfirmRoute,
  YouthModePasswordSetupRoute,
  YouthModePasswordUnlockRoute,
  YouthModeRoute,
} from '@/shared/routes/youth-mode-routes';

const youthPlayer = placeholder('青少年模式', 'Youth mode');

export const routes: readonly PageRoute[] = [
  pageRoute(YouthModeRoute, placeholder('青少年模式', 'Youth mode')),
  pageRoute(YouthModePasswordSetupRoute, placeholder('设置监护密码', 'Set the guardian password')),
  pageRoute(YouthModePasswordConfirmRoute, placeholder('确认监护密码', 'Confirm the guardian password')),
  pageRoute(YouthModePasswordUnlockRoute, placeholder('输入监护密码', 'Enter the guardian password'), {
    alone: true,
  }),
  pageRoute(YouthEducationRoute, youthPlayer, { redirect: () => youthEducationHome }),
  pageRoute(YouthEducationPlayerRoute, youthPlayer, { alone: true }),
];
