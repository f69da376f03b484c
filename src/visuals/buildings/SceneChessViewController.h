#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class SceneChessViewController : public Component {
public:
    void SetFeatureAvalible(bool value); // true hides the grid
};

} // namespace orvanta
