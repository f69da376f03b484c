// What one canvas shows: its elements in drawing order, where each of them lies on the canvas, and the meshes into
// which neighbours of one look are merged. Changes are marked by those that make them, so a still canvas costs its
// draws alone.
#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/ui/Fwd.h"

namespace orvanta {

class Camera;
class DrawList;
class Material;
class Mesh;
class PropertyBlock;
class SceneObject;
class Texture;
class Transform;

struct CanvasBox { // in canvas units; empty when a side lies beyond its opposite
    float Left = -Far, Bottom = -Far, Right = Far, Top = Far;
    static constexpr float Far = 1e9f;
    bool Meets(const CanvasBox& other) const;
    CanvasBox Cut(const CanvasBox& other) const;
    void Add(const CanvasBox& other);
    void Add(Vector3 point);
    static CanvasBox Nothing() { return {Far, Far, -Far, -Far}; }
    bool operator==(const CanvasBox&) const = default;
};

// A search for what lies under a point. Canvases of one sorting order at a time, the foremost first.
struct CanvasSearch {
    Ray From;
    std::function<bool(Graphic&, Vector3)> IsMeant; // asked for each element there, with the point in the world
    int32_t Order = std::numeric_limits<int32_t>::max();
    int32_t NextOrder = std::numeric_limits<int32_t>::min(); // the highest one below that was met
};

struct CanvasHit {
    Handle<SceneObject> Object;
    Vector3 Point;
};

class CanvasTree {
public:
    explicit CanvasTree(Canvas& canvas);
    ~CanvasTree();

    // Marks: who was changed, or the parent of who came or went.
    static void StructureChanged(const Transform* transform);
    static void PlaceChanged(const RectTransform& rectangle);
    static void LookChanged(const Graphic& graphic);

    static uint32_t Revision() { return _revision; } // another number when elements came, went or moved

    void Prepare(const Camera* camera); // none: places alone, no meshes
    struct DrawTarget {
        Matrix4 Placement;
        int32_t Layer, SortingOrder;
        float Distance;
        uint8_t Stencil;
    };
    void Collect(DrawList& into, const DrawTarget& target);
    bool Hit(CanvasSearch& search, int32_t order, CanvasHit& hit);
    void CeaseToShow();
    int32_t DrawCount() const { return int32_t(_batches.size()); }

private:
    struct Node { // keeps what it names until the tree is read anew
        Ref<Transform> Place;
        RectTransform* Rectangle = nullptr; // the same, unless that is a plain one
        int32_t Parent = -1, End = 0;       // nodes; End is one past the last below
        Ref<Graphic> Drawn;
        Ref<Canvas> Nested;
        int32_t Group = -1, Clip = -1, Shape = -1; // the nearest node with one, for what this node draws
        bool HasGroup = false, HasClip = false, HasShape = false, IsVisible = false;
        Vector3 Position, Scale;
        Quaternion Rotation;
        Matrix4 ToCanvas;
        uint32_t Moves = 0; // another number after each move
        CanvasBox Box, ClipBox;
    };
    struct Piece {
        Graphic* Drawn = nullptr;
        int32_t Node = 0, Layer = 0;
        uint32_t Mesh = 0, Moves = 0;
        Color32 Tint;
        bool operator==(const Piece&) const = default;
    };
    enum class BatchKind : uint8_t { Draw, BeginShape, EndShape, Nested };
    struct Style { // what is alike in all pieces of a batch
        Handle<Material> Look;
        Handle<Texture> Picture;
        int32_t Group = -1, Clip = -1, Shape = -1; // Shape: the one that cuts it; of BeginShape the new one
        bool operator==(const Style&) const = default;
    };
    struct Batch {
        BatchKind Kind = BatchKind::Draw;
        Style As;
        CanvasBox Box = CanvasBox::Nothing();
        std::vector<Piece> Pieces;
        Handle<Mesh> Geometry;
        Ref<PropertyBlock> Values;
        Canvas* Nested = nullptr;
    };

    void ReadNodes();
    void AddNodes(Transform& transform, int32_t parent);
    void PlaceNodes();
    void FindVisible(const Camera& camera);
    void NoteView(const Camera& camera);
    void Build();
    void AddShape(const Node& node, int32_t index, BatchKind kind);
    void AddDrawn(const Node& node, int32_t index);
    Batch& BatchFor(const Style& style, const CanvasBox& box);
    Batch& Append();
    void Fill(Batch& batch);
    void SetValues(Batch& batch);
    CanvasBox OuterClip() const;
    CanvasBox ClipOf(int32_t node) const;
    void SetSeen(Graphic& graphic, bool seen);

    inline static uint32_t _revision = 0;
    Canvas& _canvas;
    std::vector<Node> _nodes;
    std::vector<Batch> _batches, _former;
    size_t _batchCount = 0;
    std::vector<uint8_t> _stencils; // of each node with a shape, in the picture being collected
    CanvasBox _outerClip;
    std::optional<Matrix4> _view; // of a canvas in the world: what its camera showed when last asked
    bool _structureStale = true, _placesStale = true, _looksStale = true, _hasPlain = false;
};

} // namespace orvanta
