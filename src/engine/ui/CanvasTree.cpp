/*
 * Flattens the transforms under a canvas into a depth-first list of nodes, works out where they
 * lie and which graphics are in view, merges these into batches and hands the batches to the
 * drawing with their stencil levels. Reported changes just set stale flags; Prepare later does the
 * outstanding work in the order structure, places, looks, where reading marks places stale and
 * placing marks looks stale. Collect uses the batches left by a Prepare with a camera, while Hit
 * walks the nodes backwards and needs neither camera nor batches. An inner canvas is one leaf here
 * and has its own tree, to which all three pass on. Groups, clips, shapes and pieces refer to
 * nodes by index, so these links hold until the nodes are next read.
 */
#include "engine/ui/CanvasTree.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawSystem.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InterfaceLooks.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {
namespace {

// Bounds the four transformed corners, so a rotated rectangle yields the upright box around it,
// which is larger than the rectangle itself.
CanvasBox BoxOf(const Rect& rect, const Matrix4& placement) {
    CanvasBox box = CanvasBox::Nothing();
    for (const float x : {rect.x, rect.x + rect.width})
        for (const float y : {rect.y, rect.y + rect.height}) box.Add(TransformPoint(placement, {x, y, 0}));
    return box;
}

// Where a ray meets the plane of a rectangle, in the rectangle's own units; also with a depth scale of 0.
bool Meets(const Matrix4& placement, const Rect& rect, const Ray& ray, Vector3& point) {
    // The matrix is stored by columns: 0 to 2 is the image of the x axis, 4 to 6 that of the y
    // axis, 12 to 14 the origin. The z column is left out, which is why a depth scale of 0 does no
    // harm here.
    const float* m = placement.m;
    const Vector3 right{m[0], m[1], m[2]}, up{m[4], m[5], m[6]}, origin{m[12], m[13], m[14]};
    const Vector3 normal = Cross(right, up);
    const float slope = Dot(normal, ray.direction);
    // The ray runs parallel to the plane, and the division below would have no result.
    if (slope == 0) return false;
    const float distance = Dot(normal, origin - ray.origin) / slope;
    // The point stays in the space of the ray, not in that of the rectangle, and is written even
    // when the answer turns out to be false.
    point = ray.origin + ray.direction * distance;
    const Vector3 way = point - origin;
    const float rightRight = Dot(right, right), upUp = Dot(up, up), rightUp = Dot(right, up);
    // The two axes may be scaled or skewed, so x and y come from solving way = x * right + y * up
    // by dot products. With right (2,0,0), up (0,1,0) and way (3,1,0), scale is 4, x is 6 / 4 =
    // 1.5 and y is 4 / 4 = 1. A scale of 0 means an axis has collapsed; written as !(scale > 0),
    // the test turns away NaN as well.
    const float scale = rightRight * upUp - rightUp * rightUp;
    if (!(scale > 0) || !std::isfinite(distance)) return false;
    const float x = (Dot(way, right) * upUp - Dot(way, up) * rightUp) / scale;
    const float y = (Dot(way, up) * rightRight - Dot(way, right) * rightUp) / scale;
    return x >= rect.x && y >= rect.y && x <= rect.x + rect.width && y <= rect.y + rect.height;
}

CanvasTree* TreeAbove(const Transform* transform) {
    const Canvas* canvas = RectTransform::CanvasAbove(transform);
    return canvas ? &canvas->Tree() : nullptr;
}

uint8_t Times(uint8_t a, uint8_t b) {
    // Adding 127 rounds to the nearest value, and 255 acts as one: 255 times b gives b, 128 times
    // 128 gives 16511 / 255 = 64.
    return uint8_t((int32_t(a) * b + 127) / 255);
}

// A change of visibility waiting to be told. The handle is locked at the time of telling, since
// the graphic may be gone by then.
struct Appearance {
    Handle<Graphic> Of;
    bool Seen;
};
std::vector<Appearance>& Appearances() {
    static std::vector<Appearance> changes;
    return changes;
}

void TellAppearances() { // after the picture is drawn: hearers create and destroy what they like
    std::vector<Appearance> changes;
    // Taking the list away first lets hearers cause new changes: those go into the fresh list and
    // do not disturb this loop.
    std::swap(changes, Appearances());
    for (const Appearance& change : changes) {
        const Ref<Graphic> graphic = change.Of.Lock();
        if (!graphic || graphic->IsEnding()) continue;
        for (Component* component : graphic->GetSceneObject().GetComponents<Component>()) {
            // The reference keeps the component alive during its own call. The check is made per
            // component, because a hearer called before may have destroyed this one.
            const Ref<Component> hearer(component);
            if (hearer->IsDestroyed()) continue;
            try {
                hearer->OnSeenByCamera(change.Seen);
            } catch (...) {
                // An exception from one hearer is logged and the remaining ones are still told.
                Log::Write(std::current_exception(), hearer.get());
            }
        }
    }
}

} // namespace

