#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SaveData : public RefCounted { // one saved layout of the base
public:
    std::string Key;
    std::string Screenshot;
};

} // namespace orvanta
