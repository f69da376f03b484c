#pragma once

#include "engine/draw/Mesh.h"
#include "ui/graphics/UIGenerator.h"

namespace orvanta {

// Shows a model pressed flat into the rectangle, whose corners are (0, 0) and (1, 1).
class UIMesh : public UIGenerator {
public:
    ~UIMesh() override;
    Handle<Mesh> mesh;

protected:
    void BuildMesh(MeshBuilder& into) override;
    BOOST_DESCRIBE_CLASS(UIMesh, (UIGenerator), (mesh), (), ())
};

// Shows a model in the same way, but with its depth and its light.
class UIMesh3D : public UIGenerator {
public:
    ~UIMesh3D() override;
    Handle<Mesh> mesh;

protected:
    void BuildMesh(MeshBuilder& into) override;
    BOOST_DESCRIBE_CLASS(UIMesh3D, (UIGenerator), (mesh), (), ())
};

} // namespace orvanta
