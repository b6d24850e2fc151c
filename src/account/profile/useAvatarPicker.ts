import { useEffect, useEffectEvent, useState } from 'react';
import { createAvatarPicker } from './createAvatarPicker';

interface AvatarPickerOptions {
  /** Gets what an `img` can show: a data address, a file of the phone's or an address on the web. */
  onImageSelected: (src: string) => void;
  /** Never asks the phone's own picker. */
  preferSystemInput?: boolean;
}

/** Lets the user choose a picture of themselves. */
export function useAvatarPicker({ onImageSelected, preferSystemInput }: AvatarPickerOptions) {
  const [isLoading, setLoading] = useState(false);
  const [picker] = useState(() => createAvatarPicker(setLoading));
  const select = useEffectEvent(onImageSelected);
  useEffect(() => picker.attach((src) => select(src)), [picker]);
  return {
    openAlbum: () => picker.open('image', { preferSystemInput }),
    openCamera: () => picker.open('camera', { preferSystemInput }),
    isLoading,
  };
}
