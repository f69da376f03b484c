/*
 * Ties the view models of fragmented cards to the scene. A holder is the point where views find
 * their view model, and a cell is the scroll item that shows one in a list. Most of the types add
 * no behaviour: they give a template instance a class name of its own, which can be described and
 * registered.
 */
#pragma once

#include "ui/mvvm/ViewModelHolder.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/skins/DroppedCardFragmentViewModelBase.h"
#include "ui/skins/FragmentedCards.h"

namespace orvanta {

// These holders and list cells carry the view models of fragmented cards.

struct RarityData { // It names the sprite and the colours of a rarity.
    std::string Border, BackColor, BackColorFade;
    BOOST_DESCRIBE_CLASS(RarityData, (), (Border, BackColor, BackColorFade), (), ())
};

// It adds to its base only what a scroll list asks of an item. The card is taken by value and
// moved on into SetModel.
class CardItemViewFragmentsModel : public CardItemViewFragmentsModelBase, public IScrollItemData {
public:
    explicit CardItemViewFragmentsModel(UIWidgetSegmentedCardModel cardItem) { SetModel(std::move(cardItem)); }
    // The items share an empty name, so a list cannot tell them apart by it.
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(CardItemViewFragmentsModel, (CardItemViewFragmentsModelBase), (), (), ())
};

class UICardItemViewFragmentsViewModelHolder : public ViewModelHolder<CardItemViewFragmentsModel> {
    BOOST_DESCRIBE_CLASS(UICardItemViewFragmentsViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIWidgetFragmentedCardViewModelHolder : public ViewModelHolder<UIWidgetFragmentedCardViewModel> {
    BOOST_DESCRIBE_CLASS(UIWidgetFragmentedCardViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// A concrete name for the base, with the same constructors, so it too needs a CardsHelper that
// outlives it.
class DroppedCardFragmentViewModel : public DroppedCardFragmentViewModelBase {
public:
    using DroppedCardFragmentViewModelBase::DroppedCardFragmentViewModelBase;
    BOOST_DESCRIBE_CLASS(DroppedCardFragmentViewModel, (DroppedCardFragmentViewModelBase), (), (), ())
};

// The holder is typed on the base, so it accepts the derived view model as well.
class UIDroppedCardFragmentViewViewModelHolder : public ViewModelHolder<DroppedCardFragmentViewModelBase> {
    BOOST_DESCRIBE_CLASS(UIDroppedCardFragmentViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIWidgetFragmentedCard : public UIViewModelScrollItem<UIWidgetFragmentedCardViewModel> {
    BOOST_DESCRIBE_CLASS(UIWidgetFragmentedCard, (UIScrollItem), (), (), ())
};

// Like its holder, the cell asks for the base type.
class UIDroppedCardFragmentWidget : public UIViewModelScrollItem<DroppedCardFragmentViewModelBase> {
    BOOST_DESCRIBE_CLASS(UIDroppedCardFragmentWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