bool CanvasBox::Meets(const CanvasBox& other) const {
    // Edges count as part of a box, so boxes that merely touch do meet.
    return Left <= other.Right && other.Left <= Right && Bottom <= other.Top && other.Bottom <= Top;
}

CanvasBox CanvasBox::Cut(const CanvasBox& other) const {
    return {std::max(Left, other.Left), std::max(Bottom, other.Bottom), std::min(Right, other.Right),
            std::min(Top, other.Top)};
}

void CanvasBox::Add(const CanvasBox& other) {
    *this = {std::min(Left, other.Left), std::min(Bottom, other.Bottom), std::max(Right, other.Right),
             std::max(Top, other.Top)};
}

void CanvasBox::Add(Vector3 point) {
    Add(CanvasBox{point.x, point.y, point.x, point.y});
}

CanvasTree::CanvasTree(Canvas& canvas) : _canvas(canvas) {}

CanvasTree::~CanvasTree() {
    // The trees own their meshes. Fill swaps them between the two lists rather than copying, so a
    // mesh stands in one place and is destroyed once.
    for (const std::vector<Batch>* batches : {&_batches, &_former})
        for (const Batch& batch : *batches) DestroyObject(batch.Geometry);
}

void CanvasTree::StructureChanged(const Transform* transform) {
    if (CanvasTree* tree = TreeAbove(transform)) tree->_structureStale = true;
    // A canvas is an element of the one around it.
    if (const RectTransform* rectangle = RectTransform::Of(transform); rectangle && rectangle->GetParts().Sheet)
        if (CanvasTree* outer = TreeAbove(transform->Parent())) outer->_structureStale = true;
}

void CanvasTree::PlaceChanged(const RectTransform& rectangle) {
    // Nodes are placed relative to their canvas, so when the canvas itself moves it is the tree
    // around it that has to place anew. PlaceNodes there then marks the inner tree as stale too.
    if (CanvasTree* tree = TreeAbove(rectangle.GetParts().Sheet ? rectangle.Parent() : &rectangle))
        tree->_placesStale = true;
}

void CanvasTree::LookChanged(const Graphic& graphic) {
    // Places stay valid; visibility and batches are worked out again at the next Prepare with a
    // camera.
    if (CanvasTree* tree = TreeAbove(&graphic.GetTransform())) tree->_looksStale = true;
}

void CanvasTree::ReadNodes() {
    // Static to keep its memory between calls. It is left empty at the end, so the swap gives
    // _nodes an empty list to start from.
    static std::vector<Node> former;
    std::swap(former, _nodes);
    // Gives up the claim on the former graphics. AddNodes claims again those it still finds, so
    // whichever has no tree afterwards is no longer shown here; one that another tree has claimed
    // meanwhile is left alone.
    for (const Node& node : former)
        if (node.Drawn && node.Drawn->_tree == this) node.Drawn->_tree = nullptr;
    _hasPlain = false;
    AddNodes(_canvas.GetTransform(), -1);
    for (const Node& node : former)
        if (node.Drawn && !node.Drawn->_tree) SetSeen(*node.Drawn, false); // it was switched off or went elsewhere
    former.clear();
    _structureStale = false;
    _placesStale = _looksStale = true;
}

