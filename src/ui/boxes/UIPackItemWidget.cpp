/*
 * Turns the result of an opened pack into a list of fragments and shows it as a grid of cards. The
 * content widget hands the list to its deck; the deck's item widget fills the cards and raises a
 * static event, which the content widget passes on if it came from its own deck. A card must be
 * refreshed before its progress or upgrade arrow is shown, since those steps read what Refresh has
 * set up.
 */
#include "ui/boxes/UIPackItemWidget.h"

#include "config/Icons.h"
#include "config/texts/CardsFragmentsConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/EnumUtils.h"
#include "core/collections/IScrollItemData.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "sync/commands/FragmentData.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/ActionBase.h"
#include "ui/forms/FormUtility.h"
#include "ui/motion/UISmoothScale.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/scroll/UIDeck.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/skins/UISegmentedCardWidget.h"
#include "ui/text/ZoText.h"
#include <set>

namespace orvanta {

static const Registered<UIPackItemWidget> card;
static const Registered<UIDeckPackContentItemWidget> deck;
static const Registered<UIPackContentWidget> holderOfDeck;

Ref<PackContentData> PackContentData::GetPackContentData(const ActionBase& opening) {
    const auto content = New<PackContentData>();
    content->DataList = OpenContainerAction::GetFragmentsReceived(opening);
    std::set<int32_t> discovered;
    for (FragmentData& fragment : content->DataList) {
        // Such an entry is not put into the discovered set, so a later fragment of the same card
        // can still be marked.
        if (fragment.Compensation) continue;
        const int32_t card = fragment.CardClassId;
        // A missing or unknown rarity name falls back to the zero value of RarityType.
        fragment.Rarity = EnumNamed<RarityType>(DictionaryUtils::GetStringOrEmpty(
                                                    SkinsHelper::GetFirstLevelCardConfigByClassId(card), "rarity"))
                              .value_or(RarityType{});
        // Insert succeeds once for each card, so if a pack brings two fragments of the same new
        // card, only the first is marked.
        if (!SkinsHelper::SkinFirstLevelActivated(card) && SkinsHelper::CanUpgrade(card) &&
            discovered.insert(card).second)
            fragment.DiscoveredTextValue = "discovered";
    }
    return content;
}

UIPackItemWidget::~UIPackItemWidget() = default;

void UIPackItemWidget::OnCreate() {
    UIBase::OnCreate();
    PlusCounter->Finished = Owned(this, [this] { DigitPulse->Play(); });
    // The colours are saved before ResetProgress can paint over them. Their order matters: index 0
    // is the ordinary bar and 1 the legendary one, as ResetProgress expects.
    _barColors = {ProgressNotPlatinum->Sprite->GetColor(), ProgressPlatinum->Sprite->GetColor()};
}

void UIPackItemWidget::Refresh(const FragmentData& data, bool NoScale) {
    // The copy is stored first because the methods called below read Data, not the argument.
    Data = data;
    // A card is used again for other data, so the group of its former kind has to be switched off.
    DisableAllLogicalGroups();
    EnableLogicalGroup(data.Compensation ? "compensation" : "normal");
    SetInteractable(false);
    CanUpgradeGroup->SetAlpha(0);
    if (data.Compensation)
        ShowCompensation();
    else
        ShowFragment(/*isCopy=*/NoScale);
}

void UIPackItemWidget::ShowCompensation() {
    // With the glow object off, ShowCanUpdate returns at once for a compensation.
    CanUpgradeGlow->GetSceneObject().SetActive(false);
    Compensation->SetText(Data->Compensation->GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/false,
                                                             /*showPlus=*/false));
    constexpr auto& icons = GlobalConstants::PackInfoCompensationIconsMapping;
    const auto icon = std::ranges::find(icons, NameOf(Data->Compensation->Type), &GlobalConstants::IconName::Key);
    // The entry is read only if the search found one. The icon stays hidden when the resource has
    // no entry or the image can't be set.
    CompensationIcon->GetSceneObject().SetActive(icon != icons.end() &&
                                                 FormUtility::SetImageFromAtlas(CompensationIcon.Get(), icon->Sprite));
}

