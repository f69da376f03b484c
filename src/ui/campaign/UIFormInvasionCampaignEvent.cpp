#include "ui/campaign/UIFormInvasionCampaignEvent.h"

#include "config/texts/AsteroidBubbleConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/LibModel.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormInvasionCampaignEvent;
using Invasion = InvasionCampaignHelper;

static const std::tuple<Registered<Form>, Registered<UIInvasionMissionWidget>, Registered<UIInvasionLoseWidget>,
                        Registered<UIInvasionRewardWidget>, Registered<UIInvasionMissionHelpWidget>>
    registered;

static void Grow(SceneObject& object, float seconds) {
    object.SetActive(true);
    object.GetTransform().SetLocalScale({});
    Tweens::Scale(object.GetTransform(), 1.0f, seconds)->SetUnscaled()->SetOwner(object);
}

template <class Widget> static void ShowSoMany(std::vector<Handle<Widget>>& widgets, int32_t count) {
    while (std::ssize(widgets) < count)
        widgets.emplace_back(SceneObject::Instantiate(*widgets.front(), *widgets.front()->GetTransform().Parent()));
    for (int32_t i = 0; i < std::ssize(widgets); ++i) widgets[i]->GetSceneObject().SetActive(i < count);
}

// ---- Widgets

UIInvasionMissionWidget::~UIInvasionMissionWidget() = default;
UIInvasionRewardWidget::~UIInvasionRewardWidget() = default;
UIInvasionMissionHelpWidget::~UIInvasionMissionHelpWidget() = default;

void UIInvasionMissionWidget::Refresh(bool HasPrize, bool grayscale, const Invasion::InvasionReward& reward) {
    PrizeButton->GetSceneObject().SetActive(HasPrize);
    if (!HasPrize) return;
    Icon->SetSprite(FormUtility::GetSpriteFromAtlas(reward.deduva > 0      ? DeduvaIcon
                                                    : reward.container > 0 ? CardIcon
                                                                           : ResourcesIcon));
    UIExtentions::SetGrayScale(PrizeButton.Get(), grayscale);
}

void UIInvasionMissionWidget::Animate() {
    Grow(*WonMark, animation_duration);
}

void UIInvasionMissionWidget::ShowButton() {
    Grow(PrizeButton->GetSceneObject(), animation_duration);
}

void UIInvasionLoseWidget::Show() {
    Grow(*LostMark, 0.5f);
}

void UIInvasionRewardWidget::Refresh(const Invasion::InvasionReward& reward) {
    const std::array texts{DeduvaText, MineralsText, UraniumText, GoldOreText};
    const std::array amounts{reward.deduva, reward.minerals, reward.uranium, reward.gold_ore};
    constexpr std::array sprites{"deduva", "minerals", "uranium", "gold_ore"};
    bool moreFollows = reward.container > 0;
    Container->GetSceneObject().SetActive(moreFollows);
    if (moreFollows)
        Container->SetSprite(FormUtility::GetSpriteFromAtlas(SkinsHelper::GetPackIconId(reward.container)));
    for (size_t i = texts.size(); i-- > 0;) {
        texts[i]->SetText(Format("{0} <sprite name={1}>", amounts[i], sprites[i]));
        texts[i]->GetSceneObject().SetActive(amounts[i] > 0);
        Pluses.at(i)->SetActive(amounts[i] > 0 && moreFollows);
        moreFollows = moreFollows || amounts[i] > 0;
    }
}

void UIInvasionMissionHelpWidget::Refresh(int32_t number, const Invasion::InvasionMissionData& mission) {
    MissionName->SetText(FormatOrAsIs(GlobalConstants::DialogStrings::MissionPrizeNameText, number));
    Reward->Refresh(mission.reward);
    Checked->SetActive(mission.state == Form::CHECKPOINT_CLAIMED_STATE);
}

// ---- The window

Form::UIFormInvasionCampaignEvent() = default;
Form::~UIFormInvasionCampaignEvent() = default;

void Form::OnDisable() {
    _animation.Cancel();
    if (!std::exchange(_campaignId, {}).empty()) {
        _previousWins = _wins;
        _previousLosses = _losses;
    }
    UIForm::OnDisable();
}

void Form::Refresh(int32_t asteroid_id, std::string campaign_id, bool attack_grayscaled) {
    _campaignId = std::move(campaign_id);
    _missionsCount = Invasion::GetMaxMissionsCount(asteroid_id);
    _wins = Invasion::GetCurrentProgress(asteroid_id);
    _losses = Invasion::GetLossesCount(_campaignId);
    _prizes = Invasion::GetCheckpointRewardsForCampaign(_campaignId);
    _isActive = Invasion::InvasionIsActive(asteroid_id);
    _shownLosses = _previousLosses == -1 ? _losses : std::min(_previousLosses, _losses);
    ShowWins(_previousWins == -1 ? _wins : std::min(_previousWins, _wins));
    SetShown(AttackButton, _isActive);
    SetShown(BuyButton, !_isActive);
    UIExtentions::SetGrayScale(AttackButton.Get(), attack_grayscaled);
    OnPopupTrigger();
    OnInfoPopupTrigger();
    UpdateSquadPanel({});
    ShowSoMany(LossMarks, Invasion::GetMaxLossesCount(_campaignId));
    for (int32_t i = 0; i < std::ssize(LossMarks); ++i) SetShown(LossMarks[i]->LostMark, i < _shownLosses);
    ShowSoMany(MissionMarks, _missionsCount);
    for (const Handle<UIInvasionMissionWidget>& mark : MissionMarks) {
        SetShown(mark->WonMark, false);
        mark->Refresh(/*HasPrize=*/false, /*grayscale=*/false, {});
    }
}

