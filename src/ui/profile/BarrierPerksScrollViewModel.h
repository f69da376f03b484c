/*
 * Declares the view models for a barrier's perks and the holders and row widget that tie them to
 * the scene. The list owns the loading and passes each perk's model to an item, which only shows
 * it and reports clicks. Clicks leave through static events, so a listener needs no reference to
 * the list.
 */
#pragma once

#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/profile/BarrierPerkItemModel.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class Changes;
class ZoText;

class BarrierPerkItemViewModel : public ViewModel<BarrierPerkItemModel>, public IScrollItemData {
public:
    // Both events are shared by all items; the argument tells which perk was clicked.
    static inline Event<BarrierPerkItemViewModel&> OnBarrierPerkClicked, OnInfoBarrierPerkClicked;
    explicit BarrierPerkItemViewModel(BarrierPerkItemModel model) { SetModel(std::move(model)); }

    Property<std::string> Icon, Level, UpgradeLevel, LockedText, NewPerkText;
    Property<bool> ShowLevel, ShowUpgradeLevel, IsLocked, IsNew, IsSelected, CanSelect;

    void UpdateStaticData() override;
    // The perk's code as text, so it is the same again after a reload makes new items.
    std::string Name() const override { return std::to_string(Model.Code); }
    void OnClickedHandler(const Value&) { OnBarrierPerkClicked(*this); }
    void OnInfoClickedHandler() { OnInfoBarrierPerkClicked(*this); }
    BOOST_DESCRIBE_CLASS(BarrierPerkItemViewModel, (),
                         (Icon, Level, UpgradeLevel, LockedText, NewPerkText, ShowLevel, ShowUpgradeLevel, IsLocked,
                          IsNew, IsSelected, CanSelect, OnClickedHandler, OnInfoClickedHandler),
                         (), ())
};

// It lists the perks of one barrier, and follows the player's choice until it is disposed.
class BarrierPerksScrollViewModel : public ViewModel<BarrierPerksScrollModel> {
public:
    // The object is already loaded and listening when the constructor returns.
    BarrierPerksScrollViewModel(int32_t barrierId, bool isInfo, Handle<ZoText> selectedPerkText);
    ScrollItemDataViewList<BarrierPerkItemViewModel> Items;
    void UpdateStaticData() override;
    // Takes the list off the event that the constructor joined; later perk changes no longer
    // reload it.
    void Dispose();

private:
    void Load();
    void OnModelChanged(const Changes& changes);

    // Turned into text, this is the barrier's key in the Map section.
    int32_t _barrierId;
    bool _isInfo;
    // May be empty; then no text for the chosen perk is shown.
    Handle<ZoText> _selectedPerkText;
    BOOST_DESCRIBE_CLASS(BarrierPerksScrollViewModel, (), (Items), (), ())
};

class BarrierPerkItemHolder : public ViewModelHolder<BarrierPerkItemViewModel> {
    BOOST_DESCRIBE_CLASS(BarrierPerkItemHolder, (ViewModelHolderBase), (), (), ())
};

class BarrierPerksScrollHolder : public ViewModelHolder<BarrierPerksScrollViewModel> {
    BOOST_DESCRIBE_CLASS(BarrierPerksScrollHolder, (ViewModelHolderBase), (), (), ())
};

class UIBarrierPerkItemWidget : public UIViewModelScrollItem<BarrierPerkItemViewModel> {
    BOOST_DESCRIBE_CLASS(UIBarrierPerkItemWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
