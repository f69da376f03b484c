/*
 * Shows the fragments that came out of a box. The item's code leads to a card class and a fragment
 * number, CardsHelper supplies the card, and from both come the picture, the level and the
 * animated bar. If either step fails, an error is logged and Card stays empty, while the
 * properties keep their earlier values.
 */
#include "ui/skins/DroppedCardFragmentViewModelBase.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/skins/CardsHelper.h"
#include "ui/mvvm/views/ImageViews.h"
#include "ui/skins/SegmentedCardData.h"

namespace orvanta {

DroppedCardFragmentViewModelBase::DroppedCardFragmentViewModelBase(CardsHelper& cardsHelper)
    : _cardsHelper(cardsHelper) {}
DroppedCardFragmentViewModelBase::~DroppedCardFragmentViewModelBase() = default;

void DroppedCardFragmentViewModelBase::UpdateStaticData() {
    // A click must not open the card that it showed before.
    Card.reset();
    int32_t cardClassId = 0, fragmentNum = 0;
    if (!FragmentsDonateHelper::GetCardClassAndFragmentNumByFragmentCode(Model->Id(), cardClassId, fragmentNum))
        return zoLog::Error(
            "DroppedCardFragment",
            Format("UpdateStaticData -> !GetCardClassAndFragmentNumByFragmentCode, fragment code: {0}", Model->Id()));
    const std::vector<CardItem> cards = _cardsHelper.GetCards(cardClassId);
    if (cards.empty())
        return zoLog::Error("DroppedCardFragment",
                            Format("UpdateStaticData -> cardItem == null, cardClassId: {0}", cardClassId));
    // The card is copied, as the list is local. Should the helper return several, the first one
    // counts.
    Card = cards.front();
    RarityLogicalGroupId.SetValue(NameOf(Card->Rarity));
    CanUpgradeCard.SetValue(Card->CanUpgrade);
    // ShowProgress reads Card without a check, so it may run only after Card has been set.
    ShowProgress();
    FragmentsData.SetValue(New<SegmentedCardData>(Card->IconId, Card->GetSegmentsData(fragmentNum)));
    CurrentLevel.SetValue(std::to_string(Card->Level));
}

void DroppedCardFragmentViewModelBase::ShowProgress() {
    const auto count = float(Model->count), needed = float(Card->NeedFragments);
    auto progress = New<FillAmountParams>();
    // The bar shows the new fragments against the number needed: 3 of 10 gives 0.3, and 12 of 10
    // is held at 1. If none are needed, the division is avoided and one fragment fills the bar.
    progress->Progress01 = needed > 0 ? std::clamp(count / needed, 0.0f, 1.0f) : count > 0 ? 1 : 0;
    progress->Duration = 0.7f;
    progress->Delay = 0.3f;
    progress->SetProgressCallback = [count](float share) {
        // The share is of the fragments received, not of the bar. Rounding up makes the count
        // start at one: of 3 fragments, 0.1 gives "+1" and 1 gives "+3".
        return share > 0 ? Format("+{0}", int32_t(std::ceil(count * share))) : std::string();
    };
    Progress.SetValue(progress);
}

} // namespace orvanta
