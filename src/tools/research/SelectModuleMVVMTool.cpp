/*
 * Offers the module cards that fit one class of buildings and hands the picked card, or none, to
 * the opener through a callback. The form starts in a loading state; once it has opened, its
 * groups are built from CardsHelper, and they are built again when a module is upgraded or
 * activated. A click on a card chooses it, leads to its owner, explains its lock or opens a child
 * tool. Closing and choosing both end in Destroy, which reports _selectedItem, so a choice has to
 * be stored before that call.
 */
#include "tools/research/SelectModuleMVVMTool.h"

#include "app/signals/BaseSignals.h"
#include "app/signals/CardSignals.h"
#include "battle/objects/MapObject.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/ui/RectTransform.h"
#include "features/skins/CardsHelper.h"
#include "localisation/L10N.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/story/DialogsTool.h"
#include "tools/upgrade/ModuleInfoTool.h"
#include "ui/skins/CardItemViewModelBase.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace GlobalConstants;
using Tool = SelectModuleMVVMTool;
using States = SelectModuleClassData::States;

Ref<Tool> SelectModuleMVVMTool::Create(MapView* view, ToolInputData inputParams) {
    return Holder::SelectModuleToolFactory.Create(view, std::move(inputParams));
}

SelectModuleMVVMTool::SelectModuleMVVMTool(MapView* view, ToolInputData inputParams, CardsHelper& cardsHelper,
                                           SignalBus& signalBus)
    : ToolBase(view)
    , _inputParams(std::move(inputParams))
    , _cardsHelper(cardsHelper)
    , _signalBus(signalBus)
    , _formViewModel(New<SelectModuleDataViewModel>()) {}

SelectModuleMVVMTool::~SelectModuleMVVMTool() = default;

// The card is empty when the player closed the form without choosing. Taking the callback and the
// card out with exchange means that a second call no longer holds either of them.
void SelectModuleMVVMTool::Destroy(bool stopAllJobs) {
    ToolBase::Destroy(stopAllJobs);
    std::exchange(_inputParams.ToolDestroyedEvent, {})(std::exchange(_selectedItem, {}));
}

void SelectModuleMVVMTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(CardItemViewModelBase::OnClickedEvent, &Tool::CardItemClickedHandler);
    wire(CardItemViewModelBase::OnInfoClickedEvent, &Tool::CardItemInfoClickedHandler);
    wire(CardItemViewModelBase::OnUpgradeClickedEvent, &Tool::CardItemInfoClickedHandler);
    wire.Signal<CardUpgradedSignal>(_signalBus, &Tool::OnCardUpgradedSignalHandler);
    wire.Signal<CardActivatedSignal>(_signalBus, &Tool::OnCardActivatedSignalHandler);
}

void SelectModuleMVVMTool::AddAllForms() {
    ShowFormModal<UIFormSelectModule>([this](UIFormSelectModule& form) { SetupFormSelectModule(form); });
}

void SelectModuleMVVMTool::SetupFormSelectModule(UIFormSelectModule& form) {
    Subscribe(form.FormOpenedEvent, &Tool::FormOpenedEventHandler);
    Subscribe(_formViewModel->OnCloseEvent, &Tool::CloseFormHandler);
    // The cards are fetched only after the form has opened, so until then the model holds the
    // title and the level but no groups.
    _formViewModel->SetModel(ModelIn(States::Loading));
    form.SetViewModel(_formViewModel);
}

void SelectModuleMVVMTool::FormOpenedEventHandler() {
    RefreshByCardsDataInternal();
    // Fired after the refresh, so a listener that asks for the first free module finds the groups
    // already in the model.
    _signalBus.Fire(SelectModuleInfoShownSignal{.Tool = this});
}

SelectModuleClassData SelectModuleMVVMTool::ModelIn(States state) const {
    return {state, _inputParams.Title,
            L10N::Format(FormBuildingUpgradeConstants::CounterLevelText, {std::to_string(_inputParams.Level)}),
            std::to_string(_inputParams.AttachTargetClassId)};
}

