#pragma once

#include "engine/base/Value.h"

namespace orvanta {

struct RaidSide;

// Why this opponent was found, as testers read it. The scan is the player's command.
class MatchReport {
public:
    static void Tell(Dictionary& answer, const Dictionary& scan, const RaidSide& attacker, const RaidSide& defender);
};

} // namespace orvanta
