import { DeviceKind } from './device-kind';

export const electricalFire: DeviceKind = {
  app: {
    id: 6,
    text: '电气火灾',
    href: '/electrical-fire',
    svg: 'assets/svg/homebar/electrical-fire.svg',
    img: 'assets/img/solveMethod/electricFire_icon.png',
  },
  deviceTypes: [10],
};
