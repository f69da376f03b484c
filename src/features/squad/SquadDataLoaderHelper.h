#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class SquadDataLoaderHelper {
public:
    static SquadDataLoaderHelper& Instance() {
        static SquadDataLoaderHelper instance;
        return instance;
    }
    void GetSquadInfo(bool force, std::optional<int32_t> squadWarId); // our own
    void Release();
    Event<> SquadDataLoadingComplete;
};

} // namespace orvanta
