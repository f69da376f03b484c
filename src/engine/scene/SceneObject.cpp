/*
 * Builds, searches, calls, copies and measures the nodes of a scene. A node owns its components in
 * a list that starts with its Transform, and the Transforms link nodes into trees whose roots hang
 * on a scene. A change to a node's place or active flag is followed by Lifecycle::Refresh, which
 * comes after the node is complete. The component searches work on a type-free Cast function, so
 * the header's templates share one set of tree walks. Copying relies on marks in Lifecycle that
 * lead from an original to its twin.
 */
#include "engine/scene/SceneObject.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Lifecycle.h"

namespace orvanta {

static const Registered<SceneObject> registered;

SceneObject::SceneObject() = default;
SceneObject::~SceneObject() = default;

SceneObject& SceneObject::Create(std::string_view name, Transform* parent) {
    // Only a root records its scene, so a node made below a parent gets no home here.
    return Make(name, parent, parent ? nullptr : &Lifecycle::ActiveScene());
}

SceneObject& SceneObject::Make(std::string_view name, Transform* parent, Scene* home) {
    SceneObject& object = NewObject<SceneObject>();
    object.SetName(name);
    // The Transform must be the first component: Attach casts the first one it gets without a
    // check, and Enter needs it to place the node.
    object.Attach(New<Transform>());
    object._transform->Enter(parent, home);
    Lifecycle::Refresh(object);
    return object;
}

void SceneObject::SetName(std::string_view name) {
    Object::SetName(name);
}

// Adds up the components and, by recursion, the whole subtree. A node without a transform counts
// only itself.
int64_t SceneObject::SizeInMemory() const {
    int64_t size = int64_t(sizeof(SceneObject));
    if (!_transform) return size;
    for (const Ref<Component>& component : _components) size += component->SizeInMemory();
    for (int32_t i = 0; i < _transform->ChildCount(); ++i) size += _transform->Child(i).GetSceneObject().SizeInMemory();
    return size;
}

void SceneObject::SetActive(bool active) {
    if (_activeSelf == active) return;
    _activeSelf = active;
    // The own flag is set before Refresh, and the parent hears of the change only after it.
    // Setting the flag the node already has does none of this.
    Lifecycle::Refresh(*this);
    if (_transform && _transform->Parent()) _transform->Parent()->OnChildrenChanged();
}

void SceneObject::SetLayer(int32_t layer) {
    _layer = layer;
}

void SceneObject::SetLayerOfAll(int32_t layer) {
    // AllBelow begins with the node itself, so this covers the object too, as the copying code
    // also expects.
    for (Transform* below : GetTransform().AllBelow()) below->GetSceneObject()._layer = layer;
}

void SceneObject::SetTag(std::string_view tag) {
    if (_tag != tag) _tag = tag;
}

// Throws instead of returning null, so callers that may hold an ended object must be ready for
// MissingObjectError.
Transform& SceneObject::GetTransform() const {
    if (!_transform) throw MissingObjectError("\"" + Name() + "\" has ended");
    return *_transform;
}

Scene& SceneObject::GetScene() const {
    // Climbs to the root, since only that holds the scene. Without a transform the object's own
    // entry is used, and where there is no scene at all the active one is the answer.
    const SceneObject* root = this;
    if (_transform) root = _transform->Root()._object;
    return root && root->_scene ? *root->_scene : Lifecycle::ActiveScene();
}

CancellationToken SceneObject::DestroyToken() {
    // The source is made at the first request, so objects nobody waits for carry none. Asked for
    // after the end, the token is already cancelled, and a late waiter does not wait forever.
    if (!_end) {
        _end = CancellationSource::Create();
        if (_hasEnded) _end.Cancel();
    }
    return _end.Token();
}

bool SceneObject::IsTemplate() const {
    return &GetScene() == &Lifecycle::TemplateScene();
}

// Recursion puts the parents first: C below B below the root A gives "A/B/C". Without a transform
// the path is just the name.
std::string SceneObject::Path() const {
    const Transform* parent = _transform ? _transform->Parent() : nullptr;
    return parent ? parent->GetSceneObject().Path() + "/" + Name() : Name();
}

std::string PathOf(const Handle<SceneObject>& object) {
    return object ? object->Path() : std::string();
}

void SceneObject::KeepAcrossScenes() {
    // With no parent given, the object leaves its tree and becomes a root of the kept scene. One
    // that is ending stays where it is.
    if (_transform && !IsEnding()) _transform->MoveTo(nullptr, &Lifecycle::KeptScene(), true);
}

Component& SceneObject::Attach(Ref<Component> component) {
    // Taken before the Ref is moved into the list, since the parameter is empty afterwards.
    Component& added = *component;
    if (_hasEnded) throw MissingObjectError("\"" + Name() + "\" has ended and takes no component");
    // A node has one transform. A second one is not appended but handed to TurnInto, which answers
    // for it.
    if (auto* transform = dynamic_cast<Transform*>(&added); transform && _transform)
        return Transform::TurnInto(*this, Ref<Transform>(transform));
    added._object = this;
    added._class = &ObjectClass::Of(added);
    _components.push_back(std::move(component));
    // The first component becomes the transform by an unchecked cast and is not announced. Later
    // ones are announced only once object, class and list entry are set.
    if (!_transform)
        _transform = static_cast<Transform*>(&added);
    else
        added.EngineAttached(), Lifecycle::Added(added);
    return added;
}

Component* SceneObject::AddComponent(const ClassInfo& type) {
    const ObjectClass* noted = ObjectClass::Named(type.Name());
    // An unknown name and a class that Lifecycle cannot add both end in null here, so one error
    // message serves both.
    if (Component* made = noted ? Lifecycle::AddComponent(*this, *noted) : nullptr) return made;
    Log::Write(LogKind::Error, this, "{0} is no component that can be added", type.Name());
    return nullptr;
}

// A component that is not in the list gives the list's size, which ComponentAt answers with null.
int32_t SceneObject::IndexOf(const Component& component) const {
    const auto found = std::find(_components.begin(), _components.end(), &component);
    return int32_t(found - _components.begin());
}

Component* SceneObject::ComponentAt(int32_t index) const {
    // The cast to size_t makes a negative index huge, so one comparison rejects both ends: with 3
    // components, -1 and 3 both give null.
    return size_t(index) < _components.size() ? _components[size_t(index)].get() : nullptr;
}

// The cast returns a pointer already shifted to the wanted type, as void*. The caller must turn it
// back into exactly that type, since an interface may lie at another address than the component.
void* SceneObject::First(Cast cast) const {
    for (const Ref<Component>& component : _components)
        if (void* found = cast(*component)) return found;
    return nullptr;
}

void SceneObject::All(Cast cast, Found& found) const {
    for (const Ref<Component>& component : _components)
        if (void* one = cast(*component)) found.push_back(one);
}

void* SceneObject::FirstBelow(Cast cast, Search search) const {
    // _active covers all nodes above as well, so an inactive node ends the search for its whole
    // subtree.
    if (!_transform || (search == Search::ActiveOnly && !_active)) return nullptr;
    if (void* found = First(cast)) return found;
    for (Transform* child : _transform->_children)
        if (void* found = child->_object->FirstBelow(cast, search)) return found;
    return nullptr;
}

void SceneObject::AllBelow(Cast cast, Search search, Found& found) const {
    if (!_transform || (search == Search::ActiveOnly && !_active)) return;
    All(cast, found);
    for (Transform* child : _transform->_children) child->_object->AllBelow(cast, search, found);
}

void* SceneObject::FirstAbove(Cast cast) const {
    // Activity plays no part on the way up: inactive nodes answer too.
    for (const Transform* node = _transform; node; node = node->_parent)
        if (void* found = node->_object->First(cast)) return found;
    return nullptr;
}

void* SceneObject::FirstAnywhere(Cast cast, Search search) {
    for (const Ref<Scene>& scene : Lifecycle::LoadedScenes())
        for (Transform* root : scene->_roots)
            if (void* found = root->_object->FirstBelow(cast, search)) return found;
    return nullptr;
}

void SceneObject::AllAnywhere(Cast cast, Search search, Found& found) {
    for (const Ref<Scene>& scene : Lifecycle::LoadedScenes())
        for (Transform* root : scene->_roots) root->_object->AllBelow(cast, search, found);
}

namespace {

void CallOn(SceneObject& object, std::string_view method, const Value& argument, bool& received) {
    // A receiver may change the list.
    const std::vector<Ref<Component>> components = Lifecycle::ComponentsOf(object);
    for (const Ref<Component>& component : components) {
        // An earlier receiver may have ended this one. The copied Ref keeps its memory valid for
        // the check.
        if (component->IsEnding()) continue;
        const int32_t parameters = ClassInfo::Of(*component).ParameterCount(method);
        if (parameters < 0) continue;
        received = true;
        // A method without parameters gets an empty span, so the caller's argument is dropped
        // instead of failing the call.
        ClassInfo::Call(*component, method, std::span(&argument, parameters > 0 ? 1 : 0));
    }
}

} // namespace

void SceneObject::CallByName(std::string_view method, const Value& argument) {
    // The result is ignored: unlike CallUpwards, this has no way to demand a receiver.
    bool received = false;
    CallOn(*this, method, argument, received);
}

void SceneObject::CallUpwards(std::string_view method, const Value& argument, Receiver receiver) {
    // The whole line is gathered and held before the first call, so a receiver may move or end
    // objects without breaking the climb. A receiver does not stop it: the nodes above are called
    // too.
    std::vector<Ref<SceneObject>> line;
    for (const Transform* node = _transform; node; node = node->_parent) line.emplace_back(node->_object);
    bool received = false;
    for (const Ref<SceneObject>& object : line) CallOn(*object, method, argument, received);
    if (!received && receiver == Receiver::Required)
        Log::Write(LogKind::Error, this, "nobody at {0} or above has a method {1}", Path(), method);
}

namespace {

template <class Test> SceneObject* FindActive(const Transform& node, const Test& test) {
    SceneObject& object = node.GetSceneObject();
    // Cuts off the subtree, since nothing below an inactive node is active.
    if (!object.ActiveInHierarchy()) return nullptr;
    if (test(object)) return &object;
    for (int32_t i = 0; i < node.ChildCount(); ++i)
        if (SceneObject* found = FindActive(node.Child(i), test)) return found;
    return nullptr;
}

} // namespace

SceneObject* SceneObject::Find(std::string_view nameOrPath) {
    const size_t slash = nameOrPath.find('/');
    const std::string_view name = nameOrPath.substr(0, slash);
    const uint32_t hash = Lifecycle::HashOf(name);
    const auto isNamed = [&](const SceneObject& object) {
        // Comparing hashes rules out most objects cheaply; the name then decides between equal
        // hashes.
        return Lifecycle::NameHashOf(object) == hash && object.Name() == name;
    };
    for (const Ref<Scene>& scene : Lifecycle::LoadedScenes()) {
        for (Transform* root : scene->_roots) {
            if (slash == std::string_view::npos) {
                if (SceneObject* found = FindActive(*root, isNamed)) return found;
            } else if (isNamed(*root->_object)) {
                // For "A/B/C" only roots named A count, and FindChild gets "B/C". It may return an
                // inactive child, hence the check after it; the search then goes on, as another
                // root may bear the same name.
                Transform* found = root->FindChild(nameOrPath.substr(slash + 1));
                if (found && found->_object->_active) return found->_object;
            }
        }
    }
    return nullptr;
}

SceneObject* SceneObject::FindWithTag(std::string_view tag) {
    for (const Ref<Scene>& scene : Lifecycle::LoadedScenes())
        for (Transform* root : scene->_roots)
            if (SceneObject* found = FindActive(*root, [&](const SceneObject& object) { return object._tag == tag; }))
                return found;
    return nullptr;
}

std::vector<SceneObject*> SceneObject::FindAllWithTag(std::string_view tag) {
    std::vector<SceneObject*> all;
    for (const Ref<Scene>& scene : Lifecycle::LoadedScenes())
        for (Transform* root : scene->_roots)
            FindActive(*root, [&](SceneObject& object) {
                if (object._tag == tag) all.push_back(&object);
                // Always refusing makes FindActive visit every active node, so it serves as a
                // plain walk.
                return false;
            });
    return all;
}

// Two passes: first all nodes with their components, then the fields, since they refer to each other.
SceneObject& SceneObject::Copy(const SceneObject& source, const CopyPlace& place) {
    const std::vector<Transform*> originals = source.GetTransform().AllBelow();
    for (Transform* node : originals) {
        // The list is copied because the callback may add or remove components.
        const std::vector<Ref<Component>> components = node->_object->_components;
        for (const Ref<Component>& component : components)
            Lifecycle::Guard(*component, "OnBeforeSerialize", [&] { component->OnBeforeSerialize(); });
    }
    struct Pair {
        Component* From;
        Component* To;
    };
    std::vector<Pair> pairs;
    for (Transform* node : originals) {
        const SceneObject& from = *node->_object;
        SceneObject& to = NewObject<SceneObject>();
        to.SetName(from.Name());
        to._layer = from._layer;
        to._tag = from._tag;
        to._activeSelf = from._activeSelf;
        to._assets = from._assets;
        // The mark leads from original to copy while the tree is rebuilt; the parent links below
        // are found through it.
        Lifecycle::SetTwin(from, &to);
        for (const Ref<Component>& component : from._components) {
            const ObjectClass& type = *component->_class;
            Ref<Component> made = type.Make ? As<Component>(type.Make()) : Ref<Component>();
            if (!made) {
                Log::Write(LogKind::Error, &source, "{0} has a {1}, which is not registered: the copy goes without it",
                           from.Path(), type.Name);
                continue;
            }
            made->_object = &to;
            made->_class = &type;
            made->_enabled = component->_enabled;
            Lifecycle::SetTwin(*component, made.get());
            pairs.push_back({component.get(), made.get()});
            to._components.push_back(std::move(made));
        }
        // The transform stands first in each list, so the copy's first component is its transform
        // too.
        Transform& twin = static_cast<Transform&>(*to._components.front());
        to._transform = &twin;
        twin._localPosition = node->_localPosition;
        twin._localRotation = node->_localRotation;
        twin._localScale = node->_localScale;
        if (node == originals.front()) continue;
        // Needs the parent's twin to exist, so parents must come before their children in
        // originals. The top node is skipped above, as Enter places it later.
        twin._parent = static_cast<Transform*>(Lifecycle::Twin(*node->_parent));
        twin._parent->_children.push_back(&twin);
    }
    SceneObject& copy = *static_cast<SceneObject*>(Lifecycle::Twin(source));
    for (const Pair& pair : pairs) CopyObjectFields(*pair.From, *pair.To);
    // The marks go once the fields are copied and before OnAfterDeserialize runs, so a copy
    // started from there meets none of them.
    for (Transform* node : originals) {
        Lifecycle::SetTwin(*node->_object, nullptr);
        for (const Ref<Component>& component : node->_object->_components) Lifecycle::SetTwin(*component, nullptr);
    }
    copy.SetName(source.Name() + "(Clone)");
    for (const Pair& pair : pairs)
        Lifecycle::Guard(*pair.To, "OnAfterDeserialize", [&] { pair.To->OnAfterDeserialize(); });

    // The place comes before the first callback: trails and bubbles start where they belong.
    const Transform& original = source.GetTransform();
    copy._transform->Enter(place.Parent, place.Home ? place.Home : &Lifecycle::ActiveScene());
    copy._transform->OnParentChanged();
    // Without a given position and with no parent on either side, local and world place agree and
    // nothing is to be done. A source at local (1,0,0) below an unturned, unscaled parent at
    // (5,0,0) gives a root copy at (6,0,0).
    if (place.KeepWorld && (place.Position || original._parent || place.Parent))
        copy._transform->SetPositionAndRotation(place.Position ? *place.Position : original.Position(),
                                                place.Rotation ? *place.Rotation : original.Rotation());
    // The whole copy is injected before Refresh puts its active state into effect.
    for (const Pair& pair : pairs) Lifecycle::Inject(*pair.To);
    Lifecycle::Refresh(copy);
    return copy;
}

void CastTable::Add(const std::type_info* type, ptrdiff_t distance) {
    _rest[type] = distance;
    // The four quick entries are overwritten in turn: the fifth class takes the place of the
    // first, which is then found through _rest.
    _entries[_next++ % _entries.size()] = {type, distance};
}

// Null means the class was never asked about, unlike a stored None, which means the cast is known
// to fail. The pointer stays valid when the map grows, as unordered_map does not move its
// elements.
const ptrdiff_t* CastTable::FindInRest(const std::type_info* type) const {
    const auto found = _rest.find(type);
    return found == _rest.end() ? nullptr : &found->second;
}

} // namespace orvanta
