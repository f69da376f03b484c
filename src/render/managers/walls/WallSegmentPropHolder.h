#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class MaterialCustomAnimationPropHolder_Base;

// The pieces of one kind of wall. They stand at the middle of their cell, and segments run along x. A sideless piece
// has no caps at its ends.
class WallSegmentPropHolder_Base : public DataAsset {
public:
    ~WallSegmentPropHolder_Base() override;
    Handle<Mesh> MeshTower, MeshShortSegment, MeshLongSegment;
    BOOST_DESCRIBE_CLASS(WallSegmentPropHolder_Base, (DataAsset), (MeshTower, MeshShortSegment, MeshLongSegment), (),
                         ())
};

class WallSegmentPropHolderSingleMaterial : public WallSegmentPropHolder_Base {
public:
    ~WallSegmentPropHolderSingleMaterial() override;
    Handle<Mesh> MeshShortSegmentSideless, MeshLongSegmentSideless;
    Handle<Material> SingleMaterial;
    Handle<Material> EnemyMaterial; // of an opponent's walls; none: the same
    BOOST_DESCRIBE_CLASS(WallSegmentPropHolderSingleMaterial, (WallSegmentPropHolder_Base),
                         (MeshShortSegmentSideless, MeshLongSegmentSideless, SingleMaterial, EnemyMaterial), (), ())
};

struct DoubleMaterialMesh {
    Handle<Mesh> Mesh0, Mesh1;
};
BOOST_DESCRIBE_STRUCT(DoubleMaterialMesh, (), (Mesh0, Mesh1))

class WallSegmentPropHolderDoubleMaterial : public WallSegmentPropHolder_Base {
public:
    ~WallSegmentPropHolderDoubleMaterial() override;
    DoubleMaterialMesh DoubleMeshTower, DoubleMeshShortSegment, DoubleMeshShortSegment_Sideless, DoubleMeshLongSegment,
        DoubleMeshLongSegment_Sideless;
    Handle<Material> Mat0, Mat1;
    Handle<Material> EnemyMaterial; // of an opponent's walls, in place of the first; none: the same
    Handle<MaterialCustomAnimationPropHolder_Base> MaterialAnimationPropHolder; // of the second material
    BOOST_DESCRIBE_CLASS(WallSegmentPropHolderDoubleMaterial, (WallSegmentPropHolder_Base),
                         (DoubleMeshTower, DoubleMeshShortSegment, DoubleMeshShortSegment_Sideless,
                          DoubleMeshLongSegment, DoubleMeshLongSegment_Sideless, Mat0, Mat1, EnemyMaterial,
                          MaterialAnimationPropHolder),
                         (), ())
};

} // namespace orvanta
