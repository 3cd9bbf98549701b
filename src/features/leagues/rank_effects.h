// What happens to the player's badge at the end of a season: it bursts into a better one, takes a
// bow, or sinks and gives way to a lesser one.
#pragma once

class Node;

// From the map's pool. Null for a result or a tier that does not exist.
Node* SpawnRankEffect(Node& parent, int result, int finishedTier, int nextTier);