// Appends the transform and then its active descendants, so a parent stands before its children
// and a subtree is the unbroken range from its index up to End. With a root holding A and C, and B
// inside A, the indices are 0, A 1, B 2, C 3, and End is 4, 3, 3, 4. PlaceNodes, Build and Hit
// rely on this order.
void CanvasTree::AddNodes(Transform& transform, int32_t parent) {
    const auto index = int32_t(_nodes.size());
    Node& added = _nodes.emplace_back();
    added.Place = &transform;
    added.Parent = parent;
    added.Rectangle = RectTransform::Of(&transform);
    if (parent >= 0) {
        const Node& above = _nodes[parent];
        // Links lead to the nearest group, clip and shape above, or on to what the parent itself
        // links to. Following Clip from node to node thus visits all enclosing clips.
        added.Group = above.HasGroup ? parent : above.Group;
        added.Clip = above.HasClip ? parent : above.Clip;
        added.Shape = above.HasShape ? parent : above.Shape;
    }
    if (added.Rectangle) {
        const RectTransform::Parts& parts = added.Rectangle->GetParts();
        added.HasGroup = parts.Group != nullptr;
        added.HasClip = parts.Clip != nullptr;
        // A shape needs a graphic to supply its outline; without one the node masks nothing.
        added.HasShape = parts.Shape && parts.Drawn;
        added.Drawn = parts.Drawn;
        // A group applies to its own node as well, unlike Clip and Shape, which here point
        // strictly above the node.
        if (added.HasGroup) added.Group = index;
        // What lies below is the inner canvas's own.
        if (parts.IsSheetOff || (parent >= 0 && parts.Sheet)) {
            added.Nested = parts.Sheet;
            // The inner tree reads this transform as its own first node and claims the graphic
            // there. Claiming it here too would draw it twice.
            added.Drawn = nullptr;
            added.HasShape = false;
            added.End = index + 1;
            return;
        }
    } else {
        _hasPlain = true;
    }
    if (added.Drawn) added.Drawn->_tree = this;
    for (int32_t i = 0; i < transform.ChildCount(); ++i)
        if (Transform& child = transform.Child(i); child.GetSceneObject().ActiveSelf()) AddNodes(child, index);
    // Found by index because the recursion grows _nodes and may move its contents, after which the
    // reference taken above is no longer valid.
    _nodes[index].End = int32_t(_nodes.size());
}

void CanvasTree::PlaceNodes() {
    // The count is shared, so that no former piece is taken for a new one.
    static uint32_t moves = 0;
    // Moves holds the number of the pass in which a node's matrix last changed, and pieces carry
    // it to detect stale meshes. If pass 7 moves a node, its descendants get 7 too, while an
    // unmoved sibling keeps its older number and its batch may keep its mesh.
    ++moves;
    for (size_t i = 0; i < _nodes.size(); ++i) {
        Node& node = _nodes[i];
        // The first node is the canvas itself: its own transform is left out, because all matrices
        // here lead to canvas space.
        if (i > 0) {
            const Vector3 position = node.Place->LocalPosition(), scale = node.Place->LocalScale();
            const Quaternion rotation = node.Place->LocalRotation();
            const Node& above = _nodes[node.Parent];
            // A new node has 0 and must be placed. A parent that moved in this pass passes the
            // change down, which works because parents come first.
            if (node.Moves == 0 || above.Moves == moves || !SameBits(position, node.Position) ||
                !SameBits(scale, node.Scale) || !SameBits(rotation, node.Rotation)) {
                node.Position = position;
                node.Scale = scale;
                node.Rotation = rotation;
                node.ToCanvas = above.ToCanvas * Placement(position, rotation, scale);
                node.Moves = moves;
            }
        } else if (node.Moves == 0) {
            node.Moves = moves;
        }
        if (node.Rectangle) node.Box = BoxOf(node.Rectangle->LocalRect(), node.ToCanvas);
        // The clip above has been handled earlier in this loop, so its box already includes the
        // clips further out.
        if (node.HasClip) node.ClipBox = node.Clip >= 0 ? node.Box.Cut(_nodes[node.Clip].ClipBox) : node.Box;
        // A clip from out here may have moved.
        if (node.Nested) node.Nested->Tree()._placesStale = true;
    }
    _placesStale = false;
    _looksStale = true;
    ++_revision;
}