void SelectModuleMVVMTool::RefreshByCardsDataInternal() {
    SelectModuleClassData model = ModelIn(States::Content);
    // Empty groups are left out, so no heading stands over nothing: with no card in use, the form
    // gets at most two groups.
    const auto addGroup = [&](std::string title, const std::vector<CardItem>& cards) {
        if (!cards.empty())
            model.ModuleGroups.emplace_back(New<ModuleItemsGroupViewModel>())->SetModel({std::move(title), cards});
    };
    const int32_t target = _inputParams.AttachTargetClassId;
    addGroup("", _cardsHelper.GetCards({}, {}, /*availableItems=*/true, {}, target, /*ownerMapId=*/0));
    // Asks without an owner filter and then drops the cards whose owner does not exist: of 5
    // available cards with 2 owned, 2 stay under this heading.
    std::vector<CardItem> inUse = _cardsHelper.GetCards({}, {}, /*availableItems=*/true, {}, target);
    std::erase_if(inUse, [](const CardItem& card) { return !card.OwnerExists(); });
    addGroup(L10N::GetLocalizedL10NInfo("modules_in_use"), inUse);
    addGroup(DialogStrings::ToOpen, _cardsHelper.GetCards({}, {}, /*availableItems=*/false, {}, target));
    _formViewModel->SetModel(std::move(model));
}

// The first card decides for the whole list; an empty list or another card type leaves the form as
// it is.
void SelectModuleMVVMTool::RefreshForModule(const std::vector<CardItem>& changed) {
    if (!changed.empty() && changed.front().Type == CardType::module) RefreshByCardsDataInternal();
}

void SelectModuleMVVMTool::OnCardUpgradedSignalHandler(const CardUpgradedSignal& signal) {
    RefreshForModule(_cardsHelper.GetCards({}, signal.CardCode));
}

void SelectModuleMVVMTool::OnCardActivatedSignalHandler(const CardActivatedSignal& signal) {
    RefreshForModule(_cardsHelper.GetCards(signal.CardClassId));
}

// Takes the first card that is neither locked nor owned, in group order. The result is false when
// there is none, and also when that card has no transform: later cards are not tried then.
bool SelectModuleMVVMTool::GetFirstAvailableModuleTransform(RectTransform*& element) const {
    element = nullptr;
    for (const auto& group : _formViewModel->Model.ModuleGroups) {
        for (const auto& item : group->Model.ModuleItems) {
            if (!item->Model || item->Model->Locked || item->Model->OwnerExists()) continue;
            element = RectTransform::Of(item->ItemTransform.Get());
            return element != nullptr;
        }
    }
    return false;
}

// An open child tool blocks the click unless it is a DialogsTool. Ownership is tested first, so
// clicking a card that sits in a building leads there instead of choosing it, and only locked
// cards reach the last two cases.
void SelectModuleMVVMTool::CardItemClickedHandler(CardItemViewModelBase& item, const Value&) {
    if (!item.Model || (ChildTool() && !As<DialogsTool>(ChildTool()))) return;
    // A copy, because Choose destroys the tool and the item may go with it.
    const CardItem card = *item.Model;
    if (card.OwnerExists()) return ShowOwner(card);
    if (!card.Locked) return Choose(card);
    if (!card.CanBeActivated) return ShowMessage(card.LockedReason.Text());
    AddChildTool(ModuleInfoTool::Create(View(), {.CardItem = card, .CanApply = true})).Forget();
}

// Leads to the building that carries the module.
void SelectModuleMVVMTool::ShowOwner(const CardItem& card) {
    MapObject* owner = View()->FindObjectById(card.OwnerMapId);
    if (owner) HighlightObject(owner->ObjectId(), "skins", owner->GameObject(), owner);
}

void SelectModuleMVVMTool::CardItemInfoClickedHandler(CardItemViewModelBase& item, const Value&) {
    if (!item.Model) return;
    // The tool may be gone when the child closes, so the handle is tested before use and the card
    // is kept as a copy. The card is chosen only if Applied is among the reported actions.
    const auto closed = [self = Handle(this),
                         card = *item.Model](const std::vector<ModuleInfoTool::ToolActions>& done) {
        if (self && std::ranges::count(done, ModuleInfoTool::ToolActions::Applied) > 0) self->Choose(card);
    };
    AddChildTool(
        ModuleInfoTool::Create(View(), {.CardItem = *item.Model, .CanApply = true, .ToolDestroyedEvent = closed}))
        .Forget();
}

void SelectModuleMVVMTool::Choose(const CardItem& card) {
    // Must come before Destroy, which passes _selectedItem to the opener.
    _selectedItem = card;
    Destroy(/*stopAllJobs=*/false);
}

} // namespace orvanta