void Form::ShowWins(int32_t wins) {
    using Words = GlobalConstants::AsteroidBubbleConstants;
    _shownWins = wins;
    WinsCounter->SetText(std::to_string(wins));
    ProgressText->SetText(FormatOrAsIs(
        _isActive ? Words::InvasionCampaignProgress : Words::InvasionCampaignProgressComplete, wins, _missionsCount));
}

void Form::UpdateSquadPanel(std::vector<Ref<IScrollItemData>> membersWithInvasion) {
    const bool isInSquad = StaticDependenciesHolder::LibModel->IsInSquad(),
               hasRows = isInSquad && !membersWithInvasion.empty();
    SetShown(NoSquadHelp, !isInSquad);
    SetShown(SearchSquadHint, isInSquad && !hasRows);
    SetShown(SquadList, hasRows);
    if (hasRows) SquadList->Refresh(std::move(membersWithInvasion));
}

void Form::AfterFormOpened() {
    UIForm::AfterFormOpened();
    PlayOpening(_animation.Restart()).Forget();
}

Task<> Form::PlayOpening(CancellationToken token) {
    const Ref self(this);
    const auto pause = [&token](float seconds) { return Frame::Delay(seconds, TimeKind::Unscaled, token); };
    for (int32_t i = 0; i < std::min(_shownWins, _missionsCount); ++i) {
        MissionMarks[i]->Animate();
        co_await pause(DelayBetweenMissionAnimations);
    }
    if (_shownWins != _wins || _shownLosses != _losses) co_await pause(DelayForChangesAnimation);
    for (int32_t i = _shownWins; i < std::min(_wins, _missionsCount); ++i) MissionMarks[i]->Animate();
    for (int32_t i = _shownLosses; i < _losses && i < std::ssize(LossMarks); ++i) LossMarks[i]->Show();
    ShowWins(_wins);
    co_await pause(DelayBetweenMissionAnimations);
    for (int32_t number = 1; number <= _missionsCount; ++number) {
        if (!RefreshMark(number)) continue;
        MissionMarks[number - 1]->ShowButton();
        co_await pause(DelayBetweenMissionAnimations);
    }
    co_await pause(DelayForChangesAnimation);
    CheckRewards();
}

bool Form::RefreshMark(int32_t number) {
    const auto found = _prizes.find(number);
    const Invasion::InvasionMissionData prize =
        found == _prizes.end() ? Invasion::InvasionMissionData() : found->second;
    const bool hasPrize = prize.reward.HasReward() && prize.state != CHECKPOINT_CLAIMED_STATE;
    MissionMarks[number - 1]->Refresh(hasPrize, /*grayscale=*/prize.state != CHECKPOINT_ENABLE_STATE, prize.reward);
    return hasPrize;
}

// ---- Prizes

void Form::CheckRewards() {
    for (const auto& [number, prize] : _prizes)
        if (prize.state == CHECKPOINT_ENABLE_STATE) return ShowPrize(number);
}

void Form::OnPrize(Handle<ZO_Btn> sender) {
    for (int32_t i = 0; i < std::ssize(MissionMarks); ++i)
        if (MissionMarks[i]->PrizeButton == sender && _prizes.contains(i + 1)) ShowPrize(i + 1);
}

void Form::ShowPrize(int32_t number) {
    const Invasion::InvasionMissionData& prize = _prizes.at(_openPrize = number);
    RewardWidget->Refresh(prize.reward);
    SetShown(ClaimButton, prize.state != CHECKPOINT_CLAIMED_STATE);
    SetShown(AlreadyClaimed, prize.state == CHECKPOINT_CLAIMED_STATE);
    UIExtentions::SetGrayScale(ClaimButton.Get(), prize.state == CHECKPOINT_DISABLE_STATE);
    SetShown(PrizePopup, true);
}

void Form::OnClaim() {
    const auto prize = _prizes.find(_openPrize);
    if (prize != _prizes.end() && prize->second.state == CHECKPOINT_ENABLE_STATE)
        InvokeUIAction(ClaimEvent, New<UIEventArgsWithObj>(prize->second.code));
}

Task<> Form::PlayReward(CancellationToken token) {
    const Ref self(this);
    _prizes = Invasion::GetCheckpointRewardsForCampaign(_campaignId);
    for (int32_t number = 1; number <= _missionsCount; ++number) RefreshMark(number);
    SetShown(ClaimButton, false);
    Grow(RewardWidget->GetSceneObject(), DelayBetweenMissionAnimations);
    co_await Frame::Delay(DelayForChangesAnimation, TimeKind::Unscaled, token);
    OnPopupTrigger();
    const auto prize = _prizes.find(_openPrize);
    if (prize == _prizes.end() || prize->second.reward.container < 1) co_return CheckRewards();
    InvokeUIAction(RewardAnimated, New<UIEventArgsWithObj>(prize->second.reward.container));
}

void Form::OnInfo() {
    ShowSoMany(HelpRows, static_cast<int32_t>(_prizes.size()));
    size_t row = 0;
    for (const auto& [number, prize] : _prizes) HelpRows[row++]->Refresh(number, prize);
    SetShown(InfoPopup, true);
}

} // namespace orvanta
