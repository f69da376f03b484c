#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class TolvanePhisxHandTuneForceDesc : public DataAsset {}; // the pushes that single pieces of debris get

class TolvanePhisxExplosionParts : public Component { // the pieces into which a model breaks
public:
    enum class ApplayHandTuneForcesEnum : int32_t { NO = 0, YES = 1 };

    std::vector<Transform*> PartTransforms() const; // in the order of its parts; none for a part without one
    void OnInstantiate();
    void StartSimulate(ApplayHandTuneForcesEnum applayHandForces);
    void AddCustomHandTuneForces(TolvanePhisxHandTuneForceDesc* desc, Transform* rootTransform);
    void OnRelease();
};

} // namespace orvanta
