/*
 * Fits canvases to their cameras and hands their trees to the draw system. Switching a canvas on
 * enters it in a shared list, which FillViews, Roots and Collect walk, and switching it off takes
 * it out. Prepare sizes the canvas, finishes layouts and prepares the tree; Collect then adds the
 * tree's draws with a placement and sorting keys. Only a root canvas is drawn for a camera, and
 * inner ones take their scale from it.
 */
#include "engine/ui/Canvas.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Screen.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/text/GlyphSheet.h"
#include "engine/ui/text/Text.h"

namespace orvanta {

static const Registered<Canvas> registered;

namespace {

constexpr float DistanceFromCamera = 100;

std::vector<Canvas*>& SwitchedOn() { // in the order in which that happened
    static std::vector<Canvas*> canvases;
    return canvases;
}

// Counts the transform itself, so one without a parent has depth 1 and null has 0.
int32_t DepthOf(const Transform* transform) {
    int32_t depth = 0;
    for (; transform; transform = transform->Parent()) ++depth;
    return depth;
}

// Whether `a` stands before `b` in the scene.
bool IsEarlier(const Transform& a, const Transform& b) {
    const Transform *first = &a, *second = &b;
    // The deeper one climbs to the level of the other: with depths 4 and 2, `first` goes up twice
    // and `second` stays.
    const int32_t deeper = DepthOf(first) - DepthOf(second);
    for (int32_t i = 0; i < deeper; ++i) first = first->Parent();
    for (int32_t i = 0; i < -deeper; ++i) second = second->Parent();
    // One is the other's ancestor, and the ancestor counts as earlier. For the same transform the
    // answer is false, as the strict order of std::sort needs.
    if (first == second) return deeper < 0;
    // Both climb until they are siblings. Two scene roots share the null parent, so the loop ends
    // there too.
    for (; first->Parent() != second->Parent(); second = second->Parent()) first = first->Parent();
    return first->SiblingIndex() < second->SiblingIndex();
}

// At least one pixel each way, because FillView divides by the height.
Vector2 ScreenSize(const Camera& camera) {
    const Rect share = camera.Viewport();
    return {std::max(1.0f, float(Screen::Width()) * share.width),
            std::max(1.0f, float(Screen::Height()) * share.height)};
}

} // namespace

Canvas::Canvas() : _tree(std::make_unique<CanvasTree>(*this)) {}

Canvas::~Canvas() {
    // The list holds bare pointers, so none may stay behind.
    std::erase(SwitchedOn(), this);
}

void Canvas::SetSpace(CanvasSpace value) {
    if (_space == value) return;
    _space = value;
    if (IsSwitchedOn()) FillView();
}

void Canvas::SetWorldCamera(const Handle<Camera>& camera) {
    if (_camera == camera) return;
    _camera = camera;
    if (IsSwitchedOn()) FillView();
}

void Canvas::SetSortingOrder(int32_t value) {
    // Nothing to refresh: IsBehind and Collect read the order anew each time.
    _sortingOrder = value;
}

void Canvas::SetReferencePixelsPerUnit(float value) {
    // Written as a negation so that NaN is refused too.
    if (_referencePixelsPerUnit == value || !(value > 0)) return;
    _referencePixelsPerUnit = value;
    // Inactive graphics are marked as well, or they could come back with meshes made for the old
    // value.
    for (Graphic* graphic : GetSceneObject().GetComponentsBelow<Graphic>(Search::WithInactive))
        graphic->SetVerticesDirty();
}

float Canvas::ScaleFactor() const {
    const Canvas& root = const_cast<Canvas*>(this)->Root();
    const auto* scaler = root.GetComponent<CanvasScaler>();
    if (!scaler || !scaler->Enabled()) return 1;
    if (root._space == CanvasSpace::World) return scaler->DynamicPixelsPerUnit();
    return scaler->ScaleFor(root._camera ? ScreenSize(*root._camera.Get())
                                         : Vector2{float(Screen::Width()), float(Screen::Height())});
}

Canvas& Canvas::Root() {
    Canvas* root = this;
    // Each search starts at the parent of the last canvas found, so it climbs until none is left
    // above.
    for (Canvas* above = root; above; above = RectTransform::CanvasAbove(root->GetTransform().Parent())) root = above;
    return *root;
}

void Canvas::FillView() {
    // Only a root canvas in camera space with a camera has its size driven; the others let go of
    // their rectangle.
    if (&Root() != this) return Rectangle().Release();
    if (_space == CanvasSpace::World || !_camera) return Rectangle().Release();
    const Camera& camera = *_camera.Get();
    const Vector2 size = ScreenSize(camera) / ScaleFactor();
    // Height of the view in world units. An orthographic size of 320 gives 640; a field of 60
    // degrees gives tan(30°) * 100 * 2, about 115.5.
    const float seenHeight = camera.IsOrthographic()
                                 ? camera.OrthographicSize() * 2
                                 : std::tan(camera.FieldOfView() / 2 * Maths::ToRadians) * DistanceFromCamera * 2;
    RectTransform& rectangle = Rectangle();
    rectangle.SetPivot({0.5f, 0.5f});
    rectangle.Drive(size);
    const Transform& eye = camera.GetTransform();
    const Vector3 place = eye.Position() + eye.Forward() * DistanceFromCamera;
    // Writing only real differences keeps a canvas that stands still from touching its transform
    // in every frame.
    if (!SameBits(rectangle.Position(), place)) rectangle.SetPosition(place);
    if (!SameBits(rectangle.Rotation(), eye.Rotation())) rectangle.SetRotation(eye.Rotation());
    // The local scale is divided by the parent's, so that the parent's cancels out: 640 world
    // units over 1280 canvas units make 0.5, and below a parent of scale 2 it is 0.25. A parent
    // scale of zero counts as 1 to avoid dividing by it.
    const Vector3 outer = rectangle.Parent() ? rectangle.Parent()->WorldScale() : Vector3{1, 1, 1};
    const float unit = seenHeight / size.y;
    const Vector3 scale{unit / (outer.x ? outer.x : 1), unit / (outer.y ? outer.y : 1), unit / (outer.z ? outer.z : 1)};
    if (!SameBits(rectangle.LocalScale(), scale)) rectangle.SetLocalScale(scale);
}

void Canvas::FillViews() {
    for (size_t i = 0; i < SwitchedOn().size(); ++i)
        SwitchedOn()[i]->FillView(); // reports of new sizes may change the list
}

void Canvas::LayOutAll() {
    // Views first, since layouts below start from the sizes of their canvases.
    FillViews();
    Layout::FinishAll();
}

Camera* Canvas::Viewer() const {
    Camera* camera = _camera.Get();
    return camera && camera->IsActiveAndEnabled() ? camera : nullptr;
}

bool Canvas::IsDrawnBy(const Camera& camera) const {
    const bool isForAll = _space == CanvasSpace::World && !_camera; // It stands in the scene as a model does.
    return (isForAll || _camera.Get() == &camera) && IsSwitchedOn() &&
           (camera.CullingMask() >> GetSceneObject().Layer() & 1) && &const_cast<Canvas*>(this)->Root() == this;
}

float Canvas::DistanceFrom(const Camera& camera) const {
    if (_space == CanvasSpace::Camera) return DistanceFromCamera;
    const Transform& eye = camera.GetTransform();
    // Depth along the view, not the straight distance: with the eye at the origin looking along z,
    // a canvas at (30, 0, 40) gives 40, not 50.
    return Dot(GetTransform().Position() - eye.Position(), eye.Forward());
}

bool Canvas::IsBehind(const Canvas& other, const Camera& camera) const {
    // A lower sorting order lies behind at any distance; then the farther one does, and at equal
    // distances the one that is earlier in the scene.
    if (_sortingOrder != other._sortingOrder) return _sortingOrder < other._sortingOrder;
    const float farther = DistanceFrom(camera) - other.DistanceFrom(camera);
    return farther != 0 ? farther > 0 : IsEarlier(GetTransform(), other.GetTransform());
}

std::vector<Canvas*> Canvas::Roots(const Camera& camera) {
    std::vector<Canvas*> roots;
    for (Canvas* canvas : SwitchedOn())
        if (canvas->IsDrawnBy(camera)) roots.push_back(canvas);
    std::sort(roots.begin(), roots.end(), [&](const Canvas* a, const Canvas* b) { return a->IsBehind(*b, camera); });
    return roots;
}

void Canvas::Prepare(Camera& camera) {
    if (!IsDrawnBy(camera)) return;
    // The order matters: the layouts need the canvas size, the tree needs finished layouts, and
    // glyph changes go out last so that they include what preparing the tree added.
    FillView();
    Text::CheckFonts();
    Layout::FinishAll();
    _tree->Prepare(&camera);
    GlyphSheet::SendChanges();
}

void Canvas::Collect(const Camera* camera, DrawList& into) {
    if (!camera || !IsDrawnBy(*camera)) return;
    CanvasTree::DrawTarget target;
    target.Placement = GetTransform().WorldMatrix();
    target.Layer = GetSceneObject().Layer();
    target.SortingOrder = _sortingOrder;
    target.Stencil = 0;
    // In camera space each canvas of this camera that lies behind takes 0.001 off: with two
    // behind, 100 becomes 99.998.
    target.Distance = DistanceFrom(*camera);
    // Equal distances keep the order of adding, which is not that of the scene; a hair's breadth makes it so.
    if (_space == CanvasSpace::Camera)
        for (const Canvas* other : SwitchedOn())
            if (other != this && other->IsDrawnBy(*camera) && other->IsBehind(*this, *camera))
                target.Distance -= 0.001f;
    _tree->Collect(into, target);
}

void Canvas::EngineSwitched(bool on) {
    UiBehaviour::EngineSwitched(on);
    if (on) {
        SwitchedOn().push_back(this);
        DrawSystem::AddSource(*this);
        FillView();
    } else {
        std::erase(SwitchedOn(), this);
        DrawSystem::RemoveSource(*this);
        _tree->CeaseToShow();
    }
}

} // namespace orvanta
