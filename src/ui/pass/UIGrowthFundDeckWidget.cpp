/*
 * Shows the growth fund as a scroll list of steps and plays the claim animations. Refresh feeds
 * the items to the rows, and a row rebuilds its rewards and picks its claim state from its item. A
 * click on a row goes through a static event to the sheet, which passes the item on as
 * ClaimClickEvent; nothing is marked as claimed here. Claim and SetSpiceCounters are separate
 * calls that only animate the row and the numbers. Experience and level come from the shared
 * UserInfo, so a row shows a change in them only after another Refresh.
 */
#include "ui/pass/UIGrowthFundDeckWidget.h"

#include "config/texts/FormGrowthFundConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/pass/GrowthFundHelper.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/quests/TaskParts.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/story/AvatarPicture.h"
#include "ui/widgets/ProgressBarViewModel.h"

namespace orvanta {

using Texts = GlobalConstants::FormGrowthFundConstants;
using namespace TaskParts;

static const Registered<UIGrowthFundScrollItemReward> reward;
static const Registered<UIGrowthFundScrollItem> step;
static const Registered<UIGrowthFundDeckWidget> deck;

// ---- One good

UIGrowthFundScrollItemReward::~UIGrowthFundScrollItemReward() = default;

void UIGrowthFundScrollItemReward::OnRemoved() {
    // The tweens work on parts of this object, so they are stopped before it goes.
    if (_sequence) _sequence->Kill();
}

void UIGrowthFundScrollItemReward::Initialize(std::string_view iconId, std::string_view value, bool claimed) {
    Show(Icon, FormUtility::SetImageFromAtlas(Icon.Get(), iconId));
    Say(Text, value);
    Show(ClaimMark, claimed);
}

// Everything starts at time 0 of one sequence, so the mark grows while the copies rise and fade.
// The icon and the amount themselves stay in place, and a second call stops the running sequence
// first.
void UIGrowthFundScrollItemReward::Claim() {
    if (_sequence) _sequence->Kill();
    _sequence = TweenSequence::Create();
    if (ClaimMark) {
        Transform& mark = ClaimMark->GetTransform();
        // The mark's scale is read before it is set to zero, because it is the target of the
        // tween.
        const Vector3 scale = mark.LocalScale();
        ClaimMark->SetActive(true);
        mark.SetLocalScale({0, 0, 0});
        _sequence->Insert(0, Tweens::Scale(mark, scale, 0.3f));
    }
    const auto floatOff = [this]<class T>(const Handle<T>& part) -> T* {
        // A missing or hidden part gives no copy, and the null result tells the caller to leave
        // the text alone.
        if (!part || !part->IsActiveAndEnabled()) return nullptr;
        SceneObject& copy = *SceneObject::Instantiate(part->GetSceneObject());
        copy.GetTransform().SetParent(&part->GetTransform(), false);
        T* graphic = copy.template GetComponent<T>();
        // The copy now hangs under the part itself, where its anchors could give it another size,
        // so the measured size of the part is set on it.
        const Rect room = part->Rectangle().LocalRect();
        graphic->Rectangle().SetSize(Axis::Horizontal, room.width);
        graphic->Rectangle().SetSize(Axis::Vertical, room.height);
        copy.GetTransform().SetLocalPosition({0, 0, 0});
        _sequence->Insert(0, Tweens::LocalMoveY(copy.GetTransform(), 50, 1));
        _sequence->Insert(0, Tweens::Scale(copy.GetTransform(), 0.7f, 1));
        // The fade waits 0.3 seconds and lasts 0.5, so the copy is invisible at 0.8 seconds while
        // its move runs on to 1.
        _sequence->Insert(0, Tweens::Fade(*graphic, 0, 0.5f)->SetDelay(0.3f));
        return graphic;
    };
    floatOff(Icon);
    // The plus goes on the copy only: an amount of 500 stays as it is in the row and floats off as
    // +500.
    if (ZoText* amount = floatOff(Text)) amount->SetText("+" + Text->UnformattedText());
    _sequence->SetUnscaled();
}

// ---- One step

UIGrowthFundScrollItem::~UIGrowthFundScrollItem() = default;

void UIGrowthFundScrollItem::OnStart() {
    UIScrollItem::OnStart();
    Say(ClaimedText, Texts::Claimed);
    if (ClaimButton) ClaimButton->SetText(Texts::CanBeClaim);
}

void UIGrowthFundScrollItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Data of another type leaves the parts of the row as they were.
    const auto* item = dynamic_cast<const GrowthFundItemData*>(data.get());
    if (!item) return;
    SetProgressBar(item->ExpRequired, item->ExpRequiredPrevious);
    SetInfoText(item->LevelRequired);
    SetRewards(item->Rewards, item->IsClaimed());
    SetClaimLayout(*item);
}

