#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormBenchmarkResults : public UIForm { // It lists what the device's benchmark has measured.
public:
    UIAction<> CloseEvent;
    void Refresh(const std::vector<Ref<IScrollItemData>>& rows);
};

} // namespace orvanta
