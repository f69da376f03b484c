/*
 * Tells of selecting, upgrading and feeding the zergs of the base. The ziggurat signals group
 * their values in a nested Data, so a listener can keep or pass these on without the signal.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Cancellation.h"

namespace orvanta {

class MapObjectWrapper;
enum class UpgradeStateEnum : int32_t;
enum class ZergBaseObjectPlaceType : int32_t;

class ZergObjectSelectedSignal {
public:
    orvanta::MapObjectWrapper* MapObjectWrapper = nullptr;
};

class ZergObjectsDeselectSignal {};

class ZergObjectOnChangeUpgradeSignal {
public:
    ZergBaseObjectPlaceType ObjectPlaceType{};
    UpgradeStateEnum UpgradeState{};
    int32_t Level = 0;
    // Comes with the signal so that work a listener starts for this change can be cancelled.
    CancellationToken Token;
};

class ShowHideRuzozZigguratSignal {
public:
    bool IsShow = false;
};

class Ziggurat_ZergSelectedSignal {
public:
    struct Data {
        int32_t ClassId = 0, Code = 0;
        // Only the code decides: class 7 with code 0 is not selected, and neither is a default
        // Data.
        bool Selected() const { return Code > 0; }
    };
    Data Info;
};

class Ziggurat_ZergFeedSignal {
public:
    struct Data {
        int32_t ZergCode = 0, UnitClassId = 0, UnitCode = 0;
        Vector3 Hit;
    };
    Data Info;
};

} // namespace orvanta
