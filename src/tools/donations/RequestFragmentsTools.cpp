/*
 * Lets the player pick the fragment to ask for, either in two steps, a card and then one of its
 * fragments, or from a single flat list. In the two-step path the card tool opens the fragment
 * tool as its child and hands it the chosen card with two callbacks. The child calls one of them
 * as it ends, which tells the parent whether a request went out. Both paths end in the same
 * CardFragmentRequestAction, and a tool closes on it only if the action succeeded. The tools of
 * the two-step path also refill their open forms when CardsInfoChangedSignal fires.
 */
#include "tools/donations/RequestFragmentsTools.h"

#include "app/signals/CardSignals.h"
#include "config/ClassIds.h"
#include "config/texts/FormRequestCardFragmentsConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/skins/CardsHelper.h"
#include "localisation/L10N.h"
#include "sync/commands/DonationActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "ui/donations/UIFormRequestCardFragments.h"
#include "ui/skins/FragmentForms.h"

namespace orvanta {

using Texts = GlobalConstants::FormRequestCardFragmentsConstants;

// ---- Which card

using SkinnableTool = RequestDonateSkinnableMVVMTool;

RequestDonateSkinnableMVVMTool::RequestDonateSkinnableMVVMTool(MapView* view, CardsHelper& cardsHelper,
                                                               SignalBus& signalBus)
    : ToolBase(view)
    , _cardsHelper(cardsHelper)
    , _signalBus(signalBus)
    , _viewModel(New<SkinnableViewModel>()) {}

RequestDonateSkinnableMVVMTool::~RequestDonateSkinnableMVVMTool() = default;

void RequestDonateSkinnableMVVMTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    // The click event belongs to the item class, not to one item, so this single connection covers
    // the items of all three decks, including those that a later SetModel brings in.
    wire(SkinnableItemViewModel::OnSkinItemClicked, &SkinnableTool::SkinnableItemClicked);
    wire.Signal<CardsInfoChangedSignal>(_signalBus, &SkinnableTool::RefreshCardFormRequest);
}

void RequestDonateSkinnableMVVMTool::AddAllForms() {
    ShowFormModal<UIFormSelectSkinnable>(std::bind_front(&SkinnableTool::InitializeForm, this));
}

// Subscriptions are made once, on the view model that lives as long as the tool.
// RefreshCardFormRequest may run many times after that, because it replaces the contents of the
// view model and not the object itself.
void RequestDonateSkinnableMVVMTool::InitializeForm(UIFormSelectSkinnable&) {
    const auto showOnClick = [this](const UIAction<>& click, TabMode tab) {
        Subscribe(click, [this, tab](const UIEventArgs&) { _viewModel->SetupTabsVisibility(tab); });
    };
    Subscribe(_viewModel->CloseEvent, &SkinnableTool::CloseHandler);
    showOnClick(_viewModel->OnHeroesClickTabEvent, TabMode::Heroes);
    showOnClick(_viewModel->OnShipsClickTabEvent, TabMode::Ships);
    showOnClick(_viewModel->OnModulesClickTabEvent, TabMode::Modules);
    _viewModel->SetupTabsVisibility(TabMode::Heroes);
    RefreshCardFormRequest();
}

// Keeps the first appearance of each owner, in order: cards owned by 7, 9 and 7 give the ids 7, 9.
// Without this, DeckOf would show the same owner once for each of its cards.
static std::vector<int32_t> GetIds(const std::vector<CardItem>& cards) { // of those that wear them
    std::vector<int32_t> ids;
    for (const CardItem& card : cards)
        if (std::ranges::count(ids, card.OwnerClassId) == 0) ids.push_back(card.OwnerClassId);
    return ids;
}

// Makes one group of items per owner, in the order in which the owners first appear among the
// cards of this type. If there are no such cards, the deck has a text but no groups. Name and
// description are copied into strings, so the views need to last only for the call.
SkinnableData RequestDonateSkinnableMVVMTool::DeckOf(CardType type, std::string_view name,
                                                     std::string_view description) {
    std::vector<std::vector<SkinnableItem>> groups;
    for (const int32_t owner : GetIds(_cardsHelper.GetCards({}, {}, {}, type)))
        groups.push_back(_cardsHelper.GetSkinnedItems(owner));
    return {std::string(name), SkinnableDeckData(std::string(description), std::move(groups))};
}

// Serves both the first fill and later card changes. All three decks are built anew, so nothing
// from the former model has to be merged.
void RequestDonateSkinnableMVVMTool::RefreshCardFormRequest() {
    SetupUIForm<UIFormSelectSkinnable>([this](UIFormSelectSkinnable& form) {
        std::vector<std::vector<SkinnableItem>> heroes;
        // Heroes come from the configured id list and not from the cards, so one without items can
        // turn up here. It is left out, or the deck would hold an empty group.
        for (const int32_t hero : GlobalConstants::HeroesClassIds::IdsList)
            if (auto items = _cardsHelper.GetSkinnedItems(hero); !items.empty()) heroes.push_back(std::move(items));
        _viewModel->SetModel({
            .HeroesDeckViewModel = {Texts::TabHeroesText, {Texts::TabHeroesDescription, std::move(heroes)}},
            .ShipsDeckViewModel = DeckOf(CardType::ship, Texts::TabShipsText, Texts::TabShipsDescription),
            .ModulesDeckViewModel = DeckOf(CardType::module, Texts::TabModulesText, Texts::TabModulesDescription),
        });
        form.SetViewModel(_viewModel);
    });
}

