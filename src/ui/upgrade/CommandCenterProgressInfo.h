#pragma once
// What each level of the command centre brings, as rows of a list.

#include "ui/mvvm/ViewModel.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

struct CommandCenterProgressInfoItemModel : RefCounted {
    int32_t ccLevel = 0; // the level that it belongs to
};

class CommandCenterProgressInfoItemViewModel : public ViewModel<Ref<CommandCenterProgressInfoItemModel>>,
                                               public IScrollItemData {};

class UICommandCenterProgressInfoItemWidget : public UIScrollItem {
public:
    const CommandCenterProgressInfoItemViewModel* Data() const { // none: it shows something else
        return dynamic_cast<const CommandCenterProgressInfoItemViewModel*>(ScrollItemData.get());
    }
};

} // namespace orvanta
