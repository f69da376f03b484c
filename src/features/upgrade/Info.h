#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class Dictionary;
class MapObject;
class UIRenderer3D;

class Info : public RefCounted { // how the info card of one class is laid out
public:
    std::string Key;
    bool ShipMode = false;
    bool ShowModel = true;                                        // else the icon of the class
    Callback<void(UIRenderer3D&, MapObject*)> SetupModelDelegate; // changes the model once it is there
    int32_t ClassForModel = 0;                                    // 0: the card's own
    std::string PathForModel;                                     // "": found by code
    Callback<void(MapObject*, Info&)> FillPathForModelDelegate;
    bool GetCodeForRendererFromObject = false;
    static int32_t GetClassIdForToggleItem(const Dictionary* currentObjectData);
};

} // namespace orvanta
