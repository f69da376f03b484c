#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Button;
class CanvasGroup;
class Image;
class UILevelCounter;
class ZoText;

struct HeroDroneData {
    int32_t ClassId = 0;
    std::string Icon;
    int32_t Level = 0;
    bool IsUpgraded = false; // Its upgrade is running.
};

class UIDroneInfoWidget : public Component { // It shows a hero's drone on the hero's info card.
public:
    Handle<ZoText> droneUpgradeText;
    Handle<Image> droneIcon;
    Handle<CanvasGroup> droneFadeGroup;
    Handle<UILevelCounter> droneLevel;
    Handle<Button> button;
    void Init(const HeroDroneData& data);
    BOOST_DESCRIBE_CLASS(UIDroneInfoWidget, (Component),
                         (droneUpgradeText, droneIcon, droneFadeGroup, droneLevel, button), (), ())
};

} // namespace orvanta