// Only an item that carries a card leads on to the fragments. A card with an error of its own
// shows that text and opens nothing.
void RequestDonateSkinnableMVVMTool::SkinnableItemClicked(SkinnableItemViewModel& item) {
    const auto viewModel = As<CardItemViewModel>(item.Item.Value());
    if (!viewModel || !viewModel->Model) // the hero, ship or tower whose skins or modules stand beside it
        return ShowMessage(L10N::GetLocalizedL10NInfo("fragments_are_for_others"));
    const CardItem& card = *viewModel->Model;
    if (card.OnClickError) return ShowMessage(card.OnClickError->Text());
    // Runs when the player comes back without a request. If a request is no longer possible by
    // then, the check reports it and this tool closes too; otherwise the choice of cards stays
    // open for another try.
    const auto returned = [this] {
        if (!FragmentsDonateHelper::CheckSquadRequestAvailability(/*showError=*/true)) CloseHandler();
    };
    // The input holds its own copy of the card, so a refresh that replaces the items under this
    // form doesn't touch the child. The first callback closes this tool as well, once a request
    // was sent.
    AddChildTool(FactorySlot<RequestDonateFragmentsMVVMTool>().Create(
                     View(), RequestDonateFragmentsMVVMTool::ToolInputData{card,
                                                                           {this, &SkinnableTool::CloseHandler},
                                                                           Owned(this, returned)}))
        .Forget();
}

// ---- Which fragment

using FragmentsTool = RequestDonateFragmentsMVVMTool;

RequestDonateFragmentsMVVMTool::RequestDonateFragmentsMVVMTool(MapView* view, ToolInputData input,
                                                               CardsHelper& cardsHelper, SignalBus& signalBus)
    : ToolBase(view)
    , _input(std::move(input))
    , _cardsHelper(cardsHelper)
    , _signalBus(signalBus)
    , _viewModel(New<FormFragmentsViewModel>()) {}

RequestDonateFragmentsMVVMTool::~RequestDonateFragmentsMVVMTool() = default;

void RequestDonateFragmentsMVVMTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(UIWidgetFragmentedCardViewModel::OnClickedEvent, &FragmentsTool::OnDonateRequestClicked);
    wire.Signal<CardsInfoChangedSignal>(_signalBus, &FragmentsTool::RefreshFragmentsFormRequest);
}

void RequestDonateFragmentsMVVMTool::AddAllForms() {
    ShowFormModal<UIFormSelectFragments>(std::bind_front(&FragmentsTool::InitFragmentsForm, this));
}

// Close and return share one handler, so both lead back to the choice of cards and neither leaves
// the whole chain at once.
void RequestDonateFragmentsMVVMTool::InitFragmentsForm(UIFormSelectFragments&) {
    Subscribe(_viewModel->CloseEvent, &FragmentsTool::ReturnHandler);
    Subscribe(_viewModel->ReturnEvent, &FragmentsTool::ReturnHandler);
    RefreshFragmentsFormRequest();
}

// The kept card supplies just its class id. The model is asked for again on each call, so the form
// doesn't go on showing what was true when the card was clicked.
void RequestDonateFragmentsMVVMTool::RefreshFragmentsFormRequest() {
    SetupUIForm<UIFormSelectFragments>([this](UIFormSelectFragments& form) {
        _viewModel->SetModel(_cardsHelper.GetFragmentsFormModel(_input.SelectedItem.ClassId));
        form.SetViewModel(_viewModel);
    });
}

// A fragment with an error text is answered with that text and no action is tried. If the action
// fails, the form stays open and the parent isn't told, so the player can choose again.
void RequestDonateFragmentsMVVMTool::OnDonateRequestClicked(const UIWidgetFragmentedCardModel& fragment) {
    if (const std::string error = fragment.OnClickError.Text(); !error.empty()) return ShowMessage(error);
    if (ExecuteAction(New<CardFragmentRequestAction>(fragment.FragmentCode), /*showMessage=*/true))
        EndWith(_input.OnCloseEvent);
}

// The common way out for a sent request and for a return. The tool is destroyed before the
// callback runs, so the parent acts when its child has already been told to go.
void RequestDonateFragmentsMVVMTool::EndWith(const Callback<void()>& told) {
    Destroy(/*stopAllJobs=*/false);
    told();
}

// ---- All fragments in one list

using CardFragmentsTool = RequestDonateCardFragmentsTool;
using CardFragmentsForm = UIFormRequestCardFragments;

RequestDonateCardFragmentsTool::RequestDonateCardFragmentsTool(MapView* view) : ToolBase(view) {}
RequestDonateCardFragmentsTool::~RequestDonateCardFragmentsTool() = default;

void RequestDonateCardFragmentsTool::AddAllForms() {
    ShowFormModal<CardFragmentsForm>(std::bind_front(&CardFragmentsTool::SetupFormDonateCardFragments, this));
}

// This form raises its own events and has no view model. The list is filled once, here, and
// doesn't follow later card changes.
void RequestDonateCardFragmentsTool::SetupFormDonateCardFragments(CardFragmentsForm& form) {
    Subscribe(form.OnCloseClickedEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.OnDonateRequestCardFragmentClickedEvent,
              &CardFragmentsTool::OnDonateRequestCardFragmentClickedEventHandler);
    // Without a result the form gets an empty list, so Refresh runs in either case.
    form.Refresh(SkinsHelper::GetAllFoundFragments().value_or(std::vector<SkinsHelper::FragmentData>()));
}

// There is no parent step to inform, so success simply closes the tool. After a failure the list
// stays open for another choice.
void RequestDonateCardFragmentsTool::OnDonateRequestCardFragmentClickedEventHandler(
    UIDonateRequestCardFragmentWidget* tile) {
    if (ExecuteAction(New<CardFragmentRequestAction>(tile->Code()), /*showMessage=*/true))
        Destroy(/*stopAllJobs=*/false);
}

} // namespace orvanta
