/*
 * Shows a season's levels in a horizontal scroll and keeps the season title, logo, premium buttons
 * and promo marks in step with the pass data. Refresh is the entry: it stores the data, and the
 * scroll then asks back through OnUpdateItem for the content of a slot by index. The level lookups
 * search that stored data, so it has to be set before any scrolling is worked out. User actions
 * leave through static events, and promo signals from the bus only refresh the promo marks.
 */
#include "ui/pass/UIPassDeckWidget.h"

#include "app/signals/PassSignals.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/PassConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "features/pass/OrvantaPassData.h"
#include "features/pass/OrvantaPassHelper.h"
#include "platform/account/UserInfo.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/pass/OrvantaPassPromoData.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::PassConstants;
using Deck = UIPassDeckWidget;

static const Registered<Deck> registered;

// A missing part is skipped, so a layout may leave out what it doesn't need. A SceneObject is
// switched directly, a component through the object it sits on.
template <class T> static void Show(const Handle<T>& part, bool shown) {
    if (!part) return;
    if constexpr (std::is_same_v<T, SceneObject>)
        part->SetActive(shown);
    else
        part->GetSceneObject().SetActive(shown);
}

UIPassDeckWidget::~UIPassDeckWidget() = default;

void UIPassDeckWidget::OnCreate() {
    UIBase::OnCreate();
    Listen(true);
}

void UIPassDeckWidget::OnRemoved() {
    Listen(false);
    // This callback is bound to the widget, so it is emptied before the widget goes; the scroll
    // would otherwise keep calling into it.
    if (Scroll) Scroll->GetIndexByItemName = {};
    UIBase::OnRemoved();
}

void UIPassDeckWidget::Listen(bool listen) {
    // The flag makes a repeated call with the same value do nothing, so a handler is neither added
    // twice nor removed twice.
    if (!Scroll || std::exchange(_listens, listen) == listen) return;
    SignalBus& bus = *Holder::Signals;
    if (listen) {
        Scroll->OnBeginDragEvent.Add(this, &Deck::OnBeginDrag);
        Scroll->OnUpdateItemEvent.Add(this, &Deck::OnUpdateItem);
        bus.Subscribe<GoldPromoElapsedSignal>(this, &Deck::OnPromoElapsed<GoldPromoElapsedSignal>);
        bus.Subscribe<DiamondPromoElapsedSignal>(this, &Deck::OnPromoElapsed<DiamondPromoElapsedSignal>);
    } else {
        Scroll->OnBeginDragEvent.Remove(this, &Deck::OnBeginDrag);
        Scroll->OnUpdateItemEvent.Remove(this, &Deck::OnUpdateItem);
        bus.TryUnsubscribe<GoldPromoElapsedSignal>(this, &Deck::OnPromoElapsed<GoldPromoElapsedSignal>);
        bus.TryUnsubscribe<DiamondPromoElapsedSignal>(this, &Deck::OnPromoElapsed<DiamondPromoElapsedSignal>);
    }
}

// Writes the texts that don't depend on the season; those that do are written by Refresh.
void UIPassDeckWidget::OnEnable() {
    UIBase::OnEnable();
    const auto write = [](const Handle<ZoText>& label, std::string_view text) {
        if (label) label->SetText(text);
    };
    for (const Handle<ZO_Btn>& button : {GoldenActivateButton, DiamondActivateButton})
        if (button) button->SetText(Texts::ActivateBtn.Text());
    write(GoldenActivatedLabel, Texts::Activated.Text());
    write(DiamondActivatedLabel, Texts::Activated.Text());
    write(GoldPassLabel, Texts::GoldPassLabel.Text());
    write(BasePassLabel, Texts::BasePassLabel.Text());
    // The short form is used as it stands, while the long one is a format that takes the player's
    // name.
    write(PremiumRewardsLabel, IsPremiumRewardsShortFormat
                                   ? std::string(Texts::PremiumRewardShortLabel.Text())
                                   : FormatOrAsIs(Texts::PremiumRewardLabel.Text(), Holder::UserInfo->userName()));
    for (const Handle<ZoText>& mark : {GoldenPromoText, DiamondPromoText})
        write(mark, GlobalConstants::DialogStrings::SignExclamation.Text());
}

