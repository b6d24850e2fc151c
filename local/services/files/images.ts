import { chance } from '../../market/chance';
import { Reply, type Service } from '../../service';

/** Companies' signs and people's portraits: a coloured field with a letter, the same for the same id. */
export const service: Service = {
  routes: {
    'GET /imageWeb/ImgHandler.aspx': ({ query }) => {
      const id = query.get('imageID');
      if (!id) return new Reply(404);
      const hue = Math.floor(360 * chance(id));
      const letter = String.fromCharCode(65 + Math.floor(26 * chance(`${id} letter`)));
      return new Reply(
        200,
        `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="hsl(${hue} 55% 45%)"/><text x="48" y="64" font-family="sans-serif" font-size="44" text-anchor="middle" fill="#fff">${letter}</text></svg>`,
        { 'content-type': 'image/svg+xml' },
      );
    },
  },
};