void UIGrowthFundScrollItem::SetProgressBar(int32_t expRequired, int32_t expRequiredPrevious) {
    const int32_t experience = StaticDependenciesHolder::UserInfo->experience;
    Show(ProgressBarRoot, expRequiredPrevious != 0);
    // Both ends count: for a step from 100 to 200, experience of 100, 150 or 200 shows the
    // numbers, and 201 hides them.
    Show(ProgressText, expRequiredPrevious <= experience && experience <= expRequired);
    if (!ProgressBar) return;
    const auto model = New<ProgressBarViewModel>(float(experience), float(expRequiredPrevious), float(expRequired));
    // The text sets the value against the top of the range, not against the length of the step: a
    // value of 150 between 100 and 200 reads 150/200.
    model->ProgressFormat = [](const ProgressBarViewModel& bar, float value) {
        return Format("{0}/{1}", TextHelper::ToDigitNumber(int32_t(value)),
                      TextHelper::ToDigitNumber(int32_t(bar.Max())));
    };
    ProgressBar->SetViewModel(model);
}

void UIGrowthFundScrollItem::SetInfoText(int32_t levelRequired) {
    const bool isReached = StaticDependenciesHolder::UserInfo->level >= levelRequired;
    Say(InfoText,
        isReached ? std::string(Texts::ItemOpened) : FormatOrAsIs(Texts::ItemBlockByLevelInfo.Text(), levelRequired));
    Say(LevelText, std::to_string(levelRequired));
}

void UIGrowthFundScrollItem::SetRewards(const std::vector<GrowthFundReward>& rewards, bool claimed) {
    // The exchange empties _rewards before anything is destroyed, so no old handle stays in the
    // list even if the method returns just below.
    for (const auto& old : std::exchange(_rewards, {}))
        if (old) DestroyObject(&old->GetSceneObject());
    if (!RewardContainer || !RewardTemplate) return;
    for (const GrowthFundReward& reward : rewards) {
        SceneObject& made = *SceneObject::Instantiate(RewardTemplate->GetSceneObject());
        made.GetTransform().SetParent(RewardContainer.Get(), false);
        // A copy takes over the active flag of the template, which may be switched off in the
        // scene.
        made.SetActive(true);
        auto* shown = made.GetComponent<UIGrowthFundScrollItemReward>();
        shown->Initialize(GrowthFundHelper::GetIconId(reward.Type), TextHelper::ToDigitNumber(reward.Value), claimed);
        _rewards.emplace_back(shown);
    }
}

// Undoes what AnimateClaimAsync leaves behind, a shifted position and a changed alpha, so that the
// row can show another state.
static void ResetPart(SceneObject& part) {
    part.SetActive(false);
    part.GetTransform().SetLocalPosition({0, 0, 0});
    part.GetOrAddComponent<CanvasGroup>().SetAlpha(1);
}

void UIGrowthFundScrollItem::SetClaimLayout(const GrowthFundItemData& item) {
    if (ClaimedText) ResetPart(ClaimedText->GetSceneObject());
    if (ClaimButton) ResetPart(ClaimButton->GetSceneObject());
    // A claimed step shows the text. An unrewarded one shows the button, grey unless the fund is
    // active and the step is next. A step that is next but not unrewarded shows it grey, and
    // otherwise both stay hidden after the reset above.
    const bool isClaimed = item.IsClaimed();
    if (isClaimed)
        Show(ClaimedText, true);
    else if (item.IsUnrewarded())
        ActivateButton(/*gray=*/!GrowthFundHelper::IsFundActive() || !item.IsNextToReward());
    else if (item.IsNextToReward())
        ActivateButton(/*gray=*/true);
    if (DimmedGroup) DimmedGroup->SetAlpha(isClaimed ? 0.6f : 1);
    Show(ClaimedIcon, isClaimed);
}

