#pragma once

#include "ui/roulette/RouletteButtonViewModel.h"

namespace orvanta {

class RouletteButtonsData : public RefCounted {
public:
    std::vector<Ref<RouletteButtonModel>> Buttons;
};

class UIFormRouletteButtonsViewModel : public ViewModel<Ref<RouletteButtonsData>> {
public:
    void UpdateStaticData() override { ShowModel(); }
    void ShowModel();
    void SetFormOffset(int32_t left, int32_t right, int32_t top, int32_t bottom);
    void ResetFormOffset();
};

} // namespace orvanta