// What the canvases around this one leave of it.
CanvasBox CanvasTree::OuterClip() const {
    CanvasBox box;
    const Transform& own = _canvas.GetTransform();
    // Goes through all ancestors, beyond the next canvas too, and brings their clips into this
    // canvas's space by way of the world.
    for (const Transform* above = own.Parent(); above; above = above->Parent()) {
        const RectTransform* rectangle = RectTransform::Of(above);
        if (!rectangle || !rectangle->GetParts().Clip) continue;
        std::array<Vector3, 4> corners;
        rectangle->GetWorldCorners(corners);
        CanvasBox clip = CanvasBox::Nothing();
        for (const Vector3& corner : corners) clip.Add(own.ToLocalPoint(corner));
        box = box.Cut(clip);
    }
    // Reads the first node, so the nodes must have been read before.
    if (&_canvas.Root() == &_canvas && _canvas.Space() == CanvasSpace::Camera) box = box.Cut(_nodes.front().Box);
    return box;
}

CanvasBox CanvasTree::ClipOf(int32_t node) const {
    // For -1, no clip inside this canvas, the outer clip alone remains.
    return node >= 0 ? _nodes[node].ClipBox.Cut(_outerClip) : _outerClip;
}

void CanvasTree::SetSeen(Graphic& graphic, bool seen) {
    // Unchanged visibility stops here, so hearers learn of changes and not of every look.
    if (graphic._isSeen == seen) return;
    graphic._isSeen = seen;
    static int32_t told = -1; // the frame whose end tells them
    // Posts once for the first change of a frame, and again if the list has been emptied since.
    // Testing for emptiness must come before the push below.
    if (std::exchange(told, Time::FrameNumber()) != Time::FrameNumber() || Appearances().empty())
        Frame::Post(&TellAppearances);
    Appearances().push_back({&graphic, seen});
}

void CanvasTree::CeaseToShow() {
    // The graphics have to be told while the nodes still name them. The structure is marked stale
    // so that the next Prepare reads everything anew.
    for (const Node& node : _nodes)
        if (node.Drawn) SetSeen(*node.Drawn, false);
    _structureStale = true;
    _nodes.clear();
}

// On a canvas in the world other elements come into view when its camera moves.
void CanvasTree::NoteView(const Camera& camera) {
    // Having no _view also tells FindVisible to skip the frustum test.
    if (_canvas.Root().Space() == CanvasSpace::Camera) return _view.reset();
    // Combines camera and canvas placement, so a movement of either changes the matrix. Exact
    // equality suffices, as an unchanged scene yields the same numbers.
    const Matrix4 view = camera.ProjectionMatrix() * camera.ViewMatrix() * _canvas.GetTransform().WorldMatrix();
    if (_view && std::equal(std::begin(view.m), std::end(view.m), _view->m)) return;
    _view = view;
    _looksStale = true;
}

void CanvasTree::FindVisible(const Camera& camera) {
    _outerClip = OuterClip();
    const std::array<Plane, 6> frustum = camera.FrustumPlanes();
    // An element may stand far before or behind its canvas, and be turned away from it.
    const auto isInView = [&](const Node& node, const CanvasBox& area) {
        // The canvas fills the view, and its rectangle clips.
        if (!_view) return true;
        const Matrix4 placement = _canvas.GetTransform().WorldMatrix() * node.ToCanvas;
        const Vector3 low = TransformPoint(placement, {area.Left, area.Bottom, 0});
        // Half the diagonal serves as radius of a cube around the middle, which leaves room for
        // any rotation: an area of 6 by 8 at scale 1 has the diagonal 10 and thus the radius 5. It
        // may let through an element just outside the view, which costs some drawing but loses
        // nothing.
        const Vector3 half = (TransformPoint(placement, {area.Right, area.Top, 0}) - low) * 0.5f;
        const float radius = Length(half);
        return Intersects(frustum, {low + half, {radius, radius, radius}});
    };
    for (Node& node : _nodes) {
        if (!node.Drawn) continue;
        // The same extent is kept twice: box in canvas units for the clips, area in the element's
        // own units for the view test, which applies the full placement itself.
        CanvasBox box = node.Box, area = BoxOf(node.Rectangle->LocalRect(), {});
        // Letters may run over their rectangle.
        if (!node.Drawn->NeedsMesh()) {
            for (const GraphicLayer& layer : node.Drawn->_layers) {
                box.Add(BoxOf(layer.Area, node.ToCanvas));
                area.Add(BoxOf(layer.Area, {}));
            }
        }
        // How far the new ones reach is known after the next mesh: what was seen gets it, and is judged then.
        const bool isUnmeasured = node.Drawn->NeedsMesh() && node.Drawn->_isSeen;
        // An unseen element whose mesh is out of date is judged by its rectangle alone. Elements
        // that are not maskable ignore the clips of this canvas but still obey those around it.
        node.IsVisible = isUnmeasured ||
                         (box.Meets(node.Drawn->IsMaskable() ? ClipOf(node.Clip) : _outerClip) && isInView(node, area));
        SetSeen(*node.Drawn, node.IsVisible);
    }
}

