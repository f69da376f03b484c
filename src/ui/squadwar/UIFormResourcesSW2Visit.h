/*
 * Carries what a visited war base offers from ResourcesSW2VisitData into counters that views can
 * bind to; the holder and the form add no code of their own to their bases.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/CounterViews.h"
#include "ui/squadwar/SquadWarViewData.h"

namespace orvanta {

class ResourcesSW2VisitDataViewModel : public ViewModel<ResourcesSW2VisitData> {
public:
    // UpdateStaticData puts a new object into each of these, so a counter taken earlier keeps its
    // old number.
    Property<Ref<SmoothTextCounterData>> Minerals, Uranium, GoldOre, ChanceToGetCrystals, ChanceToGetChest;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(ResourcesSW2VisitDataViewModel, (),
                         (Minerals, Uranium, GoldOre, ChanceToGetCrystals, ChanceToGetChest), (), ())
};

class UIFormResourcesSW2VisitMvvmHolder : public ViewModelHolder<ResourcesSW2VisitDataViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormResourcesSW2VisitMvvmHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormResourcesSW2Visit : public UIForm { // what can be won from the war base that the player visits
    BOOST_DESCRIBE_CLASS(UIFormResourcesSW2Visit, (UIForm), (), (), ())
};

} // namespace orvanta
