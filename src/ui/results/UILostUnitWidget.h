#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class DeployedUnits;
class Image;
class SceneObject;
class ZoText;

// A small card for one kind of unit, hero or perk: how many took part in a battle, and how many were lost.
class UILostUnitWidget : public UIScrollItem {
public:
    static bool IsPerk(const DeployedUnits& units);        // also one that the configuration lists elsewhere
    static std::string IconOf(const DeployedUnits& units); // A hero in a skin has the skin's.
    void Refresh(const Ref<IScrollItemData>& data) override;
    void SetGrayScale(bool gray);

    Handle<Image> Icon;
    Handle<SceneObject> SkullIcon;
    Handle<ZoText> CountText, LevelText;

    BOOST_DESCRIBE_CLASS(UILostUnitWidget, (UIScrollItem), (Icon, SkullIcon, CountText, LevelText), (), ())
};

} // namespace orvanta