void CanvasTree::Prepare(const Camera* camera) {
    // Plain transforms do not tell.
    if (_hasPlain) _placesStale = true;
    // The order matters: reading marks the places as stale, placing marks the looks, and inner
    // trees come after placing because that may have marked them.
    if (_structureStale) ReadNodes();
    if (_placesStale) PlaceNodes();
    // Starts at 1, since the first node is this canvas and not one inside it.
    for (size_t i = 1; i < _nodes.size(); ++i)
        if (_nodes[i].Nested) _nodes[i].Nested->Tree().Prepare(camera);
    // Hit comes without a camera and needs just nodes and places. The looks stay stale for the
    // next drawing.
    if (!camera) return;
    NoteView(*camera);
    if (!_looksStale) return;
    FindVisible(*camera);
    if (DrawSystem::IsDeviceOn() || Canvas::MeshesWithoutDevice)
        Build();
    else
        _batchCount = 0;
    _looksStale = false;
}

void CanvasTree::Build() {
    // The batches of the last build become the former ones, from which Fill takes over meshes.
    std::swap(_batches, _former);
    _batchCount = 0;
    std::vector<int32_t> open; // shapes whose elements are being added
    for (int32_t i = 0; i < int32_t(_nodes.size()); ++i) {
        // The subtree of a shape ends at End, so its closing batch goes in before the first node
        // beyond it. Inner shapes lie on top of the stack and are closed first.
        while (!open.empty() && i >= _nodes[open.back()].End) {
            AddShape(_nodes[open.back()], open.back(), BatchKind::EndShape);
            open.pop_back();
        }
        const Node& node = _nodes[i];
        if (node.Nested) {
            Batch& batch = Append();
            batch.Kind = BatchKind::Nested;
            batch.Nested = node.Nested.get();
            batch.As.Shape = node.Shape;
        }
        // The shape is added even when its graphic is out of view, as elements inside it are
        // judged separately and depend on its stencil level.
        if (node.HasShape) {
            AddShape(node, i, BatchKind::BeginShape);
            open.push_back(i);
        }
        if (node.Drawn && node.IsVisible && (!node.HasShape || node.Rectangle->GetParts().Shape->ShowGraphic()))
            AddDrawn(node, i);
    }
    for (; !open.empty(); open.pop_back()) AddShape(_nodes[open.back()], open.back(), BatchKind::EndShape);
    // Filling waits until all nodes are added, because BatchFor may still put pieces into earlier
    // batches.
    for (size_t i = 0; i < _batchCount; ++i)
        if (_batches[i].Kind != BatchKind::Nested) Fill(_batches[i]);
    // Spare batches keep their meshes for reuse but lose their pieces. Their meshes may have been
    // swapped since, and a leftover list could make Fill take the wrong mesh for a match.
    for (size_t i = _batchCount; i < _batches.size(); ++i) _batches[i].Pieces.clear();
}

// Reuses an earlier batch where there is one, so Geometry and Values survive here and As is left
// for the caller to set. The reference holds until the next call, which may enlarge the list.
CanvasTree::Batch& CanvasTree::Append() {
    if (_batches.size() <= _batchCount) _batches.emplace_back();
    Batch& batch = _batches[_batchCount++];
    batch.Kind = BatchKind::Draw;
    batch.Pieces.clear();
    batch.Box = CanvasBox::Nothing();
    batch.Nested = nullptr;
    return batch;
}

