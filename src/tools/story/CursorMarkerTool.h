#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class CursorMarkerTool { // the arrow that points at what to press
public:
    static CursorMarkerTool& Instance() {
        static CursorMarkerTool instance;
        return instance;
    }
    void Check(); // starts to follow the arrows of the current map view
    void Hide();
    static void Clear();
    Event<> OkClicked;
};

} // namespace orvanta
