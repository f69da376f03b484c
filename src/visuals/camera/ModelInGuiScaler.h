#pragma once

#include "engine/base/Describe.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class SignalBus;

class ModelInGuiScaler : public Component { // keeps a model on a canvas at the canvas's scale, and clear of notches
public:
    ~ModelInGuiScaler() override;
    void Construct(SignalBus& signalBus) { _signalBus = &signalBus; }
    void OnEnable() override { CheckScale().Forget(); }
    void OnStart() override;
    void OnRemoved() override;

    Task<> CheckScale();
    void ControlSafeAria();

private:
    bool TryInitialize();
    void OnScreenDimensionChange();

    SignalBus* _signalBus = nullptr;
    Handle<Transform> _canvasTransform;
    Vector3 _modelRectOriginalValue;
    std::optional<Task<>> _scaleTask;

    BOOST_DESCRIBE_CLASS(ModelInGuiScaler, (Component), (), (), ())
};

} // namespace orvanta