void CanvasTree::AddShape(const Node& node, int32_t index, BatchKind kind) {
    const std::span<const GraphicLayer> layers = node.Drawn->BuiltLayers();
    Batch& batch = Append();
    batch.Kind = kind;
    // Shape is the index of the shape itself, whereas a drawn batch names the shape around it.
    // Collect depends on this difference.
    batch.As = {InterfaceLooks::Shape(), layers.empty() ? Handle<Texture>() : layers.front().Picture, -1, node.Clip,
                index};
    if (!layers.empty())
        batch.Pieces.push_back({node.Drawn.get(), index, 0, node.Drawn->MeshVersion(), node.Moves, {}});
}

void CanvasTree::AddDrawn(const Node& node, int32_t index) {
    const std::span<const GraphicLayer> layers = node.Drawn->BuiltLayers();
    const Color32 tint = ToColor32(node.Drawn->DrawnTint());
    const bool isCut = node.Drawn->IsMaskable();
    for (int32_t i = 0; i < int32_t(layers.size()); ++i) {
        const GraphicLayer& layer = layers[i];
        // A layer without triangles would only stand in the way of merging.
        if (layer.Mesh.Indices().empty()) continue;
        const Style style{layer.Look, layer.Picture, node.Group, isCut ? node.Clip : -1, isCut ? node.Shape : -1};
        Batch& batch = BatchFor(style, BoxOf(layer.Area, node.ToCanvas));
        // Mesh version, moves and tint belong to the piece, so a change in one of them makes Fill
        // build the mesh again.
        batch.Pieces.push_back({node.Drawn.get(), index, i, node.Drawn->MeshVersion(), node.Moves, tint});
    }
}

// The batch of that look which is drawn last, or an earlier one when nothing drawn since lies in the way.
CanvasTree::Batch& CanvasTree::BatchFor(const Style& style, const CanvasBox& box) {
    // Limits the search, so that many differing looks do not make each new layer walk through all
    // batches.
    constexpr size_t farthest = 12;
    for (size_t back = 1; back <= std::min(_batchCount, farthest); ++back) {
        Batch& batch = _batches[_batchCount - back];
        // Shapes and inner canvases are barriers: crossing one would draw the piece at a different
        // stencil level or on the wrong side of the inner canvas.
        if (batch.Kind != BatchKind::Draw) break;
        if (batch.As == style) {
            batch.Box.Add(box);
            return batch;
        }
        // Joining a batch before this one would put the new piece beneath something it should
        // cover. With look A at 0 to 10 and look B at 20 to 30, a new A at 40 to 50 joins the
        // first batch, but one at 25 to 35 meets B and starts a third.
        if (batch.Box.Meets(box)) break;
    }
    Batch& batch = Append();
    batch.As = style;
    batch.Box = box;
    return batch;
}

