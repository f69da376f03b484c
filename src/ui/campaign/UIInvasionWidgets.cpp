/*
 * Draws the prizes, wins and losses of the invasion and plays their animations. Three of the
 * widgets work alike: the call that starts an animation stores the caller's callback, and the end
 * of the animation runs it through Finish, once at most. The fourth has no animation and hands its
 * prize to a UIInvasionRewardWidget. The Refresh methods only draw what they are given and keep
 * none of it, so they must be called again when the data changes.
 */
#include "ui/campaign/UIInvasionWidgets.h"

#include "config/texts/DialogStrings.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/TextHelper.h"
#include "ui/campaign/UIFormInvasionCampaignEvent.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Mission = UIInvasionMissionWidget;
using Loss = UIInvasionLoseWidget;
using Reward = UIInvasionRewardWidget;
using Help = UIInvasionMissionHelpWidget;

static const std::tuple<Registered<Mission>, Registered<Loss>, Registered<Reward>, Registered<Help>> registered;

UIInvasionMissionWidget::~UIInvasionMissionWidget() = default;
UIInvasionLoseWidget::~UIInvasionLoseWidget() = default;
UIInvasionRewardWidget::~UIInvasionRewardWidget() = default;
UIInvasionMissionHelpWidget::~UIInvasionMissionHelpWidget() = default;

static void Finish(Callback<void()>& complete) {
    // The callback is emptied before it runs. A second signal then finds nothing to call, and the
    // callback may itself start an animation whose own callback is kept.
    if (const auto once = std::exchange(complete, {})) once();
}

// ---- A mission

void UIInvasionMissionWidget::Refresh(bool HasPrize, bool isEarned,
                                      const InvasionCampaignHelper::InvasionReward& reward) {
    SetShown(PrizeButton, HasPrize);
    SetShown(Earned, HasPrize && isEarned);
    if (!HasPrize) return;
    // Only one part of the prize is pictured: deduva first, then the container, then the rest.
    // With deduva 5 and minerals 300 it is DeduvaIcon and 5. With container 2 and minerals 300 it
    // is CardIcon, and the amount of 0 hides the number.
    Icon->SetSprite(FormUtility::GetSpriteFromAtlas(reward.deduva > 0      ? DeduvaIcon
                                                    : reward.container > 0 ? CardIcon
                                                                           : ResourcesIcon));
    const int32_t amount = reward.deduva > 0 ? reward.deduva : reward.container > 0 ? 0 : reward.minerals;
    ShowText(Amount, TextHelper::ToDigitNumber(amount), amount > 0);
}

void UIInvasionMissionWidget::Animate() {
    animator->SetTrigger("show");
}

void UIInvasionMissionWidget::ShowButton() {
    buttonTransform->SetLocalScale({});
    Tweens::Scale(*buttonTransform, 1.0f, animation_duration)
        ->SetEase(Ease::OutSine)
        ->SetUnscaled()
        ->SetOwner(GetSceneObject());
}

void UIInvasionMissionWidget::Pulse(Callback<void()> complete) {
    // Stored before the trigger, so that it is there when the clip calls PulseComplete. A second
    // Pulse before that replaces the waiting callback, which then never runs.
    _complete = std::move(complete);
    animator->SetTrigger("pulse");
}

void UIInvasionMissionWidget::PulseComplete() {
    Finish(_complete);
}

// ---- A loss

void UIInvasionLoseWidget::Show(Callback<void()> complete) {
    _complete = std::move(complete);
    animator->SetTrigger("show");
}

void UIInvasionLoseWidget::AnimationComplete() {
    Finish(_complete);
}

// ---- A prize

void UIInvasionRewardWidget::Refresh(const InvasionCampaignHelper::InvasionReward& reward) {
    struct Part {
        int32_t Amount;
        std::string_view Sprite;
        Handle<ZoText> Text, Popup;
    };
    const std::array parts{Part{reward.deduva, "deduva", DeduvaText, DeduvaPopupText},
                           Part{reward.minerals, "minerals", MineralsText, MineralsPopupText},
                           Part{reward.uranium, "uranium", UraniumText, UraniumPopupText},
                           Part{reward.gold_ore, "gold_ore", GoldOreText, GoldOrePopupText}};
    bool moreFollows = reward.container > 0;
    SetShown(Container, moreFollows);
    if (moreFollows)
        Container->SetSprite(FormUtility::GetSpriteFromAtlas(SkinsHelper::GetPackIconId(reward.container)));
    // Backwards, because plus i stands behind part i and is shown only if something shown follows
    // it. With deduva 5 and uranium 20 alone, uranium sets moreFollows, minerals stays hidden with
    // its plus, and deduva gets Pluses[0].
    for (size_t i = parts.size(); i-- > 0;) {
        const std::string text = Format("{0} <sprite name={1}>", parts[i].Amount, parts[i].Sprite);
        parts[i].Text->SetText(text);
        if (parts[i].Popup) parts[i].Popup->SetText(text);
        SetShown(parts[i].Text, parts[i].Amount > 0);
        // at() throws if Pluses has fewer than four entries, one for each part.
        SetShown(Pluses.at(i), parts[i].Amount > 0 && moreFollows);
        moreFollows = moreFollows || parts[i].Amount > 0;
    }
}

// The first counter to arrive ends it. A prize without counters, a box alone, has nothing to play.
void UIInvasionRewardWidget::AnimateReward(Callback<void()> cb) {
    _complete = std::move(cb);
    bool plays = false;
    for (const auto& counter : RewardAnimationControllers) {
        counter->Animate({this, &Reward::AnimationComplete});
        plays = plays || counter->GetSceneObject().ActiveInHierarchy();
    }
    if (!plays) AnimationComplete();
}

void UIInvasionRewardWidget::AnimationComplete() {
    Finish(_complete);
}

void UIInvasionMissionHelpWidget::Refresh(int32_t number, const InvasionCampaignHelper::InvasionMissionData& mission) {
    MissionName->SetText(FormatOrAsIs(GlobalConstants::DialogStrings::MissionPrizeNameText, number));
    // Here Reward is the member, which hides the alias of that name above.
    Reward->Refresh(mission.reward);
    SetShown(Checked, mission.state == UIFormInvasionCampaignEvent::CHECKPOINT_CLAIMED_STATE);
}

} // namespace orvanta
