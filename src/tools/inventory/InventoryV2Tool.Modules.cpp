/*
 * Fills the modules sheet of the inventory with cards and opens ModuleInfoTool for a card that is
 * clicked. SetupInventoryForm calls SetupModulesDeck when that sheet is current, and Listen
 * connects the card clicks through ListenToModules. When the child tool goes, the deck is built
 * again from fresh cards.
 */
#include "tools/inventory/InventoryV2Tool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "features/skins/CardItem.h"
#include "features/skins/CardsHelper.h"
#include "tools/chain/Wiring.h"
#include "tools/upgrade/ModuleInfoTool.h"
#include "ui/inventory/UIFormInventoryV2.h"
#include "ui/inventory/UIInventoryV2ModulesDeckWidget.h"
#include "ui/skins/CardItemViewModelBase.h"
#include "ui/skins/SkinnableViewModels.h"

namespace orvanta {

static std::vector<Ref<CardItemViewModel>> ModuleCards(bool available) {
    std::vector<Ref<CardItemViewModel>> cards;
    for (CardItem& card : Holder::CardsHelper->GetCards({}, {}, available, CardType::module))
        cards.push_back(New<CardItemViewModel>(std::move(card)));
    return cards;
}

void InventoryV2Tool::SetupModulesDeck(UIFormInventoryV2& form, bool saveScrollPosition) {
    const auto deck = New<UIInventoryV2RarityDeckWidgetViewModel>();
    // The cards come in two groups, the available ones first.
    deck->SetModel({ModuleCards(/*available=*/true), ModuleCards(/*available=*/false)});
    _inventoryV2ViewModel->SetModulesDeckVisibility(true);
    form.SetupModulesDeck(deck, saveScrollPosition);
}

void InventoryV2Tool::ListenToModules(bool listen) {
    using Card = CardItemViewModelBase;
    const Wiring wire(this, listen);
    // The three kinds of click share one handler, so each part of a card leads to the same info.
    for (auto* click : {&Card::OnClickedEvent, &Card::OnInfoClickedEvent, &Card::OnUpgradeClickedEvent})
        wire(*click, &InventoryV2Tool::OnModuleClicked);
}

void InventoryV2Tool::OnModuleClicked(CardItemViewModelBase& card, const Value&) {
    // One child at a time: further clicks are ignored while an info or another child is open.
    if (ChildTool() || !card.Model) return;
    const auto info = ModuleInfoTool::Create(View(), {.CardItem = *card.Model});
    if (info) AddChildTool(info).Forget();
}

void InventoryV2Tool::OnChildRemoved() { // A module may have been upgraded meanwhile.
    // The other sheets show no modules and need no rebuilding.
    if (!IsDestroying() && _sheetToOpen == TabMode::Modules) SetupInventoryForm(/*saveScrollPosition=*/true).Forget();
}

} // namespace orvanta
