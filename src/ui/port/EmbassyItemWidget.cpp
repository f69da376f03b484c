/*
 * Turns the embassy's records into view models and binds them to widgets. The deck widget makes
 * one view model for the deck, and that makes one for each offer. An offer then reaches its row as
 * scroll data; the row listens to it, gives it to the holder beside it and has it fill its
 * properties. Clicks go the other way, from the offer's view model to the row and on through the
 * row's static events.
 */
#include "ui/port/EmbassyItemWidget.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "localisation/TextHelper.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/port/UICaravanContentWidget.h"
#include "ui/port/UIEmbassyContentWidget.h"

namespace orvanta {

using Offer = EmbassyItemWidgetViewModel;

// These objects matter for their constructors, which run during static initialisation, from top to
// bottom within this file.
static const BindableViewModel<EmbassyBoxWidgetViewModel> box;
static const BindableViewModel<EmbassyCrystalWidgetViewModel> crystal;
static const BindableViewModel<EmbassyResourceWidgetViewModel> resource;
static const BindableViewModel<EmbassyRarityWidgetViewModel> rarity;
static const BindableViewModel<Offer> offer;
static const BindableViewModel<EmbassyDeckWidgetViewModel> deck;
static const Registered<EmbassyBoxWidgetViewModelHolder> boxHolder;
static const Registered<EmbassyCrystalWidgetViewModelHolder> crystalHolder;
static const Registered<EmbassyResourceWidgetViewModelHolder> resourceHolder;
static const Registered<EmbassyRarityWidgetViewModelHolder> rarityHolder;
static const Registered<EmbassyItemWidgetViewModelHolder> offerHolder;
static const Registered<EmbassyDeckWidgetViewModelHolder> deckHolder;
static const Registered<EmbassyItemWidget> widget;
static const Registered<EmbassyDeckWidget> deckWidget;
static const Registered<UIEmbassyInventoryDeckWidget> bothShops;

// ---- One offer

EmbassyItemWidgetViewModel::EmbassyItemWidgetViewModel() = default;
EmbassyItemWidgetViewModel::~EmbassyItemWidgetViewModel() = default;

// An absent reward gives a null Ref, so setting the result also clears what the property held
// before. A present one is copied into the new view model.
template <class Shown, class Reward> static Ref<IViewModel> Show(const std::optional<Reward>& reward) {
    return reward ? Ref<IViewModel>(New<Shown>(*reward)) : Ref<IViewModel>();
}

void EmbassyItemWidgetViewModel::UpdateStaticData() {
    // A count of 0 or 1 leaves the text empty; 2 is the first that is written.
    CountText.SetValue(Model.Count < 2 ? "" : TextHelper::ToDigitNumber(Model.Count));
    ItemName.SetValue(TextHelper::ToFirstCapital(Model.ItemName.Text()));
    CostText.SetValue(Model.CostGroup.CostText.Text());
    AvailableCountText.SetValue(Model.AvailableCountText.Text());
    InfoText.SetValue(Model.InfoText.Text());
    ShowInfoButton.SetValue(Model.ShowInfoButton);
    RedeemedText.SetValue(Model.RedeemedText.Text());
    // Reads back the text set just above, so it has to come after it.
    IsRedeemed.SetValue(!RedeemedText.Value().empty());
    const LockedMessage lock = Model.LockedMessage.value_or(LockedMessage{});
    LockedTitle.SetValue(lock.LockedTitle.Text());
    LockedReason.SetValue(lock.LockedReason.Text());
    // The reason alone decides: a message with a title but an empty reason leaves the offer
    // unlocked. Without a message, both texts come from a default record.
    Locked.SetValue(!LockedReason.Value().empty());
    IsInteractable.SetValue(Model.IsInteractable);
    EmbassyRarityViewModel.SetValue(Show<EmbassyRarityWidgetViewModel>(Model.Widget.RarityReward));
    EmbassyCrystalViewModel.SetValue(Show<EmbassyCrystalWidgetViewModel>(Model.Widget.CrystalReward));
    EmbassyBoxViewModel.SetValue(Show<EmbassyBoxWidgetViewModel>(Model.Widget.BoxReward));
    EmbassyResourceViewModel.SetValue(Show<EmbassyResourceWidgetViewModel>(Model.Widget.ResourceReward));
}

EmbassyItemWidget::~EmbassyItemWidget() = default;

void EmbassyItemWidget::OnRemoved() {
    // Without this the offer, which others may still hold, would keep this row among its
    // listeners.
    Listen(false);
    UIScrollItem::OnRemoved();
}

void EmbassyItemWidget::Listen(bool listen) {
    // A row that has not been refreshed yet has no offer, so Refresh can call Listen(false) the
    // first time as well.
    if (!_viewModel) return;
    if (listen) {
        _viewModel->OnInfoClicked.Add(this, &EmbassyItemWidget::InfoClicked);
        _viewModel->OnItemClicked.Add(this, &EmbassyItemWidget::ItemClicked);
    } else {
        _viewModel->OnInfoClicked.Remove(this, &EmbassyItemWidget::InfoClicked);
        _viewModel->OnItemClicked.Remove(this, &EmbassyItemWidget::ItemClicked);
    }
}

void EmbassyItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<Offer> next = As<Offer>(data);
    // The base class has already taken the data by now, but data of another kind leaves the former
    // offer bound and listened to.
    if (!next) return;
    // Has to come before the assignment, since Listen works on _viewModel: afterwards the former
    // offer would go on calling this row. If the same offer comes again, removing and adding
    // leaves the row subscribed once.
    Listen(false);
    _viewModel = next;
    Listen(true);
    // The result is used unchecked, so the holder must sit on the same object as this widget.
    GetComponent<EmbassyItemWidgetViewModelHolder>()->SetViewModel(next);
    next->UpdateStaticData();
    const EmbassyItemWidgetData& reward = next->Model.Widget;
    const auto show = [](const Handle<Image>& icon, bool shown) {
        // An icon that the row does not have is skipped.
        if (icon) icon->GetSceneObject().SetActive(shown);
    };
    show(RarityIcon, reward.RarityReward.has_value());
    show(ResourceIcon, reward.ResourceReward.has_value());
    show(CrystalIcon, reward.CrystalReward.has_value());
    show(BoxIcon, reward.BoxReward.has_value());
}

