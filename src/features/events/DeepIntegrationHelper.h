#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class DeepIntegrationHelper { // the maker's other games
public:
    std::string GameRecipient() const;                                    // the code of the game to offer
    Task<bool> ConnectInMaintenance(std::string locale, std::string uid); // whether one of them answers
};

} // namespace orvanta
