import type { ComponentProps } from 'react';
import { useAuthImage } from './useAuthImage';

interface OutsidePictureProps extends Omit<ComponentProps<'img'>, 'referrerPolicy'> {
  src: string;
  alt: string;
}

/** A picture on any host. Only our own hosts see the session, and no other learns which page asks. */
export function OutsidePicture({ src, ...attributes }: OutsidePictureProps) {
  const { loading, link = src } = useAuthImage(src, { isOutside: true });
  return <img {...attributes} src={loading ? undefined : link} referrerPolicy="no-referrer" />;
}