// Only the styles differ. OnClaimClick does not look at them, so a listener has to judge from the
// item whether a claim is allowed.
void UIGrowthFundScrollItem::ActivateButton(bool gray) {
    if (!ClaimButton) return;
    Show(ClaimButton, true);
    ClaimButton->SetStyle(gray ? LockedStyle : AvailableStyle);
    ClaimButton->SetFontStyle(gray ? LockedTextStyle : AvailableTextStyle);
}

void UIGrowthFundScrollItem::OnClaimClick() {
    if (const auto item = As<GrowthFundItemData>(ScrollItemData)) OnClaimClickedEvent(item);
}

// Swaps the button for the claimed text: the button slides 50 to the right and fades out while the
// text comes in from 50 on the left. The method returns at once, and the sequence runs onComplete
// at its end.
void UIGrowthFundScrollItem::AnimateClaimAsync(Callback<void()> onComplete) {
    constexpr float way = 50, moving = 0.8f, fading = 0.3f;
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    if (ClaimedText) {
        SceneObject& claimed = ClaimedText->GetSceneObject();
        // This also makes sure that a CanvasGroup exists, which the lines below fetch without a
        // check.
        ResetPart(claimed);
        claimed.GetTransform().SetLocalPosition({-way, 0, 0});
        claimed.GetComponent<CanvasGroup>()->SetAlpha(0);
        claimed.SetActive(true);
        sequence->Insert(0, Tweens::LocalMoveX(claimed.GetTransform(), 0, moving));
        sequence->Insert(0, Tweens::Fade(*claimed.GetComponent<CanvasGroup>(), 1, fading));
    }
    if (ClaimButton) {
        SceneObject& button = ClaimButton->GetSceneObject();
        sequence->Insert(0, Tweens::LocalMoveX(button.GetTransform(), way, moving));
        sequence->Insert(0, Tweens::Fade(button.GetOrAddComponent<CanvasGroup>(), 0, fading));
    }
    // Rewards run sequences of their own, and onComplete does not wait for them: their copies move
    // for 1 second, this row for 0.8.
    for (const auto& reward : _rewards)
        if (reward) reward->Claim();
    // Unscaled time keeps the animation going while game time is slowed or paused.
    sequence->SetUnscaled()->SetOwner(GetSceneObject())->OnComplete(std::move(onComplete));
}

// ---- The sheet

UIGrowthFundDeckWidget::~UIGrowthFundDeckWidget() = default;

void UIGrowthFundDeckWidget::OnCreate() {
    UIBase::OnCreate();
    // The event is static and outlives this sheet, so OnRemoved has to take the handler off again.
    UIGrowthFundScrollItem::OnClaimClickedEvent.Add(this, &UIGrowthFundDeckWidget::OnClaimClicked);
    Say(_titleText, Texts::Title);
    Say(_descriptionText, Texts::Description);
    Say(_activatedText, Texts::ActivatedLabel);
    Say(_spiceInfoText, Texts::SpiceEarned);
    Say(_promotionTitleText, Texts::PromotionTitle);
    Say(_promotionValueText, Texts::PromotionValue);
    if (_activateButton) _activateButton->SetText(Texts::ActivateButton);
    // The sheet does not wait for the avatar; the token lets the work be dropped when the sheet is
    // destroyed.
    ShowAvatar(_npcRenderer, AvatarType::Duru, DestroyToken()).Forget();
}

void UIGrowthFundDeckWidget::OnRemoved() {
    UIGrowthFundScrollItem::OnClaimClickedEvent.Remove(this, &UIGrowthFundDeckWidget::OnClaimClicked);
    if (_sequence) _sequence->Kill();
    UIBase::OnRemoved();
}

void UIGrowthFundDeckWidget::OnClaimClicked(const Ref<GrowthFundItemData>& item) {
    InvokeUIAction(ClaimClickEvent, New<UIEventArgsWithObj>(this, item));
}

