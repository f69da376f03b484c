/*
 * Works out the position and size of interface rectangles from anchors, pivot and offsets within
 * the parent, and tells the components beside them when a size changed. Most setters store a value
 * and call Written, which fits this rectangle, goes down to the children where needed, and then
 * sends the queued reports. Sending comes last so that hearers meet sizes already fitted. A driven
 * rectangle takes its size from outside and ignores fitting until it is released.
 */
#include "engine/ui/RectTransform.h"

#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/layout/AspectFitter.h"
#include "engine/ui/layout/ContentFitter.h"
#include "engine/ui/layout/LayoutMarks.h"
#include "engine/ui/layout/Magnifier.h"
#include "engine/ui/layout/Widener.h"

namespace orvanta {

static const Registered<RectTransform> registered;

namespace {

bool Same(Vector2 a, Vector2 b) { // exact: what was written reads back
    return a.x == b.x && a.y == b.y;
}

float Get(Vector2 v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}
void Set(Vector2& v, Axis axis, float value) {
    (axis == Axis::Horizontal ? v.x : v.y) = value;
}

} // namespace

RectTransform::RectTransform() = default;
RectTransform::~RectTransform() = default;

void RectTransform::SetAnchorMin(Vector2 share) {
    if (Same(share, _anchorMin)) return;
    _anchorMin = share;
    Written();
}

void RectTransform::SetAnchorMax(Vector2 share) {
    if (Same(share, _anchorMax)) return;
    _anchorMax = share;
    Written();
}

void RectTransform::SetPivot(Vector2 share) {
    if (Same(share, _pivot)) return;
    _pivot = share;
    // Fit goes on to the children only when the size changes, which a new pivot does not cause, so
    // they are fitted separately below.
    Fit();
    // Their parent's rectangle moved about its pivot.
    FitChildren();
    if (const Parts& parts = GetParts(); parts.Drawn) parts.Drawn->SetVerticesDirty();
    Written();
}

void RectTransform::SetAnchoredPosition(Vector2 value) {
    if (Same(value, _anchored)) return;
    _anchored = value;
    Written();
}

Vector3 RectTransform::AnchoredPosition3D() const {
    return {_anchored.x, _anchored.y, LocalPosition().z};
}

void RectTransform::SetAnchoredPosition3D(Vector3 value) {
    if (value.z != LocalPosition().z) {
        // Depth has no anchored counterpart and Fit carries it over unchanged. The tree is told
        // here because the call below returns early when x and y stay the same.
        StoreLocalPosition({LocalPosition().x, LocalPosition().y, value.z});
        CanvasTree::PlaceChanged(*this);
    }
    SetAnchoredPosition({value.x, value.y});
}

void RectTransform::SetSizeDelta(Vector2 value) {
    if (Same(value, _sizeDelta)) return;
    _sizeDelta = value;
    Written();
}

// With an anchored position of 10, a size delta of 100 and a pivot of 0.5 this gives -40, and
// OffsetMax gives 60.
Vector2 RectTransform::OffsetMin() const {
    return _anchored - _sizeDelta * _pivot;
}

// Moves the lower corner and leaves OffsetMax as it was. Going from -40 to -20 in that example
// cuts the size delta to 80 and shifts the anchored position to 20, so the upper offset is still
// 20 + 40 = 60.
void RectTransform::SetOffsetMin(Vector2 value) {
    const Vector2 change = value - OffsetMin();
    if (Same(change, {})) return;
    _sizeDelta -= change;
    _anchored += change * (Vector2{1, 1} - _pivot);
    Written();
}

Vector2 RectTransform::OffsetMax() const {
    return _anchored + _sizeDelta * (Vector2{1, 1} - _pivot);
}

void RectTransform::SetOffsetMax(Vector2 value) {
    const Vector2 change = value - OffsetMax();
    if (Same(change, {})) return;
    _sizeDelta += change;
    // The pivot's share of the change goes into the position, which keeps OffsetMin in place.
    _anchored += change * _pivot;
    Written();
}

// The origin is the pivot: a width of 100 with a pivot of 0.5 runs from -50 to 50.
Rect RectTransform::LocalRect() const {
    return {-_pivot.x * _size.x, -_pivot.y * _size.y, _size.x, _size.y};
}

// Takes off what the anchors already span. In a parent 200 wide with anchors at 0 and 1, a size of
// 150 needs a delta of -50.
void RectTransform::SetSize(Axis axis, float size) {
    const Rect parent = ParentRect();
    const float area = Get({parent.width, parent.height}, axis) * (Get(_anchorMax, axis) - Get(_anchorMin, axis));
    Vector2 delta = _sizeDelta;
    Set(delta, axis, size - area);
    SetSizeDelta(delta);
}

// Any edge but Left is measured down from the upper end of the vertical axis. For an inset of 10,
// a size of 100 and a pivot of 0.5 the position is 60 from the left edge, or -60 otherwise. The
// four values are stored together so that fitting runs once.
void RectTransform::SetInsetAndSize(Edge edge, float inset, float size) {
    const Axis axis = edge == Edge::Left ? Axis::Horizontal : Axis::Vertical;
    const float side = edge == Edge::Left ? 0.0f : 1.0f, pivot = Get(_pivot, axis);
    Vector2 low = _anchorMin, high = _anchorMax, delta = _sizeDelta, place = _anchored;
    Set(low, axis, side);
    Set(high, axis, side);
    Set(delta, axis, size);
    Set(place, axis, edge == Edge::Left ? inset + size * pivot : -inset - size * (1 - pivot));
    if (Same(low, _anchorMin) && Same(high, _anchorMax) && Same(delta, _sizeDelta) && Same(place, _anchored)) return;
    _anchorMin = low;
    _anchorMax = high;
    _sizeDelta = delta;
    _anchored = place;
    Written();
}

// ScreenToWorld relies on this order: corners 1 and 3 are the neighbours of corner 0.
void RectTransform::GetWorldCorners(std::span<Vector3, 4> corners) const {
    const Rect rect = LocalRect();
    const Matrix4& world = WorldMatrix();
    corners[0] = TransformPoint(world, {rect.x, rect.y, 0});
    corners[1] = TransformPoint(world, {rect.x, rect.y + rect.height, 0});
    corners[2] = TransformPoint(world, {rect.x + rect.width, rect.y + rect.height, 0});
    corners[3] = TransformPoint(world, {rect.x + rect.width, rect.y, 0});
}

bool RectTransform::Contains(Vector2 screenPoint, const Camera* camera) const {
    Vector2 local;
    if (!ScreenToLocal(screenPoint, camera, local)) return false;
    const Rect rect = LocalRect();
    return local.x >= rect.x && local.y >= rect.y && local.x <= rect.x + rect.width && local.y <= rect.y + rect.height;
}

bool RectTransform::ScreenToLocal(Vector2 screenPoint, const Camera* camera, Vector2& local) const {
    Vector3 world;
    if (!ScreenToWorld(screenPoint, camera, world)) return false;
    const Vector3 point = ToLocalPoint(world);
    local = {point.x, point.y};
    return true;
}

// Meets the ray through the screen point with the plane of the rectangle, not just its area.
// Without a camera the one of the canvas above is used. On failure the output stays untouched.
bool RectTransform::ScreenToWorld(Vector2 screenPoint, const Camera* camera, Vector3& world) const {
    if (!camera) camera = CameraAbove(this);
    if (!camera) return false;
    std::array<Vector3, 4> corners;
    GetWorldCorners(corners);
    // The normal is zero without width or height.
    const Vector3 normal = Cross(corners[1] - corners[0], corners[3] - corners[0]);
    const Ray ray = camera->ScreenToRay(screenPoint);
    const float slope = Dot(normal, ray.direction);
    // Scaling by the length of the normal makes the test independent of the rectangle's size. An
    // empty rectangle gives 0 <= 0 and leaves before the division.
    if (std::abs(slope) <= Length(normal) * 1e-6f) return false;
    const float distance = Dot(normal, corners[0] - ray.origin) / slope;
    // A negative distance means that the plane lies behind the start of the ray.
    if (!std::isfinite(distance) || distance < 0) return false;
    world = ray.origin + ray.direction * distance;
    return true;
}

RectTransform& RectTransform::AddTo(SceneObject& object) {
    if (RectTransform* present = Of(&object.GetTransform())) return *present;
    RectTransform& made = TurnInto<RectTransform>(object);
    // The local pose stays, so the anchored position follows from it.
    made.OnPlaceWritten();
    made.Fit();
    // Called outright because Fit may find the size unchanged, while the children now have a
    // rectangle to be placed in.
    made.FitChildren();
    return made;
}

// Compares the exact type, so a class derived from RectTransform would give null.
RectTransform* RectTransform::Of(const Transform* transform) {
    return transform && typeid(*transform) == typeid(RectTransform)
               ? static_cast<RectTransform*>(const_cast<Transform*>(transform))
               : nullptr;
}

// Gathers the switched-on components once and keeps the result until PartsChanged or
// EngineSwitched drops it. A switched-off canvas leaves only a flag behind.
const RectTransform::Parts& RectTransform::GetParts() const {
    if (_partsKnown) return _parts;
    _partsKnown = true;
    _parts = {};
    for (UiBehaviour* part : GetSceneObject().GetComponents<UiBehaviour>()) {
        if (!part->IsSwitchedOn()) {
            _parts.IsSheetOff = _parts.IsSheetOff || CastComponent<Canvas>(*part);
            continue;
        }
        _parts.All.push_back(part);
        // The first match in component order wins, and later ones appear only in the full list.
        const auto take = [part]<class T>(T*& place) {
            if (!place) place = static_cast<T*>(CastComponent<T>(*part));
        };
        take(_parts.Sheet);
        take(_parts.Group);
        take(_parts.Drawn);
        take(_parts.Shape);
        take(_parts.Clip);
        if (auto* size = static_cast<ILayoutSize*>(CastComponent<ILayoutSize>(*part))) _parts.Sizes.push_back(size);
        if (auto* placer = static_cast<ILayoutPlacer*>(CastComponent<ILayoutPlacer>(*part))) {
            const bool followsParent =
                CastComponent<AspectFitter>(*part) || CastComponent<Magnifier>(*part) || CastComponent<Widener>(*part);
            const bool placesItself = followsParent || CastComponent<ContentFitter>(*part);
            // A group fills the size that a fitter beside it has set.
            _parts.Placers.insert(placesItself ? _parts.Placers.begin() : _parts.Placers.end(), placer);
            _parts.PlacesChildren = _parts.PlacesChildren || !placesItself;
            _parts.FollowsParent = _parts.FollowsParent || followsParent;
        }
    }
    return _parts;
}

void RectTransform::PartsChanged() {
    _partsKnown = false;
    CanvasTree::StructureChanged(this);
}

// The search begins at the transform itself and passes through plain transforms.
Canvas* RectTransform::CanvasAbove(const Transform* transform) {
    for (; transform; transform = transform->Parent())
        if (const RectTransform* rectangle = Of(transform))
            if (Canvas* canvas = rectangle->GetParts().Sheet) return canvas;
    return nullptr;
}

const Camera* RectTransform::CameraAbove(const Transform* transform) {
    Canvas* canvas = CanvasAbove(transform);
    return canvas ? canvas->Root().WorldCamera().Get() : nullptr;
}

// Sets the size past the anchors. Fit does nothing from now on, so the children are fitted from
// here.
void RectTransform::Drive(Vector2 size) {
    if (_isDriven && Same(size, _size)) return;
    _isDriven = true;
    if (!Same(size, _size)) {
        _size = size;
        RectReports::Add(*this);
        FitChildren();
    }
    RectReports::Send();
}

void RectTransform::Release() {
    if (!_isDriven) return;
    _isDriven = false;
    // Applies the anchors and offsets again, including those written while the size was driven.
    Written();
}

void RectTransform::EngineSwitched(bool on) {
    _partsKnown = false;
    // The parent is named because its list of children to draw is what changes.
    CanvasTree::StructureChanged(Parent());
    if (!on) return;
    // The first switch-on only records a size to compare with. Later ones queue a report, so a
    // change made while switched off is still told.
    if (!_reported)
        _reported = _size; // components are created with the size of the template
    else
        RectReports::Add(*this);
}

// Runs the placement backwards: with the reference at 100 and a local x of 130, the anchored x
// becomes 30. Comparing the sum first keeps rounding from altering a stored value.
void RectTransform::OnPlaceWritten() {
    const Vector3 place = LocalPosition();
    const Vector2 reference = Reference(ParentRect());
    // Otherwise what was written reads back.
    if (place.x != reference.x + _anchored.x) _anchored.x = place.x - reference.x;
    if (place.y != reference.y + _anchored.y) _anchored.y = place.y - reference.y;
    CanvasTree::PlaceChanged(*this);
}

void RectTransform::OnParentChanged() {
    CanvasTree::StructureChanged(Parent());
    Fit();
    RectReports::Send();
}

void RectTransform::OnChildrenChanged() {
    CanvasTree::StructureChanged(this);
    LayoutMarks::ChildrenChanged(*this);
}

// Without a rectangle above, the anchors add nothing and the size equals the size delta.
Rect RectTransform::ParentRect() const {
    const RectTransform* parent = Of(Parent());
    return parent ? parent->LocalRect() : Rect{};
}

// Finds the point between the anchors at the pivot's share. In a parent from -100 to 100, anchors
// at 0 and 0.5 with a pivot of 0.5 give a share of 0.25, hence -50.
Vector2 RectTransform::Reference(const Rect& parent) const {
    const Vector2 share = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
    return {parent.x + parent.width * share.x, parent.y + parent.height * share.y};
}

void RectTransform::Fit() {
    if (_isDriven) return;
    const Rect parent = ParentRect();
    const Vector2 reference = Reference(parent);
    const Vector3 place{reference.x + _anchored.x, reference.y + _anchored.y, LocalPosition().z};
    if (!SameBits(place, LocalPosition())) {
        StoreLocalPosition(place);
        CanvasTree::PlaceChanged(*this);
    }
    const Vector2 size = Vector2{parent.width, parent.height} * (_anchorMax - _anchorMin) + _sizeDelta;
    // A mere move ends here, since children are placed relative to this rectangle and go along
    // with it.
    if (Same(size, _size)) return;
    // Must be stored before the next two calls, because children read it through their parent's
    // rectangle.
    _size = size;
    RectReports::Add(*this);
    FitChildren();
}

void RectTransform::FitChildren() {
    for (int32_t i = 0; i < ChildCount(); ++i) {
        RectTransform* child = Of(&Child(i));
        if (!child) continue;
        child->Fit();
        // Such a child depends on the parent's size, so it needs layout even if its own fitted
        // size did not change.
        if (child->GetParts().FollowsParent) LayoutMarks::SizeChanged(*child);
    }
}

void RectTransform::Written() {
    Fit();
    RectReports::Send();
}

namespace {

std::deque<Handle<RectTransform>>& Changed() {
    static std::deque<Handle<RectTransform>> rectangles;
    return rectangles;
}
Handle<RectTransform> lastTold;

} // namespace

// The marks are set at each call, but the queue holds a rectangle at most once, and only after its
// first switch-on. Several changes before a send thus become one report with the final size.
void RectReports::Add(RectTransform& rectangle) {
    if (const RectTransform::Parts& parts = rectangle.GetParts(); parts.Drawn) parts.Drawn->SetVerticesDirty();
    // Masks and groups clip by their size.
    CanvasTree::PlaceChanged(rectangle);
    LayoutMarks::SizeChanged(rectangle);
    if (rectangle._isInReports || !rectangle._reported) return;
    rectangle._isInReports = true;
    Changed().push_back(&rectangle);
}

void RectReports::Send() {
    // Elements that size each other without end wait for the next layout.
    constexpr int32_t deepest = 16;
    static int32_t depth = 0;
    static bool isTooDeep = false;
    if (_held > 0 || Changed().empty() || isTooDeep) return;
    // Hearers may resize rectangles and so enter here again. The 17th nested call sets the flag,
    // which stops all the loops around it and leaves the rest queued. The outermost call clears
    // it.
    isTooDeep = ++depth > deepest;
    while (!Changed().empty() && !isTooDeep) {
        const Ref<RectTransform> rectangle = Changed().front().Lock();
        Changed().pop_front();
        if (!rectangle) continue;
        // Cleared before the hearers run, so that a change they make can queue the rectangle
        // again.
        rectangle->_isInReports = false;
        const Vector2 size = rectangle->_size, before = rectangle->_reported.value_or(size);
        // The recorded size stays as it was here, so tiny changes add up until they pass 0.001,
        // and an inactive rectangle can still be compared later.
        if (!rectangle->IsActiveAndEnabled() ||
            (std::abs(size.x - before.x) <= 0.001f && std::abs(size.y - before.y) <= 0.001f))
            continue;
        rectangle->_reported = size;
        lastTold = rectangle;
        const std::vector<UiBehaviour*>& all = rectangle->GetParts().All;
        // A copy that holds references, because a hearer may change the components and with them
        // the cached list.
        const std::vector<Ref<UiBehaviour>> hearers(all.begin(), all.end());
        for (const Ref<UiBehaviour>& hearer : hearers) {
            if (!hearer->IsSwitchedOn()) continue;
            try {
                hearer->OnRectChanged();
            } catch (...) {
                // One failing hearer is logged and the others are still told.
                Log::Write(std::current_exception(), hearer.get());
            }
        }
    }
    if (--depth == 0) isTooDeep = false;
}

bool RectReports::ArePending() {
    return !Changed().empty();
}

// Gives an empty string until a first report has been sent.
std::string RectReports::LastTold() {
    return lastTold ? lastTold->GetSceneObject().Path() : std::string();
}

} // namespace orvanta
