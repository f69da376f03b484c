/*
 * Runs a card that turns over between two sides by narrowing and widening its horizontal scale,
 * and a sheet that fills a fixed set of such cards. Card and sheet both listen to the one event
 * that ZoText raises for times that ran out, and each picks out its own label by address. A click
 * has to get past a running flip, the back side and the lock, in that order, before it reaches
 * Clicked().
 */
#include "ui/port/UIPortItemWidget.h"

#include "app/managers/MessagesManager.h"
#include "config/texts/FormOrvantaPort.h"
#include "config/texts/ShopStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/inventory/UIInventoryItemWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Card = UIPortItemWidget;
using Sheet = UIPortContentWidget;

static const Registered<Card> card;
static const Registered<Sheet> sheet;

// ---- A card

UIPortItemWidget::UIPortItemWidget() = default;
UIPortItemWidget::~UIPortItemWidget() = default;

void UIPortItemWidget::OnCreate() {
    UIScrollItem::OnCreate();
    ZoText::TimeBecameInThePast.Add(this, &Card::OnTimeBecameInThePast);
    SetMode(CurrentMode::Normal);
}

void UIPortItemWidget::OnRemoved() {
    // _flip is emptied before the job is killed, so the card holds no job while kill_job runs.
    JobHelper::kill_job(std::exchange(_flip, nullptr));
    ZoText::TimeBecameInThePast.Remove(this, &Card::OnTimeBecameInThePast);
    UIScrollItem::OnRemoved();
}

void UIPortItemWidget::OnTimeBecameInThePast(ZoText& text) {
    // The event is shared by all texts, so times that ran out on other labels must be passed over
    // here.
    if (&text != LockedInfoReason.Get()) return;
    LockedInfoReason->SetText("");
    // The card is filled again from the same data, so that what depended on the time is worked out
    // anew.
    if (ScrollItemData) RefreshBase(ScrollItemData);
}

void UIPortItemWidget::SetActive(bool active) {
    SceneObject& slot = ActivityControlRoot ? *ActivityControlRoot : GetSceneObject();
    slot.SetActive(active);
}

// Clicks during a flip are dropped. On the back a click turns the card to its front, locked or
// not. A locked front shows its reason as a message, or does nothing if the reason is empty.
void UIPortItemWidget::ItemClicked() {
    if (Flips()) return;
    if (_mode == CurrentMode::Info) return FlippItem(CurrentMode::Normal);
    if (!Locked) return Clicked();
    if (!LockedReason.Reason.empty())
        StaticDependenciesHolder::MessagesManager->ShowMessage(LockedReason.Reason, MessageDetailsType::Critical);
}

void UIPortItemWidget::ControlLockedElementsActivity(bool isLocked) {
    LockedInfoGroup->SetActive(isLocked);
    LockedImage->SetActive(isLocked);
    UIExtentions::SetGrayScale(BuyButton.Get(), isLocked);
}

void UIPortItemWidget::ShowLockReason(std::string_view reason) {
    LockedInfoTitle->SetText(GlobalConstants::ShopStrings::NotAvailable.Text());
    LockedInfoReason->SetText(reason);
}

void UIPortItemWidget::ShowIcon(const Handle<Image>& image, const std::string& icon) {
    if (image) image->GetSceneObject().SetActive(FormUtility::SetImageFromAtlas(image.Get(), icon));
}

void UIPortItemWidget::ShowItemIcons(const std::string& main, const std::string& action) {
    using Item = UIInventoryItemWidget;
    const auto show = [](const Handle<Image>& image, const std::string& icon, const Item::IconSizes& sizes,
                         float usual) {
        // An icon without a size of its own gets the usual one. The size is one number, so the
        // image becomes a square.
        const auto own = sizes.find(icon);
        const float size = own == sizes.end() ? usual : own->second;
        ShowIcon(image, icon);
        if (image) image->Rectangle().SetSizeDelta({size, size});
    };
    show(MainIcon, main, Item::MainIconNameToSizeInfo, Item::DefaultMainIconSize);
    show(ActionIcon, action, Item::ActionIconNameToSizeInfo, Item::DefaultActionIconSize);
}

// ---- It turns over

bool UIPortItemWidget::Flips() const {
    return JobHelper::is_running(_flip);
}

void UIPortItemWidget::SetMode(CurrentMode mode) {
    _mode = mode;
    SwitchToInfoMode(mode == CurrentMode::Info);
}

void UIPortItemWidget::SwitchToInfoMode(bool info) {
    // A hidden side stays active and only turns transparent, so it must be made unusable as well.
    const auto show = [](const Handle<CanvasGroup>& side, bool shown) {
        if (!side) return;
        side->SetAlpha(shown ? 1 : 0);
        side->SetUsable(shown);
    };
    show(MainInfoGroup, !info);
    show(InfoGroup, info);
}

void UIPortItemWidget::FlippItem(CurrentMode goToMode) {
    // A call during a flip is ignored and its goToMode is lost.
    if (!Flips()) _flip = Job::make(FlipRoutine(goToMode));
}

// At speed 10 a frame of 0.02 s changes the scale by 0.2, so each half takes about 0.1 s. The
// sides are swapped between the halves, when the card has no width. Unscaled time keeps the flip
// independent of the game's time scale.
Routine UIPortItemWidget::FlipRoutine(CurrentMode goToMode) {
    // The card may go away between two steps, so the handle is tested again after each wait.
    const Handle<Card> self(this);
    const auto step = [self](float speed) { // false when that side has ended
        const float scale = std::clamp(self->FlippRoot->LocalScale().x + speed * Time::UnscaledDelta(), 0.0f, 1.0f);
        self->FlippRoot->SetLocalScale({scale, 1, 1});
        return scale > 0 && scale < 1;
    };
    while (self && step(-FlipSpeed)) co_yield Step();
    if (self) self->SetMode(goToMode);
    while (self && step(FlipSpeed)) co_yield Step();
}

// ---- A sheet

UIPortContentWidget::~UIPortContentWidget() = default;

void UIPortContentWidget::OnEnable() {
    // A sheet listens only while it is enabled, a card from its creation to its removal.
    ZoText::TimeBecameInThePast.Add(this, &Sheet::OnTimeBecameInThePast);
}

void UIPortContentWidget::OnDisable() {
    ZoText::TimeBecameInThePast.Remove(this, &Sheet::OnTimeBecameInThePast);
}

void UIPortContentWidget::OnTimeBecameInThePast(ZoText& text) {
    if (&text != NextOfferCounter.Get()) return;
    NextOfferCounter->SetText("");
    TimeHasCome();
}

void UIPortContentWidget::ShowNextTime(int32_t seconds) {
    if (!NextOfferCounter) return;
    NextOfferCounter->SetEmptyTimeFormatStrings();
    NextOfferCounter->SetText(Format("#@{0}##", seconds));
}

void UIPortContentWidget::RefreshItems(const ScrollItems& items) {
    for (size_t i = 0; i < Items.size(); ++i) {
        // With 3 cards and 2 items the third card is hidden and keeps its old data.
        if (i < items.size()) Items[i]->RefreshBase(items[i]);
        Items[i]->SetActive(i < items.size());
    }
    BoughtOutLabel->GetSceneObject().SetActive(items.empty());
    SetHeight(!items.empty());
}

void UIPortContentWidget::SetHeight(bool hasItems) {
    if (RootLayoutElement) RootLayoutElement->SetPreferredHeight(hasItems ? DefaultWidgetHeight : NoItemsWidgetHeight);
}

} // namespace orvanta
