#pragma once

#include "engine/base/Value.h"
#include "engine/outside/Peer.h"

namespace orvanta {

// The game's own web requests and their answers are JSON, which travels packed and enciphered.
struct PackedAnswers {
    static Value Read(const WebQuestion& question); // none when it is nothing of ours
    static WebAnswer Write(const Value& answer);
};

} // namespace orvanta
