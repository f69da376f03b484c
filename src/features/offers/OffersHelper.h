#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class OffersButtonModel;
class ITimer;

class OffersHelper { // offers of the shop
public:
    static inline bool StartSessionShowed = false; // The offers were shown since the start.
    bool OffersButtonIsActive() const;
    Ref<ITimer> GetOfferLifetimeTimer(); // Both may give none.
    Ref<ITimer> GetNextOfferCheckTimer();
    Ref<OffersButtonModel> GetOffersButtonModel();
    void TryStartOffers();
};

} // namespace orvanta
