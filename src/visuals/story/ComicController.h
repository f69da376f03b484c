#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ComicPlayer;

class ComicController : public Component { // It tells when a comic has come to its last step, or has left it.
public:
    ~ComicController() override;
    void OnStart() override;
    void OnFrame() override;

    Event<> LastStepEvent, PenultimateStepEvent;

    void TargetStepChanged(int32_t oldStep, int32_t newStep);

private:
    Handle<ComicPlayer> _player;
    int32_t _oldStep = 0, _newStep = 0;
    bool _lastStepHandled = false, _penultimateStepHandled = false;

    BOOST_DESCRIBE_CLASS(ComicController, (Component), (), (), ())
};

} // namespace orvanta
