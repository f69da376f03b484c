/*
 * Offers the ways to use a rest point after a battle and passes the player's choice to the
 * callback in the data. A new value reaches Show, which first builds the choices, once in the life
 * of the view, and then shows or hides the pop-up if the wanted state differs from _shown. A
 * toggle that is switched on comes back through a static event, whose handler hides the pop-up and
 * reports the code afterwards.
 */
#include "ui/mvvm/views/RestPointsPopupAnimationControllerView.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Toggle.h"
#include "sync/records/DeployedUnits.h"
#include "ui/controls/UIExtentions.h"

namespace orvanta {

static const Registered<RestPointsPopupAnimationControllerView> registered;

namespace {
enum RestPointUsage : int32_t { DontUse = 1, ResourcesX2 = 2, ReturnLostUnits = 3 }; // codes of the configuration
}

// An entry without a code counts as 0 and is left out. Code 1 passes after victory and defeat
// alike, as does a code that is not named here.
static bool IsOffered(int32_t code, const BattleResultInfo& info) {
    if (code == ResourcesX2) return info.IsVictoryInBattle() && info.GotResourcesInBattle();
    if (code == ReturnLostUnits) return info.HasLostUnitsToReturn() && !info.IsVictoryInBattle();
    return code != 0;
}

void RestPointsPopupAnimationControllerView::OnRemoved() {
    PartView::OnRemoved();
    UnsubscribeFromEvents();
}

void RestPointsPopupAnimationControllerView::Show(RestPointsPopupAnimationController& popup, const Ref<Data>& value) {
    _data = value;
    CreateRestPointsToggleItems(value);
    if (!value->Show || *value->Show == _shown) return;
    _shown = *value->Show;
    if (_shown)
        popup.Show();
    else
        popup.Hide(value->CompletedCallback);
}

void RestPointsPopupAnimationControllerView::CreateRestPointsToggleItems(const Ref<Data>& value) {
    if (!value || !value->Info || !value->Info->ShouldShowRestPoints()) return;
    const BattleResultInfo& info = *value->Info;
    SubscribeToEvents();
    UIExtentions::SetGrayScale(restPointsButton.Get(), !info.HasRestPoints());
    const Dictionary* choices = _configQueryHelpers ? _configQueryHelpers->GetRestPoints() : nullptr;
    if (_itemsInitialized || !choices) return;
    const bool lostNothing = !info.LostAnyUnits(true);
    std::vector<UIRestPointsToggleItem::Choice> offered;
    for (const auto& [key, entry] : *choices) {
        const int32_t code = DictionaryUtils::GetIntOrDefault(entry.AsDictionary(), "code", 0);
        if (IsOffered(code, info)) offered.push_back({code, /*IsUsable=*/code != ReturnLostUnits || !lostNothing});
    }
    if (!toggleItem) return;
    toggleItem->ShowChoices(offered);
    // Nobody chose that, so it is not heard yet.
    toggleItem->ToggleItem->SetIsOn(true);
    // From here on toggles count as choices, and later values keep the items built above.
    _itemsInitialized = true;
}

void RestPointsPopupAnimationControllerView::SubscribeToEvents() {
    // This is reached with each value that shows rest points, but a second Add could report one
    // choice twice.
    if (std::exchange(_subscribeToEvents, true)) return;
    UIRestPointsToggleItem::OnToggleOnEvent.Add(this, &RestPointsPopupAnimationControllerView::OnToggleOnEventHandler);
}

void RestPointsPopupAnimationControllerView::UnsubscribeFromEvents() {
    _subscribeToEvents = false;
    UIRestPointsToggleItem::OnToggleOnEvent.Remove(this,
                                                   &RestPointsPopupAnimationControllerView::OnToggleOnEventHandler);
}

void RestPointsPopupAnimationControllerView::OnToggleOnEventHandler(UIRestPointsToggleItem& sender) {
    if (!_itemsInitialized) return;
    // This hiding does not go through Show, so the state is noted here; otherwise a later value
    // with Show true would be taken as shown already.
    _shown = false;
    // The lambda holds its own reference and code, since _data may be replaced before the hiding
    // ends.
    GetPart()->Hide([data = _data, code = sender.Code] {
        if (data) data->OnToggleItemCallback(code);
    });
}

} // namespace orvanta
