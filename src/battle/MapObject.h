#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class MapObject : public RefCounted { // anything that stands on a map
public:
    int32_t Code() const;
    int32_t ObjectId() const;
    int32_t State() const;
    int32_t GetLevel() const;
    Dictionary* Properties() const; // its record of the configuration
};

} // namespace orvanta