void UIPassDeckWidget::Refresh(const Ref<OrvantaPassData>& data, int32_t passRewardIdToPoint) {
    // Null data leaves the sheet as it was.
    if (!data) return;
    if (SeasonName) SeasonName->SetText(data->SeasonName.Text());
    // With PassV2 the title is the bare word for a season; otherwise the season's id is put into a
    // format.
    if (SeasonNumber)
        SeasonNumber->SetText(OrvantaPassHelper::PassV2()
                                  ? std::string(Texts::Season.Text())
                                  : FormatOrAsIs(Texts::SeasonNumberFormat.Text(), data->SeasonId));
    ShowLogo(data->SeasonId);
    RefreshScroll(data, passRewardIdToPoint);
    CheckActivateButtonActivity(data->PurchasedPasses);
    CheckPromoPass();
}

void UIPassDeckWidget::ShowLogo(int32_t season) {
    // The requested season is remembered at once, so another Refresh for it neither hides the logo
    // nor starts a second download.
    if (!SeasonLogo || std::exchange(_logoSeason, season) == season) return;
    SeasonLogo->GetSceneObject().SetActive(false);
    const auto show = [self = Handle<Deck>(this)](int32_t loaded, const Handle<Texture>& picture) {
        // The picture may arrive after the widget is gone or the season has changed. If 5 was
        // requested and then 6, the late picture for 5 finds _logoSeason at 6 and is dropped.
        if (!self || !self->SeasonLogo || self->_logoSeason != loaded) return;
        self->SeasonLogo->SetTexture(picture);
        self->SeasonLogo->GetSceneObject().SetActive(true);
    };
    OrvantaPassHelper::DownloadSeasonLogo(season, show);
}

void UIPassDeckWidget::RefreshScroll(const Ref<OrvantaPassData>& data, int32_t passRewardIdToPoint) {
    // The old count has to be read before _data is replaced, since it decides below whether the
    // scroll is rebuilt.
    const size_t before = _data ? _data->ItemsData.size() : 0;
    _data = data;
    SetCurrentLevel(data->CurrentItem());
    // With an unchanged, non-zero count the items are just redrawn: no Init, no jump, and
    // passRewardIdToPoint is ignored. Going from 30 levels to 30 ends here; going from 0 to 30 or
    // from 30 to 35 goes on.
    if (before > 0 && before == data->ItemsData.size()) return RefreshScroll();
    Scroll->Init(int32_t(data->ItemsData.size()));
    Scroll->GetIndexByItemName = Callback<int32_t(const std::string&)>(this, &Deck::GetIndexByItemName);
    const int32_t pointed = GetDataIndex(passRewardIdToPoint);
    // A level that was asked for wins. With -1 or an unknown id the scroll goes to the first
    // claimable level, or else to the current one.
    Scroll->ScrollTo(pointed >= 0 ? pointed : GetFirstCanClaimOrDefaultDataIndex(), /*instantly=*/true);
}

void UIPassDeckWidget::RefreshScroll() {
    Scroll->RefreshScrollItems();
}

void UIPassDeckWidget::SetCurrentLevel(const Ref<PassItemData>& level) {
    const Ref<PassItemData> before = std::exchange(_currentLevel, level);
    // The event tells of a change of level, not of a new object: 7 followed by another object with
    // id 7 is silent, 7 followed by 8 is told. A null level is stored without an event, so the
    // next real level is told even if its id is the old one.
    if (level && !(before && before->RewardId == level->RewardId))
        OnFirstNotMaxedProgressOrMaxAvailableItemChangedEvent(*level);
}

void UIPassDeckWidget::OnUpdateItem(int32_t index, ZoSimpleHScroll::ScrollData& slot) {
    // The slot's index is checked against the stored levels, and a slot without an item has
    // nothing to fill.
    if (!_data || index < 0 || index >= int32_t(_data->ItemsData.size()) || !slot.Item) return;
    const Ref<PassItemData>& level = _data->ItemsData[index];
    // The current level gets an override scale of 1 and the others 0, which makes it stand out in
    // the row.
    if (IsNeedOverrideScale) slot.SetOverrideScale(level->FirstNotMaxedProgressOrMaxAvailable ? 1 : 0);
    slot.Item->RefreshBase(level);
}

