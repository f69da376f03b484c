#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UIBadgeWidget;

class PerkTapUsageAnimation : public Component { // It marks the place where a perk or a squad comes down.
public:
    void SetupBadgeWidget(UIBadgeWidget& widget, float seconds);
};

} // namespace orvanta