RectTransform* UIGrowthFundDeckWidget::ActivateButton() const {
    return _activateButton ? &_activateButton->Rectangle() : nullptr;
}

void UIGrowthFundDeckWidget::Refresh(const Ref<GrowthFundData>& data) {
    if (!_itemList) return;
    if (!data || data->Items.empty()) return _itemList->Clear();
    _itemList->Refresh(ScrollItems(data->Items.begin(), data->Items.end()));
    SetActivateLayout();
}

// The button and the promotion give way to the activated label once the fund is active. The
// button's text from OnCreate is replaced here by the cost.
void UIGrowthFundDeckWidget::SetActivateLayout() {
    const bool isActive = GrowthFundHelper::IsFundActive();
    Show(_activateButton, !isActive);
    Show(_promotionLayout, !isActive);
    Show(_activatedText, isActive);
    if (_activateButton) _activateButton->SetText(GrowthFundHelper::GetGrowthFundCostString());
}

void UIGrowthFundDeckWidget::ScrollTo(int32_t index, bool smooth) {
    if (_itemList) _itemList->ScrollTo(index, smooth);
}

// The current counts are the numbers on display, not the targets, so calling this on each step of
// the tweens shows the values in between.
void UIGrowthFundDeckWidget::ShowSpice() {
    Say(_unrewardedSpiceCountText, TextHelper::ToDigitNumber(_currentUnrewardedSpiceCount));
    Say(_totalSpiceCountText, Format("{0} / {1}", TextHelper::ToDigitNumber(_currentRewardedSpiceCount),
                                     TextHelper::ToDigitNumber(_maxRewardedSpiceCount)));
}

void UIGrowthFundDeckWidget::SetSpiceCounters(int32_t unrewardedCount, int32_t rewardedCount, int32_t totalCount,
                                              bool smooth) {
    // The new tweens take their start from the counters, so a count stopped at 30 and then sent to
    // 50 goes from 30 to 50.
    if (_sequence) _sequence->Kill();
    _sequence = TweenSequence::Create();
    _maxRewardedSpiceCount = totalCount;
    // A jump also goes through the sequence, with a duration of 0, so both cases end in the same
    // OnComplete.
    const float seconds = smooth ? SpiceRefillDuration : 0;
    const auto count = [&](int32_t& shown, int32_t end) {
        // The captured reference leads to a field of this widget, not to a local, so it is still
        // valid when the tween runs after this method has returned.
        const auto show = [&shown](int32_t now) { shown = now; };
        _sequence->Insert(0, Tweens::ToInt(Owned(this, [&shown] { return shown; }), Owned(this, show), end, seconds));
    };
    count(_currentUnrewardedSpiceCount, unrewardedCount);
    count(_currentRewardedSpiceCount, rewardedCount);
    _sequence->SetUnscaled()
        ->OnStep(Owned(this, [this] { ShowSpice(); }))
        ->OnComplete(Owned(this, [this, unrewardedCount] {
            // The texts are hidden only at the end, so a count that falls to 0 can be seen running
            // down.
            ShowSpice();
            Show(_unrewardedSpiceCountText, unrewardedCount > 0);
            Show(_spiceInfoText, unrewardedCount > 0);
        }));
}

void UIGrowthFundDeckWidget::Claim(const GrowthFundItemData& item, Callback<void()> onComplete) {
    auto* row = _itemList ? dynamic_cast<UIGrowthFundScrollItem*>(_itemList->GetWidgetAccordingData(&item)) : nullptr;
    if (!row) return;
    const auto punch = [](Transform& target) {
        // The delay starts the punch at 0.7 seconds, just before the row's slide of 0.8 seconds
        // ends.
        Tweens::Punch(target, {0.25f, 0.25f, 0.25f}, 0.5f, 3, 0.5f)->SetDelay(0.7f)->SetUnscaled();
    };
    if (_spiceIcon) punch(_spiceIcon->GetTransform());
    if (_unrewardedSpiceCountText) punch(_unrewardedSpiceCountText->GetTransform());
    if (_spiceEffect) {
        // An effect still playing from an earlier claim starts over instead of running on.
        _spiceEffect->Stop();
        _spiceEffect->Play();
    }
    row->AnimateClaimAsync(std::move(onComplete));
}

} // namespace orvanta
