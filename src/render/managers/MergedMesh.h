#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/Fwd.h"

namespace orvanta {

// A scene object at the origin whose one renderer draws a mesh that a manager merges. Both end with this object.
class MergedMesh {
public:
    explicit MergedMesh(const std::string& name, int32_t sortingOrder = 0);
    MergedMesh(const MergedMesh&) = delete;
    ~MergedMesh();

    void Rename(const std::string& name);
    void SetActive(bool active);
    void AnnounceAsPartOfMap() const; // The map's scene then takes it away at its end.

    Handle<SceneObject> Carrier; // All three are none once the scene has ended.
    Handle<MeshRenderer> Drawer;
    Handle<Mesh> Merged;
};

} // namespace orvanta
