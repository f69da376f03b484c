#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class ApplyChangesSignal;
class ITimer;
class OfferProcessor;
class OffersButtonModel;
class RestartAppSignal;
class SignalBus;

struct OfferClaimedRewardsModel;
struct OffersModel;

class OffersHelper { // answers for the personal offer that runs, and starts new ones
public:
    static inline bool StartSessionShowed = false; // the offers were shown since the start

    void Construct(SignalBus& signalBus);
    void Reset() { _currentOfferProcessor = nullptr; }
    const OfferProcessor* GetActiveOfferProcessor() const;
    bool OffersButtonIsActive() const;
    Ref<ITimer> GetOfferLifetimeTimer();  // none: no offer runs
    Ref<ITimer> GetNextOfferCheckTimer(); // none: the time is not known, or over
    Ref<OffersButtonModel> GetOffersButtonModel() const;
    OffersModel GetFormOffersModel() const;
    OfferClaimedRewardsModel GetFormOfferRewardsModel(std::string_view packId) const;
    bool TryStartOffers();

private:
    void OnApplyChangesSignal(const ApplyChangesSignal& signal);
    void OnRestart(const RestartAppSignal&) { Reset(); } // Another player may follow.

    mutable const OfferProcessor* _currentOfferProcessor = nullptr;
};

} // namespace orvanta
