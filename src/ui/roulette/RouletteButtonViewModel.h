#pragma once

#include "engine/base/Event.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class RouletteButtonModel : public RefCounted {
public:
    int32_t Code = 0;
};

class RouletteButtonViewModel : public ViewModel<Ref<RouletteButtonModel>> { // It stands behind one roulette's button.
public:
    inline static Event<RouletteButtonViewModel&> OnRouletteButtonClickedEvent;
};

} // namespace orvanta
