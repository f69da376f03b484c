#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

struct MicroPassButtonModel {
    bool IsSelected = false; // the pass that is shown
};

class MicroPassFormButtonViewModel : public ViewModel<MicroPassButtonModel>, public IScrollItemData {};

} // namespace orvanta
