#pragma once

#include "tools/story/Guide.h"

namespace orvanta {

class ZergDeathTutorial { // It tells once what has become of a zerg that died in battle.
public:
    explicit ZergDeathTutorial(ToolBase& tool) : _tool(tool) {}
    void Start(bool force); // force: tells it to anybody, at any time

private:
    static bool CheckZergDeath();
    void Complete();

    ToolBase& _tool;
    bool _force = false;
    GuideState _state = GuideState::NotStarted;
};

} // namespace orvanta
