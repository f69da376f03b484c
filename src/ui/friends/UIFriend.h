#pragma once

#include "platform/friends/Friend.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class RawImage;
class Texture;
class UIBadgeWidget;
class ZoText;

class UIFriend : public UIBase {
public:
    ~UIFriend() override;
    // Without a friend there is nobody in this place.
    void Refresh(const Ref<orvanta::Friend>& shown);
    void UpdateFriendPic(bool force);

    Ref<orvanta::Friend> Friend;
    Handle<RawImage> photo;
    Handle<ZoText> fameCounter, levelCounter, playerName, playerNameWithBadge, squadName, squadLvl;
    Handle<SceneObject> root, badgeWithPlayerGroup;
    Handle<UIBadgeWidget> badge;
    // It stands where there is no picture.
    Handle<Texture> defaultImage;

private:
    void ShowPicture(Handle<Texture> picture, const std::string& name);
    BOOST_DESCRIBE_CLASS(UIFriend, (UIBase),
                         (photo, fameCounter, levelCounter, playerName, playerNameWithBadge, squadName, squadLvl, root,
                          badgeWithPlayerGroup, badge, defaultImage),
                         (), ())
};

// Is a row of friends, of which the second may be missing.
struct PairOfFriends : RefCounted, IScrollItemData {
    std::string Name() const override { return {}; }
    Ref<Friend> Friend1, Friend2;
};

class UIFriendItemWidget : public UIScrollItem {
public:
    void Refresh(const Ref<IScrollItemData>& data) override;
    Handle<UIFriend> friend1, friend2;
    BOOST_DESCRIBE_CLASS(UIFriendItemWidget, (UIScrollItem), (friend1, friend2), (), ())
};

} // namespace orvanta
