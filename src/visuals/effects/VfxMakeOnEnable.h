#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class VfxInstantiatePropertiesHolder;

class VfxMakeOnEnable : public Component { // shows an effect at its object each time that is switched on
public:
    ~VfxMakeOnEnable() override;
    void OnEnable() override { MakeVfx().Forget(); }

    Handle<VfxInstantiatePropertiesHolder> Holder;
    bool PlayCreateSound = false;

private:
    Task<> MakeVfx();

    CancellationSource _makeVfxTaskCts;

    BOOST_DESCRIBE_CLASS(VfxMakeOnEnable, (Component), (Holder, PlayCreateSound), (), ())
};

} // namespace orvanta
