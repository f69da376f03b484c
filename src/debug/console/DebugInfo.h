#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class DebugTool;
class MapView;
template <class T, class... Args> class Factory;

// Hears a swipe to the right that begins at the left edge.
class DebugInfoInitializer : public Component {
public:
    // Comes in each frame in which the finger is far enough from where it began.
    Event<> OpenFormCallback;
    void Init() { _inited = true; }
    void OnFrame() override;

private:
    // Both count pixels.
    float _xLimitForDebugPanel = 50, _deltaToOpenForm = 50;
    float _clickX = 0, _previousPosition = 0;
    bool _inited = false;
    BOOST_DESCRIBE_CLASS(DebugInfoInitializer, (), (), (), (_xLimitForDebugPanel, _deltaToOpenForm))
};

// Opens the debug menu on test servers, or after a link that allows it.
class DebugInfo : public Component {
public:
    ~DebugInfo() override;
    void Construct(Factory<DebugTool, MapView*>& debugToolFactory) { _debugToolFactory = &debugToolFactory; }
    void Init();
    void OnRemoved() override;
    bool TryOpenDebug();
    std::string EnableInScene; // It opens in no other one.

private:
    void OpenFormCallbackHandler() { TryOpenDebug(); }

    Handle<DebugInfoInitializer> _initializer;
    // The tool is made at the first opening.
    Ref<DebugTool> _debugTool;
    Factory<DebugTool, MapView*>* _debugToolFactory = nullptr;
    BOOST_DESCRIBE_CLASS(DebugInfo, (), (EnableInScene), (), ())
};

} // namespace orvanta
