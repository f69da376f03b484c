#pragma once

#include "engine/base/Value.h"
#include "engine/outside/Peer.h"

namespace orvanta {

// The game's own web requests and their answers are JSON, which travels packed and enciphered.
struct PackedAnswers {
    // Gives none when it is nothing of ours.
    static Value Read(const WebQuestion& question);
    static WebAnswer Write(const Value& answer);
};

} // namespace orvanta
