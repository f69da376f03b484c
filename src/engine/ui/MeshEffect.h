#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

// Edits the mesh of the graphic beside it.
class MeshEffect : public UiBehaviour {
public:
    virtual void ModifyMesh(MeshBuilder& mesh) = 0;
    void EngineSwitched(bool on) override;
};

} // namespace orvanta
