#pragma once

#include "ui/boxes/OpenObjectSetupData.h"

namespace orvanta {

class ApplyChangesSignal;
class SignalBus;

class FragmentsObserver { // activates a card as soon as the player holds all of its fragments
public:
    explicit FragmentsObserver(SignalBus& signalBus);
    std::vector<OpenObjectSetupData> GetPreviewDataAndClear(); // each activated card once

private:
    void OnApplyChanges(const ApplyChangesSignal& signal);

    std::set<int32_t> _activatedCodes;
};

} // namespace orvanta
