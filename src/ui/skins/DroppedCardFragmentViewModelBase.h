#pragma once

#include "core/collections/IScrollItemData.h"
#include "features/skins/CardItem.h"
#include "ui/boxes/UniversalBox.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class CardsHelper;
struct FillAmountParams;
struct SegmentedCardData;

// Fragments of a card that came out of a box: the card with its new fragments, and how they fill its bar.
class DroppedCardFragmentViewModelBase : public ViewModel<Ref<UniversalBoxItem>>, public IScrollItemData {
public:
    static inline Event<DroppedCardFragmentViewModelBase&> OnClickedEvent;

    explicit DroppedCardFragmentViewModelBase(CardsHelper& cardsHelper);
    ~DroppedCardFragmentViewModelBase() override;

    Property<Ref<SegmentedCardData>> FragmentsData;
    Property<std::string> RarityLogicalGroupId;
    Property<Ref<FillAmountParams>> Progress;
    Property<bool> CanUpgradeCard;
    Property<std::string> CurrentLevel;
    std::optional<CardItem> Card; // none: nobody knows such a fragment or card

    void UpdateStaticData() override;
    std::string Name() const override { return ""; }
    void OnItemClickedHandler(const Value&) { OnClickedEvent(*this); }

private:
    void ShowProgress();
    CardsHelper& _cardsHelper;
    BOOST_DESCRIBE_CLASS(DroppedCardFragmentViewModelBase, (),
                         (FragmentsData, RarityLogicalGroupId, Progress, CanUpgradeCard, CurrentLevel,
                          OnItemClickedHandler),
                         (), ())
};

} // namespace orvanta
