#pragma once

#include "ui/offers/OffersButtonViewModel.h"
#include "ui/offers/UIFormOffers.h"

namespace orvanta {

class ActionBase;
class ApplyChangesSignal;
class OffersButtonModel;

// Serves one kind of personal offer. It decides nothing itself: the kinds differ only in what they ask and run.
class OfferProcessor {
public:
    struct Names {
        std::string_view Section, ButtonData, FormData, ClaimedRewardsData, NextTime, StartCode;
        Ref<ActionBase> (*StartCommand)();
    };
    static const OfferProcessor FirstOfferProcessor, SmartOfferProcessor;

    constexpr explicit OfferProcessor(const Names& names) : _names(names) {}

    bool IsActive() const { return GetOffersButtonModel()->IsActive; }
    Ref<OffersButtonModel> GetOffersButtonModel() const;
    OffersModel GetFormOffersModel() const;
    OfferClaimedRewardsModel GetFormOfferRewardsModel(std::string_view packId) const;
    int32_t GetLifetime() const; // the server second at which the running offer ends
    std::optional<int32_t> GetNextOfferTime() const;
    bool TryStartOffer() const;
    void OnApplyChangesSignal(const ApplyChangesSignal& signal) const;

private:
    Names _names;
};

} // namespace orvanta
