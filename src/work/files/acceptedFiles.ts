/** What the lists of deliverables ask for. */
export const ACCEPTED_FILES = { category: 'deliverable', review_status: 'accepted', limit: 20 };
