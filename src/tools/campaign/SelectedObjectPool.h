#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class SelectedObjectPool : public Component {
public:
    void InitializeUiTemplate();
};

} // namespace orvanta
