import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { useDispatch } from 'react-redux';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { useLayer } from '~/ui/layer/useLayer';
import './ArtifactsList.css';

interface ArtifactsListProps {
  /** Hidden while empty. */
  noteId?: string | boolean;
  children?: ReactNode;
}

/** Lies over the whole chat and shows one note. Other code may place its own elements in the box. */
export function ArtifactsList({ noteId, children }: ArtifactsListProps) {
  const dispatch = useDispatch();
  const box = useRef<HTMLDivElement>(null);
  const isOpen = Boolean(noteId);

  const close = () => dispatch(a2aActions.setArtifactsObj({ noteId: '' }));
  useLayer(close, isOpen);

  useLayoutEffect(() => {
    // By now React has taken its own part out of the box, so that only foreign elements are left.
    if (!isOpen && box.current) box.current.textContent = '';
  }, [isOpen]);

  return (
    <div className="artifacts-list-body" data-native-overlay="global" hidden={!isOpen} onClick={close}>
      <div
        ref={box}
        id="artifacts-parts"
        className="artifacts-list-content"
        onClick={(event) => event.stopPropagation()}
      >
        {isOpen && <div>{children}</div>}
      </div>
    </div>
  );
}
