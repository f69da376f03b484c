#pragma once

namespace orvanta {

class CursorMarkerTool { // the arrow that points at what to press
public:
    static CursorMarkerTool& Instance();
    void Check(); // starts to follow the arrows of the current map view
    void Hide();
};

} // namespace orvanta
