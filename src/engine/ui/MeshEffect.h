#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class MeshEffect : public UiBehaviour { // edits the mesh of the graphic beside it
public:
    virtual void ModifyMesh(MeshBuilder& mesh) = 0;
    void EngineSwitched(bool on) override;
};

} // namespace orvanta
