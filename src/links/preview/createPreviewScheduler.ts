interface PreviewState {
  /** It can be seen, or soon will be. */
  eligible: boolean;
  /** The smallest comes first. Asked for whenever frames are given out, since all of them change with each scroll. */
  priority?: () => number;
  /** May keep its frame unseen, as long as nobody else needs it. */
  keepAlive?: boolean;
}

interface Entry extends Required<PreviewState> {
  granted: boolean;
  lastVisible: number;
  tell: (isGranted: boolean) => void;
}

/** After everything that can be seen comes what was seen last. */
const rankOf = ({ eligible, priority, lastVisible }: Entry) =>
  eligible ? priority() : Number.MAX_SAFE_INTEGER - lastVisible;

/** Hands a few frames out among many previews. */
export function createPreviewScheduler(limit = 3) {
  const entries = new Set<Entry>();
  let clock = 0;

  function arrange() {
    const ranked = [...entries]
      .filter(({ eligible, granted, keepAlive }) => eligible || (granted && keepAlive))
      .map((entry) => ({ entry, rank: rankOf(entry) }))
      .sort((one, other) => one.rank - other.rank);
    const chosen = new Set(ranked.slice(0, limit).map(({ entry }) => entry));
    for (const entry of entries) {
      const granted = chosen.has(entry);
      if (granted === entry.granted) continue;
      entry.granted = granted;
      entry.tell(granted);
    }
  }

  /** `tell` hears whenever the preview gets a frame or loses it. */
  function register(tell: Entry['tell']) {
    const entry: Entry = {
      eligible: false,
      priority: () => 0,
      keepAlive: false,
      granted: false,
      lastVisible: 0,
      tell,
    };
    entries.add(entry);
    return {
      update({ eligible, priority = () => 0, keepAlive = false }: PreviewState) {
        if (eligible || entry.eligible) entry.lastVisible = clock += 1;
        Object.assign(entry, { eligible, priority, keepAlive });
        arrange();
      },
      release() {
        entries.delete(entry);
        arrange();
      },
    };
  }

  return { register };
}
