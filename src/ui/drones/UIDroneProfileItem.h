#pragma once

#include "features/profile/ProfileArmyData.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class UILevelCounter;

class UIDroneProfileItem : public UIScrollItem { // This cell shows a drone in a player's profile.
public:
    Handle<Image> icon;
    Handle<SceneObject> locked;
    Handle<UILevelCounter> level;
    Ref<ProfileArmyData> Data;
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UIDroneProfileItem, (UIScrollItem), (icon, locked, level), (), ())
};

} // namespace orvanta
