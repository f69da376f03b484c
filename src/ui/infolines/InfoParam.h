#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

// This is a row of an info card. All cards that list a row share it, so it holds the values of the last filling.
class InfoParam : public RefCounted {
public:
    ~InfoParam() override;
    virtual std::string GetTextInfo(std::string_view overridePropertyName) const { return {}; }
};

} // namespace orvanta
