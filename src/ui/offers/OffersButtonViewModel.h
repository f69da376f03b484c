#pragma once

#include "engine/base/Event.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class OffersButtonModel : public RefCounted {
public:
    bool IsActive = false;
};

class OffersButtonViewModel : public ViewModel<Ref<OffersButtonModel>> { // It stands behind the HUD's offers button.
public:
    inline static Event<> OffersButtonClicked;
    void UpdateStaticData() override { ShowModel(); }
    void ShowModel();
};

} // namespace orvanta
