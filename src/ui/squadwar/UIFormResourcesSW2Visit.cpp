/*
 * Turns the resources and chances of a visited war base into counter data, one new counter object
 * for each property of the view model.
 */
#include "ui/squadwar/UIFormResourcesSW2Visit.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<ResourcesSW2VisitDataViewModel> members;
static const Registered<UIFormResourcesSW2VisitMvvmHolder> holder;
static const Registered<UIFormResourcesSW2Visit> form;

static Ref<SmoothTextCounterData> Counter(int32_t value, std::string mask = {}) {
    const auto counter = New<SmoothTextCounterData>();
    counter->Value = value;
    counter->Mask = std::move(mask);
    return counter;
}

void ResourcesSW2VisitDataViewModel::UpdateStaticData() {
    Minerals.SetValue(Counter(Model.Minerals));
    Uranium.SetValue(Counter(Model.Uranium));
    GoldOre.SetValue(Counter(Model.GoldOre));
    const bool isBuffed = Model.ChanceToGetCrystalsBuff >= 1;
    // The chance is held to 0 to 100, so 130 reads 100%. With a buff of 1 or more the mask sets
    // the same number between #G and ##.
    ChanceToGetCrystals.SetValue(
        Counter(std::clamp(Model.ChanceToGetCrystals, 0, 100), isBuffed ? "#G{0}%##" : "{0}%"));
    ChanceToGetChest.SetValue(Counter(std::clamp(Model.ChanceToGetChest, 0, 100), "{0}%"));
}

} // namespace orvanta