// One mesh from the batch's pieces, unless a former batch holds exactly them.
void CanvasTree::Fill(Batch& batch) {
    const size_t index = &batch - _batches.data();
    if (index < _former.size() && _former[index].Geometry) {
        // Swapped even when the pieces differ, so that the mesh at this position is refilled
        // instead of a new one being made.
        std::swap(batch.Geometry, _former[index].Geometry);
        std::swap(batch.Values, _former[index].Values);
        if (_former[index].Pieces == batch.Pieces) return;
    }
    if (!batch.Geometry) {
        batch.Geometry = Mesh::Make("Canvas");
        batch.Geometry->MarkDynamic();
    }
    // Static to keep their memory between calls, which means that meshes must be filled on one
    // thread.
    static std::vector<Vector3> positions, normals;
    static std::vector<Vector4> tangents, uv[4];
    static std::vector<Color32> colors;
    static std::vector<int32_t> triangles;
    positions.clear(), normals.clear(), tangents.clear(), colors.clear(), triangles.clear();
    for (std::vector<Vector4>& set : uv) set.clear();
    bool usesMore = false;
    // Applies to the default look alone; another material may show something even where the vertex
    // alpha is 0.
    const bool canBeClear = batch.As.Look == InterfaceLooks::Default();
    for (const Piece& piece : batch.Pieces) {
        const Matrix4& place = _nodes[piece.Node].ToCanvas;
        const MeshBuilder& mesh = piece.Drawn->_layers[piece.Layer].Mesh;
        const auto first = int32_t(positions.size());
        for (const UiVertex& vertex : mesh.Vertices()) {
            positions.push_back(TransformPoint(place, vertex.Position));
            normals.push_back(vertex.Normal);
            tangents.push_back(vertex.Tangent);
            colors.push_back({Times(vertex.Tint.r, piece.Tint.r), Times(vertex.Tint.g, piece.Tint.g),
                              Times(vertex.Tint.b, piece.Tint.b), Times(vertex.Tint.a, piece.Tint.a)});
            uv[0].push_back(vertex.Uv0);
            uv[1].push_back(vertex.Uv1);
            uv[2].push_back(vertex.Uv2);
            uv[3].push_back(vertex.Uv3);
        }
        usesMore = usesMore || piece.Drawn->_usesMoreThanPictures;
        // Clear pictures only catch touches, often over the whole screen.
        const bool isSeen = !canBeClear || std::any_of(colors.begin() + first, colors.end(),
                                                       [](const Color32& color) { return color.a > 0; });
        if (!isSeen) continue;
        // Corners count from the start of their own mesh and are moved on by the vertices before
        // it: after a piece of 4 vertices, corner 2 becomes 6.
        for (const int32_t corner : mesh.Indices()) triangles.push_back(first + corner);
    }
    Mesh& into = *batch.Geometry.Get();
    into.Clear();
    into.SetPositions(positions);
    into.SetColors(std::span<const Color32>(colors));
    into.SetUv(0, std::span<const Vector4>(uv[0]));
    // One graphic that needs the further channels brings them in for the whole batch; otherwise
    // they are left out to keep the mesh small.
    if (usesMore) {
        into.SetNormals(normals);
        into.SetTangents(tangents);
        for (int32_t set = 1; set < 4; ++set) into.SetUv(set, std::span<const Vector4>(uv[set]));
    }
    into.SetTriangles(triangles);
}

// Runs at every Collect, so group alpha and mask softness take effect without building meshes
// again.
void CanvasTree::SetValues(Batch& batch) {
    if (!batch.Values) batch.Values = New<PropertyBlock>();
    PropertyBlock& values = *batch.Values;
    values.SetTexture(InterfaceLooks::MainTexture, batch.As.Picture);
    const CanvasBox clip = ClipOf(batch.As.Clip);
    values.SetVector(InterfaceLooks::ClipBox, {clip.Left, clip.Bottom, clip.Right, clip.Top});
    MaskSoftness softness;
    const RectMask* mask = batch.As.Clip >= 0 ? _nodes[batch.As.Clip].Rectangle->GetParts().Clip : nullptr;
    if (mask) softness = mask->Softness();
    values.SetVector(InterfaceLooks::ClipSoftness, {float(softness.X), float(softness.Y), 0, 0});
    const Transform* at = batch.As.Group >= 0 ? _nodes[batch.As.Group].Place.get() : &_canvas.GetTransform();
    // Shapes keep an alpha of 1, so a faded group still masks what is inside it.
    values.SetFloat(InterfaceLooks::GroupAlpha, batch.Kind == BatchKind::Draw ? CanvasGroup::At(at).Alpha : 1);
}

