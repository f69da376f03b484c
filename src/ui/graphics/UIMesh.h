#pragma once

#include "engine/draw/Mesh.h"
#include "ui/graphics/UIGenerator.h"

namespace orvanta {

class UIMesh : public UIGenerator { // a model, pressed flat into the rectangle: its corners are (0, 0) and (1, 1)
public:
    ~UIMesh() override;
    Handle<Mesh> mesh;

protected:
    void BuildMesh(MeshBuilder& into) override;
    BOOST_DESCRIBE_CLASS(UIMesh, (UIGenerator), (mesh), (), ())
};

class UIMesh3D : public UIGenerator { // the same with its depth and its light
public:
    ~UIMesh3D() override;
    Handle<Mesh> mesh;

protected:
    void BuildMesh(MeshBuilder& into) override;
    BOOST_DESCRIBE_CLASS(UIMesh3D, (UIGenerator), (mesh), (), ())
};

} // namespace orvanta
