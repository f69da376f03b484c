#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SquadMember : public RefCounted {
public:
    std::string uid, name;
    int32_t last_activity = 0; // server seconds
};

class SquadBasicInfo : public RefCounted { // the player's squad in short
public:
    int32_t role = 0;
};

class SquadInfo : public RefCounted {
public:
    std::vector<Ref<SquadMember>> members;
};

} // namespace orvanta