// ---- Where a level is

static int32_t IndexOf(const Ref<OrvantaPassData>& data, const std::function<bool(const PassItemData&)>& fits) {
    // Levels are tried in list order and the first that fits wins; -1 means no data or no match.
    if (!data) return -1;
    const auto found =
        std::ranges::find_if(data->ItemsData, [&](const Ref<PassItemData>& each) { return fits(*each); });
    return found == data->ItemsData.end() ? -1 : int32_t(found - data->ItemsData.begin());
}

int32_t UIPassDeckWidget::GetDataIndex(int32_t rewardId) const {
    // -1 stands for no reward, so it is turned away before the search and can't match a level.
    return rewardId == -1 ? -1 : IndexOf(_data, [=](const PassItemData& each) { return each.RewardId == rewardId; });
}

int32_t UIPassDeckWidget::GetFirstCanClaimOrDefaultDataIndex() const {
    // Without levels the answer is 0, so that a caller still has an index. With levels it is the
    // first claimable one, else the one marked as current, and -1 if neither exists.
    if (!_data || _data->ItemsData.empty()) return 0;
    const int32_t claimable = IndexOf(_data, &PassItemData::CanClaim);
    return claimable >= 0 ? claimable : IndexOf(_data, &PassItemData::FirstNotMaxedProgressOrMaxAvailable);
}

int32_t UIPassDeckWidget::GetIndexByItemName(const std::string& itemName) const {
    return IndexOf(_data, [&](const PassItemData& each) { return each.Name() == itemName; });
}

UIScrollItem* UIPassDeckWidget::GetCenterScrollItemData() const {
    return Scroll->GetCurrentIndexScrollItem();
}

void UIPassDeckWidget::ScrollTo(int32_t index, bool instantly) {
    Scroll->ScrollTo(index, instantly);
}

void UIPassDeckWidget::ScrollToFirstCanClaimOrDefaultDataIndex() {
    // Moves with an animation, unlike the instant jump that RefreshScroll makes after a rebuild.
    ScrollTo(GetFirstCanClaimOrDefaultDataIndex(), /*instantly=*/false);
}

// ---- The premium lines

void UIPassDeckWidget::CheckActivateButtonActivity(const std::vector<PassItemType>& passes) {
    // Diamond can be activated only on top of golden. With just Free in the list, the golden
    // button and the diamond lock show; with Free and Golden, the golden label and the diamond
    // button; with Diamond added, both labels.
    const bool golden = std::ranges::count(passes, PassItemType::Golden) > 0;
    const bool diamond = std::ranges::count(passes, PassItemType::Diamond) > 0;
    Show(GoldenActivatedLabel, golden);
    // An empty list offers no golden button either, so nothing can be activated until the passes
    // are known.
    Show(GoldenActivateButton, !golden && !passes.empty());
    Show(DiamondActivatedLabel, diamond);
    Show(DiamondActivateButton, !diamond && golden);
    Show(DiamondLockedLabel, !diamond && !golden);
}

// Runs on Refresh and again when a promo elapses. It reads the promo data anew each time, so one
// elapsed signal updates both marks.
void UIPassDeckWidget::CheckPromoPass() {
    const Ref<OrvantaPassPromoData> promo = OrvantaPassHelper::GetOrvantaPassPromoData();
    Show(GoldenPromo, promo->HasGoldenPromo());
    Show(DiamondPromo, promo->HasDiamondPromo());
}

void UIPassDeckWidget::OnFreePassInfoClicked() {
    // The three info buttons raise the same event and differ in the type they send. The button
    // itself goes along by reference, so it must be assigned.
    OnGoldPassInfoClickedEvent(*FreeInfoButton, PassItemType::Free);
}

void UIPassDeckWidget::OnGoldPassInfoClicked() {
    OnGoldPassInfoClickedEvent(*GoldInfoButton, PassItemType::Golden);
}

void UIPassDeckWidget::OnDiamondPassInfoClicked() {
    OnGoldPassInfoClickedEvent(*DiamondInfoButton, PassItemType::Diamond);
}

} // namespace orvanta