// Unlike InfoClicked, this sends an icon of the row along with the offer, so that a listener has a
// picture to animate.
void EmbassyItemWidget::ItemClicked(const Ref<Offer>& clicked) {
    const EmbassyItemWidgetData& reward = clicked->Model.Widget;
    OnItemClicked({reward.CrystalReward ? CrystalIcon : reward.RarityReward ? RarityIcon : ResourceIcon, clicked});
}

// ---- All offers

EmbassyDeckWidgetViewModel::~EmbassyDeckWidgetViewModel() = default;

void EmbassyDeckWidgetViewModel::UpdateStaticData() {
    RefreshButtonText.SetValue(Model->RefreshButtonText.Text());
    // The list is built in full and handed over in one SetRange, so it is not changed offer by
    // offer.
    std::vector<Ref<Offer>> offers;
    for (const EmbassyItemWidgetModel& item : Model->Items) {
        offers.push_back(New<Offer>());
        offers.back()->SetModel(item);
    }
    EmbassyItems.SetRange(std::move(offers));
}

void EmbassyDeckWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto model = As<EmbassyDeckWidgetModel>(data);
    if (!model) return;
    // Each refresh makes a new view model, so no property of the former one carries over.
    const auto shown = New<EmbassyDeckWidgetViewModel>();
    shown->SetModel(model);
    GetComponent<EmbassyDeckWidgetViewModelHolder>()->SetViewModel(shown);
}

UIEmbassyInventoryDeckWidget::~UIEmbassyInventoryDeckWidget() = default;

void UIEmbassyInventoryDeckWidget::Refresh(const Ref<IScrollItemData>& item) {
    UIScrollItem::Refresh(item);
    const auto offers = As<EmbassyInventoryRewardData>(item);
    // Data of another kind leaves both shops as they were.
    if (!offers) return;
    EmbassyContentWidget->Refresh(offers->Embassy);
    CaravanContentWidget->Refresh(offers->Inventory);
}

} // namespace orvanta
