/*
 * Declares the view models of the embassy's offers, the holders that bind them and the rows that
 * show them. An offer is a view model and scroll data at once, so the deck's list can feed rows
 * with it directly. It carries four nested view models for its reward, null for the kinds it does
 * not give. A touch reaches the offer first, which decides between information and purchase, and
 * the row passes the result on to listeners common to all rows.
 */
#pragma once

#include "features/inventory/InventoryHelper.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/port/EmbassyModels.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class UICaravanContentWidget;
class UIEmbassyContentWidget;

// ---- What an offer of the embassy gives: one of four kinds, each with a view model of its own.

template <class Model> class EmbassyIconViewModel : public ViewModel<Model> {
public:
    // The base class depends on the template parameter, so its members are found only through
    // this->.
    explicit EmbassyIconViewModel(Model model) { this->SetModel(std::move(model)); }
    Property<std::string> ItemIcon;
    void UpdateStaticData() override { ItemIcon.SetValue(this->Model.Icon); }
};

class EmbassyBoxWidgetViewModel : public EmbassyIconViewModel<EmbassyBoxWidgetModel> {
public:
    using EmbassyIconViewModel::EmbassyIconViewModel;
    // The list of bases is empty, so the inherited ItemIcon has to be named here; the box and
    // resource view models do likewise.
    BOOST_DESCRIBE_CLASS(EmbassyBoxWidgetViewModel, (), (ItemIcon), (), ())
};

class EmbassyCrystalWidgetViewModel : public EmbassyIconViewModel<EmbassyCrystalWidgetModel> {
public:
    using EmbassyIconViewModel::EmbassyIconViewModel;
    BOOST_DESCRIBE_CLASS(EmbassyCrystalWidgetViewModel, (), (ItemIcon), (), ())
};

class EmbassyResourceWidgetViewModel : public EmbassyIconViewModel<EmbassyResourceWidgetModel> {
public:
    using EmbassyIconViewModel::EmbassyIconViewModel;
    BOOST_DESCRIBE_CLASS(EmbassyResourceWidgetViewModel, (), (ItemIcon), (), ())
};

// Has three texts to show instead of one, so it derives from ViewModel directly and fills them
// itself.
class EmbassyRarityWidgetViewModel : public ViewModel<EmbassyRarityWidgetModel> {
public:
    explicit EmbassyRarityWidgetViewModel(EmbassyRarityWidgetModel model) { SetModel(std::move(model)); }
    Property<std::string> ItemIcon, ActionIcon, Rarity;
    void UpdateStaticData() override {
        ItemIcon.SetValue(Model.Icon);
        ActionIcon.SetValue(Model.ActionIcon);
        Rarity.SetValue(Model.Rarity);
    }
    BOOST_DESCRIBE_CLASS(EmbassyRarityWidgetViewModel, (), (ItemIcon, ActionIcon, Rarity), (), ())
};

