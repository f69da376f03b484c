#pragma once

#include "platform/friends/Friend.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class RawImage;
class Texture;
class UIBadgeWidget;
class ZoText;

class UIFriend : public UIBase { // one friend: his picture, name, level, fame and squad
public:
    ~UIFriend() override;
    void Refresh(const Ref<orvanta::Friend>& shown); // none: there is nobody in this place
    void UpdateFriendPic(bool force);

    Ref<orvanta::Friend> Friend;
    Handle<RawImage> photo;
    Handle<ZoText> fameCounter, levelCounter, playerName, playerNameWithBadge, squadName, squadLvl;
    Handle<SceneObject> root, badgeWithPlayerGroup;
    Handle<UIBadgeWidget> badge;
    Handle<Texture> defaultImage; // where there is no picture

private:
    void ShowPicture(Handle<Texture> picture, const std::string& name);
    BOOST_DESCRIBE_CLASS(UIFriend, (UIBase),
                         (photo, fameCounter, levelCounter, playerName, playerNameWithBadge, squadName, squadLvl, root,
                          badgeWithPlayerGroup, badge, defaultImage),
                         (), ())
};

struct PairOfFriends : RefCounted, IScrollItemData { // a row of friends; the second may be missing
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
