#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UIFormFirstScreen : public Component { // what is seen before the loading screen
public:
    void Disable();
    void SetLoading(bool enabled);
    void SetProgress(bool enabled);
    void UpdateProgress(float fraction);
};

} // namespace orvanta
