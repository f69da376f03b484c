#pragma once

#include "core/ClassSingleton.h"

namespace orvanta {

class ReplayHelper : public ClassSingleton<ReplayHelper> { // starts every replay that is known by its ident
public:
    void PlayReplay(std::string_view replay_ident, bool squadWar, bool skipAiVersionCheck);
};

} // namespace orvanta