void UIPackItemWidget::ShowFragment(bool isCopy) {
    SkinsHelper::CardIconSetup(SegmentsIcon.Get(), Data->CardClassId, Data->FragmentNum);
    CardName->SetText(L10N::GetCardName(Data->CardClassId));
    SegmentsIcon->SetBorderImageByCardRarity(Data->Rarity);
    const std::string total = TextHelper::ToDigitNumber(Data->FragmentsTotalCount);
    // A maxed card shows only its total; another shows total and need, such as 12/20.
    LevelCounter->SetText(Data->LevelMaxed() ? total : total + "/" + TextHelper::ToDigitNumber(Data->NeedFragments));
    PlusCounter->ResetCounter();
    CanUpgradeGlow->GetSceneObject().SetActive(!isCopy && Data->CanUpgrade());
    ResetProgress();
    if (isCopy) return;
    PlusCounter->SetCounterValue(1); // It counts from here when the card has landed.
    // The text is blanked so that the starting 1 is not seen before ShowAndStartRefreshProgress
    // sets the real count.
    PlusCounter->Counter->SetText("");
}

UISmoothScale& UIPackItemWidget::ProgressSmoothScale() const {
    return Data->Rarity == RarityType::Legendary ? *ProgressPlatinum : *ProgressNotPlatinum;
}

void UIPackItemWidget::ResetProgress() {
    UISmoothScale& bar = ProgressSmoothScale();
    // Just one of the two bars is left active, the one that fits the rarity.
    for (const Handle<UISmoothScale>& each : {ProgressNotPlatinum, ProgressPlatinum})
        each->GetSceneObject().SetActive(each.Get() == &bar);
    bar.Sprite->SetColor(Data->LevelMaxed() ? GlobalConstants::CardsFragmentsConstants::LevelMaxedProgressColor
                                            : _barColors[&bar == ProgressPlatinum.Get()]);
    // Smoothing is off for the reset, so the bar jumps to empty, or to full for a maxed card. It
    // is on again for the later change to the real progress.
    bar.EnableSmooth = false;
    bar.SetValue(Data->LevelMaxed() ? 1 : 0, 0, 1);
    bar.EnableSmooth = true;
}

void UIPackItemWidget::SetInteractable(bool interactable) {
    AlphaGroup->SetUsable(interactable);
}

Task<> UIPackItemWidget::ShowAndStartRefreshProgress() {
    co_await Frame::Delay(UPDATE_PLUS_COUNTER_DELAY, TimeKind::Real, DestroyToken());
    // Data is checked after the wait, since the card may have been given other data meanwhile.
    if (!Data || Data->Compensation) co_return;
    PlusCounter->SetCounterValue(Data->Count);
    // The upper limit grows with the progress: 0.4 fills 0.4 of the bar, while 1.5 gets the range
    // 0 to 1.5 and fills it whole. A maxed bar is already full.
    if (!Data->LevelMaxed()) ProgressSmoothScale().SetValue(Data->Progress, 0, std::max(Data->Progress, 1.0f));
}

Task<> UIPackItemWidget::ShowCanUpdate() {
    // The glow's active flag keeps the decision made in Refresh, so copies and cards that can't be
    // upgraded end here.
    if (!CanUpgradeGlow->GetSceneObject().ActiveSelf()) co_return;
    co_await Frame::Until([this] { return CanUpgradeGlow->Alpha() <= WaitForAlphaValue; }, DestroyToken());
    for (float time = 0; time < TARGET_START_SHOW_TIME; time += Time::UnscaledDelta()) {
        CanUpgradeGroup->SetAlpha(time / TARGET_START_SHOW_TIME);
        co_await Frame::Next(DestroyToken());
    }
    // The last step of the loop stays below 1, for instance 0.19 / 0.2 = 0.95, so full alpha is
    // set here.
    CanUpgradeGroup->SetAlpha(1);
}

