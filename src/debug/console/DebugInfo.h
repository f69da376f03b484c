#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class DebugTool;
class MapView;
template <class T, class... Args> class Factory;

class DebugInfoInitializer : public Component { // hears a swipe to the right that begins at the left edge
public:
    Event<> OpenFormCallback; // in each frame in which the finger is far enough from where it began
    void Init() { _inited = true; }
    void OnFrame() override;

private:
    float _xLimitForDebugPanel = 50, _deltaToOpenForm = 50; // pixels
    float _clickX = 0;                                      // where the finger came down
    bool _inited = false;
    BOOST_DESCRIBE_CLASS(DebugInfoInitializer, (), (), (), (_xLimitForDebugPanel, _deltaToOpenForm))
};

class DebugInfo : public Component { // opens the debug menu, on test servers or after a link that allows it
public:
    ~DebugInfo() override;
    void Construct(Factory<DebugTool, MapView*>& debugToolFactory) { _debugToolFactory = &debugToolFactory; }
    void Init();
    void OnRemoved() override;
    bool TryOpenDebug();
    std::string EnableInScene; // the only scene in which it opens

private:
    void OpenFormCallbackHandler() { TryOpenDebug(); }

    Handle<DebugInfoInitializer> _initializer;
    Ref<DebugTool> _debugTool; // made at the first opening
    Factory<DebugTool, MapView*>* _debugToolFactory = nullptr;
    BOOST_DESCRIBE_CLASS(DebugInfo, (), (EnableInScene), (), ())
};

} // namespace orvanta
