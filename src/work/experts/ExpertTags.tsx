import './ExpertTags.css';

/** What an expert knows about, in a few words each. */
export const ExpertTags = ({ tags }: { tags: readonly string[] }) =>
  tags.length > 0 && (
    <ul className="orvex-expert-tags">
      {tags.map((tag) => (
        <li key={tag}>{tag}</li>
      ))}
    </ul>
  );
