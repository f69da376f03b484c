/*
 * Keeps the place of a node relative to its parent and derives its place in the world when
 * somebody asks. A change marks the node and those below it as stale; a read refreshes the node
 * after the ones above it and keeps the result. World rotation is kept apart from the matrix,
 * together with the signs of the axes, so that mirrored parents give a proper rotation. The second
 * half moves nodes between parents and scenes, searches the tree, and replaces the transform of an
 * object by one of another class.
 */
#include "engine/scene/Transform.h"

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Lifecycle.h"

namespace orvanta {

static const Registered<Transform> registered;

namespace {

float Divisor(float scale) { // an axis of scale 0 counts as 1 wherever an inverse is taken
    return scale == 0 ? 1 : scale;
}

Vector3 Unscaled(const Vector3& v, const Vector3& scale) {
    return {v.x / Divisor(scale.x), v.y / Divisor(scale.y), v.z / Divisor(scale.z)};
}

float Sign(float value) {
    return value < 0 ? -1.0f : 1.0f;
}

// A rotation as it looks in a space whose axes have these signs. Its own inverse.
Quaternion Mirrored(const Quaternion& q, const Vector3& signs) {
    // With signs (-1, 1, 1), x stays while y and z change theirs, so a turn of 30 degrees about y
    // becomes one of -30.
    return {q.x * signs.y * signs.z, q.y * signs.x * signs.z, q.z * signs.x * signs.y, q.w};
}

Quaternion Unit(const Quaternion& q) {
    // The test below is written as "not greater than 0" so that NaN fails it too. An infinite
    // length also ends as no rotation, for dividing by it would give no usable one.
    const float square = q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w;
    // A rotation of (0, 0, 0, 0) counts as none.
    if (!(square > 0) || !std::isfinite(square)) return {};
    // This keeps the bits of what is good already.
    if (std::abs(square - 1) < 1e-6f) return q;
    const float factor = 1 / std::sqrt(square);
    return {q.x * factor, q.y * factor, q.z * factor, q.w * factor};
}

// As base's Placement, but written out: this runs for every node that moved.
void SetPlacement(float* m, const Vector3& position, const Quaternion& q, const Vector3& scale) {
    // The matrix is stored by columns: three scaled axes, then the position. m[3], m[7], m[11] and
    // m[15] are not written, so the matrix must already hold the right last row.
    const float x = q.x * 2, y = q.y * 2, z = q.z * 2;
    const float xx = q.x * x, yy = q.y * y, zz = q.z * z, xy = q.x * y, xz = q.x * z, yz = q.y * z;
    const float wx = q.w * x, wy = q.w * y, wz = q.w * z;
    m[0] = (1 - yy - zz) * scale.x, m[1] = (xy + wz) * scale.x, m[2] = (xz - wy) * scale.x;
    m[4] = (xy - wz) * scale.y, m[5] = (1 - xx - zz) * scale.y, m[6] = (yz + wx) * scale.y;
    m[8] = (xz + wy) * scale.z, m[9] = (yz - wx) * scale.z, m[10] = (1 - xx - yy) * scale.z;
    m[12] = position.x, m[13] = position.y, m[14] = position.z;
}

} // namespace

Transform::Transform() = default;
Transform::~Transform() = default;

// A fresh node has fresh ones above it, so a change may stop at the first node that is not fresh.
void Transform::MarkMoved() {
    // A stale node has nothing fresh below it, so moving it ten times between two reads walks its
    // subtree once.
    if (!_isFresh) return;
    _isFresh = false;
    ++_moves;
    for (Transform* child : _children) child->MarkMoved();
}

void Transform::Refresh() const {
    if (_isFresh) return;
    // The rotation lapses along with the matrix but is worked out separately, when it is asked
    // for. The revision rises once for each refresh, not for each write.
    _isFresh = true;
    _isRotationFresh = false;
    ++_revision;
    // Without a parent it is the local place itself, not a product with identity: heights of exactly 0 must stay so.
    SetPlacement(_world.m, _localPosition, _localRotation, _localScale);
    if (!_parent) return;
    _parent->Refresh();
    const float* above = _parent->_world.m;
    // Multiplies the parent's matrix by the own one in place, which is why x, y and z are copied
    // before the column is overwritten. The column of the position alone takes the parent's
    // position: below a parent at 10 with scale 2, a local 3 becomes 2 * 3 + 10 = 16.
    for (int32_t column = 0; column < 4; ++column) {
        float* own = _world.m + column * 4;
        const float x = own[0], y = own[1], z = own[2];
        const float moved = column == 3 ? 1.0f : 0.0f;
        for (int32_t row = 0; row < 3; ++row)
            own[row] = above[row] * x + above[row + 4] * y + above[row + 8] * z + above[row + 12] * moved;
    }
}

void Transform::RefreshRotation() const {
    // Must come first: it is Refresh that clears _isRotationFresh after a move, so testing the
    // flag earlier could return an old rotation.
    Refresh();
    if (_isRotationFresh) return;
    _isRotationFresh = true;
    const Vector3 ownSigns{Sign(_localScale.x), Sign(_localScale.y), Sign(_localScale.z)};
    _worldRotation = _localRotation;
    _signs = ownSigns;
    if (!_parent) return;
    _parent->RefreshRotation();
    // The own rotation is seen through the mirrored axes of the parent before the two are joined.
    // The signs multiply, so two mirrorings of one axis cancel out: -1 * -1 = 1.
    _worldRotation = _parent->_worldRotation * Mirrored(_localRotation, _parent->_signs);
    _signs = Scaled(_parent->_signs, ownSigns);
}

Vector3 Transform::Position() const {
    // The own matrix is not needed, so a position can be read after a write without refreshing
    // this node.
    if (!_parent) return _localPosition;
    _parent->Refresh();
    return TransformPoint(_parent->_world, _localPosition);
}

void Transform::SetPosition(const Vector3& world) {
    SetLocalPosition(_parent ? _parent->ToLocalPoint(world) : world);
}

Quaternion Transform::Rotation() const {
    RefreshRotation();
    return _worldRotation;
}

void Transform::SetRotation(const Quaternion& world) {
    if (!_parent) return SetLocalRotation(world);
    _parent->RefreshRotation();
    // Undoes the product in RefreshRotation: the parent's rotation is taken off first, then its
    // mirroring, for which Mirrored serves as its own inverse.
    SetLocalRotation(Mirrored(Inverse(_parent->_worldRotation) * Unit(world), _parent->_signs));
}

void Transform::SetPositionAndRotation(const Vector3& world, const Quaternion& rotation) {
    SetPosition(world);
    SetRotation(rotation);
}

Vector3 Transform::Euler() const {
    return ToEuler(Rotation());
}

void Transform::SetEuler(const Vector3& degrees) {
    SetRotation(FromEuler(degrees));
}

void Transform::StoreLocalPosition(const Vector3& position) {
    // Writing the same position again leaves this node and those below it fresh.
    if (SameBits(_localPosition, position)) return;
    _localPosition = position;
    MarkMoved();
}

void Transform::SetLocalPosition(const Vector3& position) {
    // OnPlaceWritten follows even when the position did not change, unlike in SetLocalRotation and
    // SetLocalScale. StoreLocalPosition is the way to write without that call.
    StoreLocalPosition(position);
    OnPlaceWritten();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
    // Compared after it is brought to length 1, so (0, 0, 0, 2) is no change for a node that holds
    // (0, 0, 0, 1).
    const Quaternion unit = Unit(rotation);
    if (SameBits(_localRotation, unit)) return;
    _localRotation = unit;
    MarkMoved();
    OnPlaceWritten();
}

Vector3 Transform::LocalEuler() const {
    return ToEuler(_localRotation);
}

void Transform::SetLocalEuler(const Vector3& degrees) {
    SetLocalRotation(FromEuler(degrees));
}

void Transform::SetLocalScale(const Vector3& scale) {
    if (SameBits(_localScale, scale)) return;
    _localScale = scale;
    MarkMoved();
    OnPlaceWritten();
}

// How long the axes of this node are in the world while its own scale is 1; negative for a mirrored one.
Vector3 Transform::AxisFactors() const {
    if (!_parent) return {1, 1, 1};
    _parent->RefreshRotation();
    const Quaternion rotation = _parent->_worldRotation * Mirrored(_localRotation, _parent->_signs);
    const auto along = [&](const Vector3& axis) {
        // Measures the axis, carried through the parent's matrix, along the direction it has by
        // rotation alone. Below an unturned parent of scale 2 that gives 2; below one mirrored in
        // x it gives -1 for x, since the rotation leaves the mirroring out.
        const float factor = Dot(rotation * axis, TransformDirection(_parent->_world, _localRotation * axis));
        // Without this, rounding would eat at the scale of everything that moves between parents.
        return std::abs(std::abs(factor) - 1) < 1e-5f ? Sign(factor) : factor;
    };
    return {along({1, 0, 0}), along({0, 1, 0}), along({0, 0, 1})};
}

Vector3 Transform::WorldScale() const {
    return Scaled(AxisFactors(), _localScale);
}

void Transform::ResetLocal() {
    SetLocalPosition({});
    SetLocalRotation({});
    SetLocalScale({1, 1, 1});
}

Vector3 Transform::Right() const {
    return Rotation() * Vector3{1, 0, 0};
}

Vector3 Transform::Up() const {
    return Rotation() * Vector3{0, 1, 0};
}

Vector3 Transform::Forward() const {
    return Rotation() * Vector3{0, 0, 1};
}

void Transform::LookAt(const Vector3& point, const Vector3& up) {
    const Vector3 way = point - Position();
    // At the point itself there is no direction to look in, so the rotation stays.
    if (Length(way) > 0) SetRotation(LookRotation(way, up));
}

void Transform::Translate(const Vector3& way, Space space) {
    // An own direction is turned but not scaled, so a way of length 1 moves the node by 1 in the
    // world whatever its scale.
    SetPosition(Position() + (space == Space::Own ? ToWorldDirection(way) : way));
}

void Transform::Rotate(const Vector3& axis, float degrees, Space space) {
    const Quaternion turn = AngleAxis(degrees, axis);
    // A turn about an own axis is multiplied on the right of the local rotation, one about a world
    // axis on the left of the world rotation.
    if (space == Space::Own)
        SetLocalRotation(_localRotation * turn);
    else
        SetRotation(turn * Rotation());
}

void Transform::RotateAround(const Vector3& point, const Vector3& axis, float degrees) {
    const Quaternion turn = AngleAxis(degrees, axis);
    const Quaternion rotation = Rotation();
    // Turns the offset from the point and the node itself by the same amount. Around (1, 0, 0),
    // half a turn about y takes a node from (3, 0, 0) to (-1, 0, 0).
    SetPositionAndRotation(point + turn * (Position() - point), turn * rotation);
}

Vector3 Transform::ToWorldPoint(const Vector3& local) const {
    return TransformPoint(WorldMatrix(), local);
}

Vector3 Transform::ToLocalPoint(const Vector3& world) const {
    // Goes up to the root first and then undoes position, rotation and scale on the way back down,
    // without inverting a matrix. With position 10 and scale 2, a world 16 gives (16 - 10) / 2 =
    // 3. An axis of scale 0 is divided by 1.
    const Vector3 inParent = _parent ? _parent->ToLocalPoint(world) : world;
    return Unscaled(Inverse(_localRotation) * (inParent - _localPosition), _localScale);
}

Vector3 Transform::ToWorldVector(const Vector3& local) const {
    return TransformDirection(WorldMatrix(), local);
}

Vector3 Transform::ToLocalVector(const Vector3& world) const {
    const Vector3 inParent = _parent ? _parent->ToLocalVector(world) : world;
    return Unscaled(Inverse(_localRotation) * inParent, _localScale);
}

Vector3 Transform::ToWorldDirection(const Vector3& local) const {
    // Rotation only: the length stays, where ToWorldVector also applies the scales.
    return Rotation() * local;
}

Vector3 Transform::ToLocalDirection(const Vector3& world) const {
    return Inverse(Rotation()) * world;
}

uint32_t Transform::Revision() const {
    // Refreshes first, so that a move nobody has read yet is counted. Several moves between two
    // calls raise the number by one.
    Refresh();
    return _revision;
}

std::vector<Transform*>* Transform::Siblings() const {
    // The list that holds this node: the children of its parent, or the roots of its scene. There
    // is none for a node that is ending, has no object, or has neither parent nor scene.
    if (IsEnding() || !_object) return nullptr;
    if (_parent) return &_parent->_children;
    return _object->_scene ? &_object->_scene->_roots : nullptr;
}

// Out of the list of its siblings; it still knows its parent.
void Transform::Leave() {
    std::vector<Transform*>* siblings = Siblings();
    if (!siblings) return;
    // The newest stand last and are the first to go, so search from there.
    const auto found = std::find(siblings->rbegin(), siblings->rend(), this);
    if (found == siblings->rend()) return;
    // A reverse iterator's base lies one element further on, so it is advanced by one before it is
    // turned into the position to erase.
    siblings->erase(std::next(found).base());
    if (_parent) _parent->OnChildrenChanged();
}

void Transform::Enter(Transform* parent, Scene* scene) {
    if (parent && !parent->_object) throw MissingObjectError("the new parent has ended");
    // Parent and scene are set before Siblings is called, since it picks the list by them. Without
    // a parent the caller must pass a scene. Only roots store their scene; below a parent it is
    // cleared.
    _parent = parent;
    _object->_scene = parent ? nullptr : scene;
    Siblings()->push_back(this);
    if (parent) parent->OnChildrenChanged();
}

void Transform::MoveTo(Transform* parent, Scene* scene, bool keepWorld) {
    // The world values are read while the old parent still counts; after Enter they would come
    // from the new one.
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    const Vector3 factors = AxisFactors();
    Leave();
    Enter(parent, scene);
    // The node may still be fresh while its new parent is stale, which would break the rule that
    // MarkMoved relies on.
    MarkMoved();
    OnParentChanged();
    if (keepWorld) {
        // Comes before the scale, because the second AxisFactors depends on the new local
        // rotation.
        SetPositionAndRotation(position, rotation);
        // Scales of 0 above count as 1 on both sides: a part that is hidden that way comes back with them.
        const Vector3 scale{_localScale.x * Divisor(factors.x), _localScale.y * Divisor(factors.y),
                            _localScale.z * Divisor(factors.z)};
        // From a parent of scale 2 to one of scale 3, a local scale of 3 becomes 3 * 2 / 3 = 2,
        // and the size in the world stays 6.
        SetLocalScale(Unscaled(scale, AxisFactors()));
    }
    Lifecycle::Refresh(*_object);
}

void Transform::SetParent(Transform* parent, bool keepWorld) {
    // Who is ending stays where it ends.
    if (parent == _parent || !_object || IsEnding()) return;
    if (parent && !parent->_object) throw MissingObjectError("the new parent of " + _object->Path() + " has ended");
    // Begins with the new parent itself, so a node cannot become its own parent either. A ring
    // would keep loops such as the one in Root from ending.
    for (Transform* above = parent; above; above = above->_parent) {
        if (above != this) continue;
        Log::Write(LogKind::Error, this, "{0} cannot stand below itself ({1})", _object->Path(),
                   parent->_object->Path());
        return;
    }
    // Fetched before the move, because a node that loses its parent becomes a root of the scene it
    // is in now.
    Scene& scene = _object->GetScene();
    MoveTo(parent, parent ? nullptr : &scene, keepWorld);
}

Transform& Transform::Root() {
    Transform* root = this;
    while (root->_parent) root = root->_parent;
    return *root;
}

Transform& Transform::Child(int32_t index) const {
    if (index < 0 || index >= ChildCount())
        throw ArgumentError("index", "child " + std::to_string(index) + " of " + std::to_string(ChildCount()));
    return *_children[size_t(index)];
}

Transform* Transform::FindChild(std::string_view nameOrPath) const {
    const size_t slash = nameOrPath.find('/');
    const std::string_view name = nameOrPath.substr(0, slash);
    const uint32_t hash = Lifecycle::HashOf(name);
    // Hashes are compared first to spare most string comparisons; the name still decides, since
    // hashes can collide. If the rest of the path fails below one child, the next of the same name
    // is tried, so "Card/Title" finds a Title that only the second Card has.
    for (Transform* child : _children) {
        if (Lifecycle::NameHashOf(*child->_object) != hash || child->_object->Name() != name) continue;
        if (slash == std::string_view::npos) return child;
        if (Transform* found = child->FindChild(nameOrPath.substr(slash + 1))) return found;
    }
    return nullptr;
}

Transform* Transform::FindBelow(std::string_view name) const {
    const uint32_t hash = Lifecycle::HashOf(name);
    // The list runs parent before child, branch by branch, so the match returned is the first in
    // that order and not necessarily the nearest one.
    for (Transform* below : AllBelow())
        if (below != this && Lifecycle::NameHashOf(*below->_object) == hash && below->_object->Name() == name)
            return below;
    return nullptr;
}

std::vector<Transform*> Transform::AllBelow() const {
    // The node itself comes first, which callers that want only those below must allow for.
    std::vector<Transform*> all{const_cast<Transform*>(this)};
    const auto walk = [&all](auto& self, const Transform& node) -> void {
        for (Transform* child : node._children) {
            all.push_back(child);
            self(self, *child);
        }
    };
    walk(walk, *this);
    return all;
}

void Transform::DetachChildren() {
    // A copy, because SetParent takes the child out of _children during the loop.
    const std::vector<Transform*> children = _children;
    for (Transform* child : children) child->SetParent(nullptr, true);
}

int32_t Transform::SiblingIndex() const {
    const std::vector<Transform*>* siblings = Siblings();
    if (!siblings) return 0;
    return int32_t(std::find(siblings->begin(), siblings->end(), this) - siblings->begin());
}

void Transform::SetSiblingIndex(int32_t index) {
    std::vector<Transform*>* siblings = Siblings();
    if (!siblings) return;
    index = std::clamp(index, 0, int32_t(siblings->size()) - 1);
    const int32_t present = SiblingIndex();
    if (index == present) return;
    // The index counts in the list without this node: moving A in [A, B, C] to 2 gives [B, C, A].
    // The place in the world does not depend on the order, so nothing is marked as moved.
    siblings->erase(siblings->begin() + present);
    siblings->insert(siblings->begin() + index, this);
    if (_parent) _parent->OnChildrenChanged();
}

void Transform::SetFirstSibling() {
    SetSiblingIndex(0);
}

void Transform::SetLastSibling() {
    // The clamp in SetSiblingIndex turns this into the last index.
    SetSiblingIndex(INT32_MAX);
}

Transform& Transform::TurnInto(SceneObject& object, Ref<Transform> successor) {
    // Holds the old transform until the end, since the object's list of components gives it up
    // below.
    const Ref<Transform> former(object._transform);
    Transform& made = *successor;
    // Done while the children still hang on the old transform, so they become stale and later
    // refresh through the new one.
    former->MarkMoved();
    // Takes the same slot, so the sibling index stays. Siblings needs the old transform's parent,
    // which is cleared further down.
    if (std::vector<Transform*>* siblings = former->Siblings())
        std::replace(siblings->begin(), siblings->end(), former.get(), &made);
    made._object = &object;
    made._class = &ObjectClass::Of(made);
    made._enabled = former->_enabled;
    made._instanceId = former->_instanceId;
    made._parent = former->_parent;
    made._children = std::move(former->_children);
    made._localPosition = former->_localPosition;
    made._localRotation = former->_localRotation;
    made._localScale = former->_localScale;
    // Carried over so that the number goes on from where it was instead of starting again.
    made._revision = former->_revision;
    made._end = std::move(former->_end);
    for (Transform* child : made._children) child->_parent = &made;
    object._transform = &made;
    *std::find(object._components.begin(), object._components.end(), former) = std::move(successor);
    // The old transform gives up its links before it is reported as replaced, so nothing in the
    // tree can be reached through it. Added comes last, when the new one has its children, its
    // slot and the handles.
    former->_parent = nullptr;
    former->_children.clear();
    Lifecycle::Replaced(*former);
    made.TakeHandles(*former);
    Lifecycle::Added(made);
    return made;
}

} // namespace orvanta
