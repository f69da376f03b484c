#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class UIBase : public UiBehaviour { // the base of widgets and forms
public:
    void EnableLogicalGroup(std::string_view name);
    void DisableLogicalGroup(std::string_view name);
};

} // namespace orvanta
