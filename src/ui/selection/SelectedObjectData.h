#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SelectedObjectData : public RefCounted { // This is one action button of the selected object's bar.
public:
    std::string actionName;
};

} // namespace orvanta