// Goes through the batches in drawing order. They hold node indices, so after the nodes are read
// again a Prepare with a camera must come before this.
void CanvasTree::Collect(DrawList& into, const DrawTarget& target) {
    _stencils.resize(_nodes.size());
    // Without a shape in this canvas the level handed in applies, which lets an inner canvas
    // continue the masking of the outer one.
    const auto levelOf = [&](int32_t shape) { return shape >= 0 ? _stencils[shape] : target.Stencil; };
    for (size_t i = 0; i < _batchCount; ++i) {
        Batch& batch = _batches[i];
        if (batch.Kind == BatchKind::Nested) {
            DrawTarget inner = target;
            inner.Placement = batch.Nested->GetTransform().WorldMatrix();
            inner.Stencil = levelOf(batch.As.Shape);
            // An order of 0 means that the inner canvas inherits the order of the outer one.
            if (batch.Nested->SortingOrder() != 0) inner.SortingOrder = batch.Nested->SortingOrder();
            batch.Nested->Tree().Collect(into, inner);
            continue;
        }
        // A destroyed picture is never touched again.
        if (batch.Pieces.empty() || batch.As.Picture.IsLost()) continue;
        // The look is destroyed too, and the default one takes its place.
        if (!batch.As.Look) {
            // The graphics are asked to renew their material, and the batch is left out this time.
            for (const Piece& piece : batch.Pieces) piece.Drawn->SetMaterialDirty();
            continue;
        }
        SetValues(batch);
        if (batch.Values->GetFloat(InterfaceLooks::GroupAlpha) <= 0) continue;
        DrawItem item;
        item.Geometry = batch.Geometry;
        item.Placement = target.Placement;
        item.Look = batch.As.Look;
        item.Values = batch.Values.get();
        item.Layer = target.Layer;
        item.SortingOrder = target.SortingOrder;
        item.Distance = target.Distance;
        if (batch.Kind == BatchKind::Draw) {
            item.StencilTest = levelOf(batch.As.Shape);
        } else {
            // The level outside the shape. From 0, the outermost shape tests 0 and writes 1, and a
            // shape within it tests 1 and writes 2; its end tests 2 and writes 1 back. Elements in
            // between test the level of their nearest shape.
            const uint8_t outer = levelOf(_nodes[batch.As.Shape].Shape);
            uint8_t& own = _stencils[batch.As.Shape];
            const bool begins = batch.Kind == BatchKind::BeginShape;
            // The next outermost one begins anew by itself.
            if (!begins && outer == 0) continue;
            if (begins) own = uint8_t(outer + 1);
            item.StencilTest = begins ? outer : own;
            item.StencilWrite = begins ? own : outer;
        }
        into.Add(item);
    }
}

// Searches for elements of one sorting order, search.Order, and notes the highest order below it
// in NextOrder, from which a further search can go on. With canvases of order 5, 3 and 0 and a
// search for 5 that finds nothing, NextOrder is raised to 3.
bool CanvasTree::Hit(CanvasSearch& search, int32_t order, CanvasHit& hit) {
    Prepare(nullptr);
    if (order < search.Order) search.NextOrder = std::max(search.NextOrder, order);
    const Transform& own = _canvas.GetTransform();
    const Ray local{own.ToLocalPoint(search.From.origin), own.ToLocalVector(search.From.direction)};
    // Unlike the boxes used for drawing, this tests the ray against the actual rectangles, so
    // rotated clips are exact. Shapes count with their rectangle, not with the outline of their
    // picture.
    const auto isCut = [&](const Node& node) {
        Vector3 ignored;
        for (int32_t clip = node.Clip; clip >= 0; clip = _nodes[clip].Clip)
            if (!Meets(_nodes[clip].ToCanvas, _nodes[clip].Rectangle->LocalRect(), local, ignored)) return true;
        for (int32_t shape = node.Shape; shape >= 0; shape = _nodes[shape].Shape)
            if (!Meets(_nodes[shape].ToCanvas, _nodes[shape].Rectangle->LocalRect(), local, ignored)) return true;
        return false;
    };
    // Later nodes are drawn over earlier ones, so going backwards finds the topmost element first.
    for (auto node = _nodes.rbegin(); node != _nodes.rend(); ++node) {
        if (node->Nested && !isCut(*node)) {
            const int32_t inner = node->Nested->SortingOrder();
            // Inner canvases are searched whatever the order of this one, as they may have the
            // order sought. The clips out here were tested just before, because the inner tree
            // checks its own nodes alone.
            if (node->Nested->Tree().Hit(search, inner != 0 ? inner : order, hit)) return true;
        }
        if (order != search.Order || !node->Drawn) continue;
        Vector3 point;
        if (!Meets(node->ToCanvas, node->Rectangle->LocalRect(), local, point) || isCut(*node)) continue;
        point = own.ToWorldPoint(point);
        // The search has the last word; if it declines, the elements beneath get their turn.
        if (!search.IsMeant(*node->Drawn, point)) continue;
        hit = {&node->Place->GetSceneObject(), point};
        return true;
    }
    return false;
}

} // namespace orvanta
