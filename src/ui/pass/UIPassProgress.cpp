/*
 * Shows how far the player is within one pass level, either as a bar with a counter or as a
 * cooldown text in its place. Setup picks the level and the mode from the pass data; afterwards
 * only the cooldown text changes by itself, when its time runs out.
 */
#include "ui/pass/UIPassProgress.h"

#include "config/texts/PassConstants.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/pass/OrvantaPassData.h"
#include "ui/motion/UIProgressTileMotionHelper.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIPassProgress> registered;
static const Registered<UIPassRewardItemWidget> item;

UIPassProgress::~UIPassProgress() = default;

void UIPassProgress::OnCreate() {
    ZoText::TimeBecameInThePast.Add(this, &UIPassProgress::OnTimeBecameInThePast);
}

void UIPassProgress::OnRemoved() {
    ZoText::TimeBecameInThePast.Remove(this, &UIPassProgress::OnTimeBecameInThePast);
}

void UIPassProgress::OnTimeBecameInThePast(ZoText& text) {
    // The event is shared by all texts, so the sender is compared with this widget's own cooldown
    // before anything is written.
    if (&text == Cooldown.Get()) Cooldown->SetText(GlobalConstants::PassConstants::Refreshing.Text());
}

void UIPassProgress::Setup(const OrvantaPassData& passData) {
    RefreshLevelBack(passData.Has(PassItemType::Golden));
    // The mode that shows progress at all times follows the first incomplete level, the other one
    // the current level. Without a level only the back is updated.
    const Ref<PassItemData> level = AllwaysShowProgress ? passData.GetFirstNotCompleteItem() : passData.CurrentItem();
    if (!level) return;
    const OrvantaPassProgressData& progress = level->ProgressData;
    const bool cools = !AllwaysShowProgress && progress.ShowCooldown;
    Progress->GetSceneObject().SetActive(!cools);
    if (Cooldown) Cooldown->GetSceneObject().SetActive(cools);
    if (cools && Cooldown) Cooldown->SetText(progress.CooldownText);
    // During a cooldown the bar is hidden, so its value and counter are left alone.
    if (cools) return RewardId->SetText(progress.RewardIdText);
    // 30 of 40 stars give 0.75, and 50 of 40 are clamped to 1 below. A level that needs no stars
    // counts as full, which also avoids a division by zero.
    const float share = level->NeedStars > 0 ? float(level->HaveStars) / float(level->NeedStars) : 1;
    ShowProgress(AllwaysShowProgress ? std::clamp(share, 0.0f, 1.0f) : progress.ProgressValue,
                 progress.ProgressCounterText.Text(),
                 AllwaysShowProgress ? std::to_string(level->RewardId) : progress.RewardIdText);
}

void UIPassProgress::ShowProgress(float value, const std::string& counter, const std::string& level) {
    Progress->SetValue(value);
    Counter->SetText(counter);
    RewardId->SetText(level);
}

void UIPassProgress::RefreshLevelBack(bool isGoldenPassBought) {
    PassLevelBack->SetSprite(isGoldenPassBought ? PassLevelBackGold : PassLevelBackSilver);
}

} // namespace orvanta
