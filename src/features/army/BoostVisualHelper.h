#pragma once

#include <cstdint>
#include <map>

namespace orvanta {

class BoostEndedSignal;
class Changes;
class LibModel;
class SignalBus;

class BoostVisualHelper { // lets the heroes of the home base show their boosts, and ends each display in time
public:
    BoostVisualHelper(LibModel& libModel, SignalBus& signalBus);
    void ProcessHeroesBoostTillOnBuilderInitialized() { FillBoostedHeroItems(/*refresh=*/true); }

    std::map<int32_t, int32_t> HeroIdToBoostTillItems; // the server second at which his boost ends

private:
    void FillBoostedHeroItems(bool refresh);
    void OnModelChanged(const Changes& changes);
    void OnBoostEnded(const BoostEndedSignal& signal);
};

} // namespace orvanta
