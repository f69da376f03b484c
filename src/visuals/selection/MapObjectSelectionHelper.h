#pragma once

namespace orvanta {

class MapObjectSelectionHelper { // the marker under the selected object
public:
    static MapObjectSelectionHelper& Instance() {
        static MapObjectSelectionHelper instance;
        return instance;
    }
    void Clear();
};

} // namespace orvanta
