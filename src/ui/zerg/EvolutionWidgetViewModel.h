#pragma once

#include "core/collections/IScrollItemData.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class EvolutionWidgetViewModel : public ViewModel<EvolutionWidgetData>, public IScrollItemData { // It is one zerg.
};

} // namespace orvanta
