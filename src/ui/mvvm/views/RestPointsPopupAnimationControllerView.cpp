#include "ui/mvvm/views/RestPointsPopupAnimationControllerView.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Toggle.h"
#include "localisation/L10N.h"
#include "ui/controls/UIExtentions.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<RestPointsPopupAnimationControllerView> registered;

namespace {
enum RestPointUsage : int32_t { DontUse = 1, ResourcesX2 = 2, ReturnLostUnits = 3 }; // codes of the configuration
}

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
    _shown ? popup.Show() : popup.Hide(value->CompletedCallback);
}

void RestPointsPopupAnimationControllerView::CreateRestPointsToggleItems(const Ref<Data>& value) {
    if (!value || !value->Info || !value->Info->ShouldShowRestPoints()) return;
    const BattleResultInfo& info = *value->Info;
    SubscribeToEvents();
    UIExtentions::SetGrayScale(restPointsButton.Get(), !info.HasRestPoints());
    const Dictionary* choices = _configQueryHelpers ? _configQueryHelpers->GetRestPoints() : nullptr;
    if (_itemsInitialized || !choices) return;
    const bool lostNothing = !info.LostAnyUnits(true);
    bool isFirst = true;
    for (const auto& [key, entry] : *choices) {
        const Dictionary* choice = entry.AsDictionary();
        const int32_t code = DictionaryUtils::GetIntOrDefault(choice, "code", 0);
        if (!IsOffered(code, info)) continue;
        if (!MakeItem(isFirst, code, code == ReturnLostUnits && lostNothing)) return;
        isFirst = false;
    }
    if (!toggleItem) return;
    toggleItem->ToggleItem->SetIsOn(true); // nobody chose that: it is not heard yet
    _itemsInitialized = true;
}

bool RestPointsPopupAnimationControllerView::MakeItem(bool isFirst, int32_t code, bool isDimmed) {
    UIRestPointsToggleItem* item = toggleItem.Get();
    if (item && !isFirst) {
        item = SceneObject::Instantiate(*toggleItem, *toggleItem->GetTransform().Parent());
        item->GetTransform().SetLocalScale({1, 1, 1});
    }
    if (!item) return false;
    if (isDimmed) {
        CanvasGroup& group = item->GetSceneObject().GetOrAddComponent<CanvasGroup>();
        group.SetAlpha(0.7f);
        group.SetUsable(false);
    }
    item->Code = code;
    item->Label->SetText(L10N::GetLocalizedOrInputValue(Format("rest_point_{0}", code)));
    return true;
}

void RestPointsPopupAnimationControllerView::SubscribeToEvents() {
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
    _shown = false;
    GetPart()->Hide([data = _data, code = sender.Code] {
        if (data) data->OnToggleItemCallback(code);
    });
}

} // namespace orvanta
