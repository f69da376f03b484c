/*
 * Declares the row for one achievement, whose parts are all filled by Refresh from the quest it
 * receives.
 */
#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class ZoText;

class UIUserProfileAchievementItemWidget : public UIScrollItem { // an achievement in a player's profile
public:
    ~UIUserProfileAchievementItemWidget() override;
    Handle<ZoText> AchievementTitle, AchievementDescription, AchievementProgressText;
    Handle<Image> AchievementProgress;
    // Both lists are lit from the front, so their order is the order of the stars, and their
    // lengths limit how many can show.
    std::vector<Handle<SceneObject>> AchievementStars, AchievementStarsInactive; // earned, and all that there are

    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    BOOST_DESCRIBE_CLASS(UIUserProfileAchievementItemWidget, (UIScrollItem),
                         (AchievementTitle, AchievementDescription, AchievementProgressText, AchievementProgress,
                          AchievementStars, AchievementStarsInactive),
                         (), ())
};

} // namespace orvanta
