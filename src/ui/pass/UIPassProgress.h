/*
 * Declares the progress display of the pass and the list item for a single reward. The progress
 * display is driven from outside through Setup and keeps no pass data, so it must be set up again
 * whenever the pass changes.
 */
#pragma once

#include "engine/scene/Component.h"
#include "ui/pass/PassRewardItemViewModel.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class Image;
class OrvantaPassData;
class Sprite;
class UIProgressTileMotionHelperBase;
class ZoText;

class UIPassProgress : public Component { // How far the player is from the next level of the pass.
public:
    ~UIPassProgress() override;
    void OnCreate() override;
    void OnRemoved() override;

    Handle<UIProgressTileMotionHelperBase> Progress;
    // Cooldown may be missing and is checked before use; Counter, like Progress and RewardId, has
    // to be assigned.
    Handle<ZoText> Counter, Cooldown;
    bool AllwaysShowProgress = false; // also during a cooldown
    Handle<ZoText> RewardId;
    Handle<Image> PassLevelBack;
    Handle<Sprite> PassLevelBackSilver, PassLevelBackGold;
    Handle<Image> PassStarIcon;

    void Setup(const OrvantaPassData& passData);
    // Can be called alone, to change the back after a purchase without touching the bar.
    void RefreshLevelBack(bool isGoldenPassBought);

private:
    void OnTimeBecameInThePast(ZoText& text);
    void ShowProgress(float value, const std::string& counter, const std::string& level);
    BOOST_DESCRIBE_CLASS(UIPassProgress, (Component),
                         (Progress, Counter, Cooldown, AllwaysShowProgress, RewardId, PassLevelBack,
                          PassLevelBackSilver, PassLevelBackGold, PassStarIcon),
                         (), ())
};

// Has no code of its own: filling it from a PassRewardItemViewModel is left to the base.
class UIPassRewardItemWidget : public UIViewModelScrollItem<PassRewardItemViewModel> { // one reward in a list
    BOOST_DESCRIBE_CLASS(UIPassRewardItemWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
