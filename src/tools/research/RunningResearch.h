#pragma once

#include "engine/base/Event.h"
#include "features/upgrade/UnitUpgradingInfo.h"

namespace orvanta {

class MapObject;
class ToolBase;

class RunningResearch { // The screens of both laboratories show and end a research with this.
public:
    struct Subject {
        int32_t ClassId, Code; // the code of the level that the player has
    };

    static Subject SubjectOf(int32_t laboratoryId);
    static UnitUpgradingInfo InfoOf(const MapObject& laboratory);
    static float ProgressOf(const MapObject& laboratory);
    // Both ask the player in a child of the tool, and call back when their command has run.
    static void FinishWithItem(ToolBase& tool, MapObject& laboratory, Callback<void()> finished = {});
    static void Cancel(ToolBase& tool, MapObject& laboratory, Callback<void()> cancelled);
};

} // namespace orvanta