// Each holder is a named class of its own, so that it can be registered and looked up by type. Its
// description names ViewModelHolderBase as the base and passes over the template between them.
class EmbassyBoxWidgetViewModelHolder : public ViewModelHolder<EmbassyBoxWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(EmbassyBoxWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class EmbassyCrystalWidgetViewModelHolder : public ViewModelHolder<EmbassyCrystalWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(EmbassyCrystalWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class EmbassyResourceWidgetViewModelHolder : public ViewModelHolder<EmbassyResourceWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(EmbassyResourceWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class EmbassyRarityWidgetViewModelHolder : public ViewModelHolder<EmbassyRarityWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(EmbassyRarityWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// ---- One offer. Its back tells more; a touch there turns it over again.

class EmbassyItemWidgetViewModel : public ViewModel<EmbassyItemWidgetModel>, public IScrollItemData {
public:
    EmbassyItemWidgetViewModel();
    ~EmbassyItemWidgetViewModel() override;
    // These belong to one offer, unlike the static events of the same names in EmbassyItemWidget,
    // which speak for all rows.
    Event<const Ref<EmbassyItemWidgetViewModel>&> OnInfoClicked, OnItemClicked;

    // UpdateStaticData sets the last three of these but not IsFlipped, so filling an offer again
    // does not turn its card.
    Property<bool> IsFlipped, IsInteractable, IsRedeemed, Locked;
    Property<std::string> CountText, LockedTitle, LockedReason, ItemName, CostText, AvailableCountText, InfoText;
    Property<bool> ShowInfoButton;
    Property<std::string> RedeemedText;
    // Typed as the common IViewModel, so that an absent kind can be a null Ref and each kind keeps
    // its own class.
    Property<Ref<IViewModel>> EmbassyRarityViewModel, EmbassyCrystalViewModel, EmbassyBoxViewModel,
        EmbassyResourceViewModel;

    std::string Name() const override { return {}; }
    void UpdateStaticData() override;
    // The temporary Ref lives until the call returns, so the offer outlasts it even if a listener
    // drops the list that held it.
    void OnInfoClickedHandler() { OnInfoClicked(Ref(this)); }
    void OnItemClickedHandler() {
        // On the back a touch anywhere counts as a click for information, so it cannot start a
        // purchase. With IsFlipped false the same touch raises OnItemClicked.
        if (IsFlipped.Value())
            OnInfoClicked(Ref(this));
        else
            OnItemClicked(Ref(this));
    }

private:
    BOOST_DESCRIBE_CLASS(EmbassyItemWidgetViewModel, (),
                         (IsFlipped, IsInteractable, IsRedeemed, Locked, CountText, LockedTitle, LockedReason, ItemName,
                          CostText, AvailableCountText, InfoText, ShowInfoButton, RedeemedText, EmbassyRarityViewModel,
                          EmbassyCrystalViewModel, EmbassyBoxViewModel, EmbassyResourceViewModel, OnInfoClickedHandler,
                          OnItemClickedHandler),
                         (), ())
};

class EmbassyItemWidgetViewModelHolder : public ViewModelHolder<EmbassyItemWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(EmbassyItemWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

struct EmbassyItemClaimAnimationData {
    Handle<Image> Icon; // Its copies fly off.
    Ref<orvanta::EmbassyItemWidgetViewModel> EmbassyItemViewModel;
};

class EmbassyItemWidget : public UIScrollItem {
public:
    ~EmbassyItemWidget() override;
    // Static, so a listener subscribes once and learns from the argument which offer was touched.
    inline static Event<const Ref<EmbassyItemWidgetViewModel>&> OnInfoClicked;
    inline static Event<const EmbassyItemClaimAnimationData&> OnItemClicked;
    Handle<Image> RarityIcon, ResourceIcon, CrystalIcon, BoxIcon; // One of them shows.

    void OnRemoved() override;
    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    void Listen(bool listen);
    void InfoClicked(const Ref<EmbassyItemWidgetViewModel>& offer) { OnInfoClicked(offer); }
    void ItemClicked(const Ref<EmbassyItemWidgetViewModel>& offer);
    // The offer this row listens to, null until the first fitting Refresh. Change it only between
    // Listen(false) and Listen(true), or the subscriptions no longer match it.
    Ref<EmbassyItemWidgetViewModel> _viewModel;
    BOOST_DESCRIBE_CLASS(EmbassyItemWidget, (UIScrollItem), (RarityIcon, ResourceIcon, CrystalIcon, BoxIcon), (), ())
};

// ---- All offers

class EmbassyDeckWidgetViewModel : public ViewModel<Ref<EmbassyDeckWidgetModel>> {
public:
    ~EmbassyDeckWidgetViewModel() override;
    // The model's title and cooldown for the next items have no property here, since EmbassyDeckOV
    // writes them to its own texts.
    Property<std::string> RefreshButtonText;
    // The offers are scroll data themselves and need no wrapper to become rows.
    ScrollItemDataViewList<EmbassyItemWidgetViewModel> EmbassyItems;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(EmbassyDeckWidgetViewModel, (), (RefreshButtonText, EmbassyItems), (), ())
};

class EmbassyDeckWidgetViewModelHolder : public ViewModelHolder<EmbassyDeckWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(EmbassyDeckWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// A row that takes the whole deck as its data, not a single offer.
class EmbassyDeckWidget : public UIScrollItem {
public:
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(EmbassyDeckWidget, (UIScrollItem), (), (), ())
};

struct EmbassyInventoryRewardData : RefCounted, IScrollItemData { // for a window that shows both shops at once
    // The two shops come in different forms, as each goes unchanged to its own content widget.
    ScrollItems Embassy;
    std::vector<InventoryHelper::InventoryItem> Inventory;
    std::string Name() const override { return {}; }
};

class UIEmbassyInventoryDeckWidget : public UIScrollItem {
public:
    ~UIEmbassyInventoryDeckWidget() override;
    // Refresh uses both widgets unchecked, so the two handles must be set.
    Handle<UIEmbassyContentWidget> EmbassyContentWidget;
    Handle<UICaravanContentWidget> CaravanContentWidget;
    void Refresh(const Ref<IScrollItemData>& item) override;
    BOOST_DESCRIBE_CLASS(UIEmbassyInventoryDeckWidget, (UIScrollItem), (EmbassyContentWidget, CaravanContentWidget), (),
                         ())
};

} // namespace orvanta