// Each frame closes in on the target from where the card is now.
Task<> UIPackItemWidget::Fly(float flyTime, Vector3 from, Vector3 to) {
    Transform& place = GetTransform();
    float scale = InitialAppearanceScale;
    place.SetPosition(from);
    for (float time = 0; time < flyTime;) {
        place.SetLocalScale({scale, scale, scale});
        AlphaGroup->SetAlpha(std::min(time / BecameVisibleByAlphaTime, 1.0f));
        // Once the wait reports cancellation the card may be gone, so the coroutine leaves without
        // touching a member.
        if (co_await Frame::Next(DestroyToken()).Quietly()) co_return;
        time += Time::UnscaledDelta() * _localAnimationsSpeed;
        const float share = std::min(time / flyTime, 1.0f);
        place.SetPosition(Lerp(place.Position(), to, Eased(Ease::OutSine, share)));
        // The remaining gap to full size shrinks by this share: from 0.5, a share of 0.2 gives
        // 0.6.
        scale += share * (1 - scale);
    }
}

void UIPackItemWidget::ChangeSpeed(float speed) {
    _localAnimationsSpeed = speed;
    PlusCounter->ChangeSpeed(speed);
    for (const Handle<UISmoothScale>& bar : {ProgressNotPlatinum, ProgressPlatinum}) bar->ChangeSpeed(speed);
    for (AnimationState* pulse : DigitPulse->States()) pulse->SetSpeed(speed);
}

void UIDeckPackContentItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Data of another type leaves the cards as they are and raises no event.
    const auto content = As<PackContentData>(data);
    if (!content) return;
    // Inactive cards count too, so those hidden by a smaller pack are used again. From an empty
    // grid, packs of 3, 1 and 4 create three cards, then none, then one.
    auto cards = GetSceneObject().GetComponentsBelow<UIPackItemWidget>(Search::WithInactive);
    while (cards.size() < content->DataList.size())
        cards.push_back(SceneObject::Instantiate(*ItemPrefab, GetTransform()));
    for (size_t i = 0; i < cards.size(); ++i) {
        cards[i]->GetSceneObject().SetActive(i < content->DataList.size());
        cards[i]->AlphaGroup->SetAlpha(0); // It shows when its copy has landed.
        if (i < content->DataList.size()) cards[i]->Refresh(content->DataList[i], /*NoScale=*/false);
    }
    // The event comes after the last card is filled, and for an empty list as well, so listeners
    // can rely on finished cards.
    OnDeckItemsRefreshedEvent(*this);
}

UIPackContentWidget::~UIPackContentWidget() = default;

void UIPackContentWidget::OnEnable() {
    UIBase::OnEnable();
    // The event is static and outlives this widget, so each Add here needs its Remove in
    // OnDisable.
    UIDeckPackContentItemWidget::OnDeckItemsRefreshedEvent.Add(this, &UIPackContentWidget::PackItemsRefreshed);
}

void UIPackContentWidget::OnDisable() {
    UIDeckPackContentItemWidget::OnDeckItemsRefreshedEvent.Remove(this, &UIPackContentWidget::PackItemsRefreshed);
    UIBase::OnDisable();
}

void UIPackContentWidget::Refresh(const Ref<PackContentData>& data) {
    Deck->Refresh(data, /*stopMoving=*/true, /*controlZeroAnchoredPosition=*/true);
}

void UIPackContentWidget::PackItemsRefreshed(UIDeckPackContentItemWidget& sender) {
    // Every grid raises the same static event, so those of other decks are filtered out by their
    // address.
    if (&sender == Deck->Widget()) InvokeUIAction(PackItemsRefreshedEvent);
}

} // namespace orvanta
