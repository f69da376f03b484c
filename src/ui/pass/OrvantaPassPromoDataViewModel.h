#pragma once

#include "engine/base/Event.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class OrvantaPassPromoData : public RefCounted {
public:
    bool HasPromo() const;
};

class OrvantaPassPromoDataViewModel : public ViewModel<Ref<OrvantaPassPromoData>> { // It tells of a promotion.
public:
    inline static Event<OrvantaPassPromoDataViewModel&> PromoBecameInThePast;
    void UpdateStaticData() override { ShowModel(); }
    void ShowModel();
};

} // namespace orvanta
