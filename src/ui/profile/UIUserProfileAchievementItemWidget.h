#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class ZoText;

class UIUserProfileAchievementItemWidget : public UIScrollItem {
public:
    ~UIUserProfileAchievementItemWidget() override;
    Handle<ZoText> AchievementTitle, AchievementDescription, AchievementProgressText;
    Handle<Image> AchievementProgress;
    // The first are the earned stars, the second all that there are.
    std::vector<Handle<SceneObject>> AchievementStars, AchievementStarsInactive;

    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    BOOST_DESCRIBE_CLASS(UIUserProfileAchievementItemWidget, (UIScrollItem),
                         (AchievementTitle, AchievementDescription, AchievementProgressText, AchievementProgress,
                          AchievementStars, AchievementStarsInactive),
                         (), ())
};

} // namespace orvanta
