#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"

namespace orvanta {

enum class Search : int32_t { ActiveOnly, WithInactive };
enum class Receiver : int32_t { Optional, Required };

// Component -> T (a class, a base class or an interface), worked out once for each exact class.
template <class T> void* CastComponent(Component& component);

class SceneObject : public Object {
public:
    ~SceneObject() override;
    static SceneObject& Create(std::string_view name, Transform* parent = nullptr);

    // T is SceneObject, or a component: then its whole object is copied and the copy's component returned.
    template <class T> static T* Instantiate(const T& source); // no parent, the source's world place
    template <class T> static T* Instantiate(const T& source, const Vector3& position, const Quaternion& rotation);
    template <class T> static T* Instantiate(const T& source, Transform& parent, bool keepWorld = false);

    void SetName(std::string_view name) override;
    int64_t SizeInMemory() const override; // with its components and all below
    bool ActiveSelf() const { return _activeSelf; }
    void SetActive(bool active);
    bool ActiveInHierarchy() const { return _active; }
    uint32_t Activations() const { return _activations; } // how often it became active in the hierarchy
    int32_t Layer() const { return _layer; }
    void SetLayer(int32_t layer);      // this object alone
    void SetLayerOfAll(int32_t layer); // and all below, inactive ones too
    const std::string& Tag() const { return _tag; }
    void SetTag(std::string_view tag);
    Transform& GetTransform() const;
    Scene& GetScene() const;
    CancellationToken DestroyToken();
    bool IsTemplate() const;  // loaded to be copied: never woken, shown or stepped
    std::string Path() const; // names from the root down, joined by "/"
    void KeepAcrossScenes();  // takes it to the scene root

    template <class T> T& AddComponent();
    Component* AddComponent(const ClassInfo& type); // none when it is no component or cannot be made
    template <class T> T& GetOrAddComponent();

    // T is a class, a base class or an interface.
    template <class T> T* GetComponent() const;
    template <class T> std::vector<T*> GetComponents() const;
    template <class T> T* GetComponentBelow(Search search) const; // itself first, depth first
    template <class T> std::vector<T*> GetComponentsBelow(Search search) const;
    template <class T> T* GetComponentAbove() const; // itself first, then the nearest

    // Calls the described method of that name on every component that has one.
    void CallByName(std::string_view method, const Value& argument = {});
    void CallUpwards(std::string_view method, const Value& argument = {}, Receiver receiver = Receiver::Optional);

    // In all loaded scenes, scene by scene, each in the order of its tree.
    static SceneObject* Find(std::string_view nameOrPath); // active ones
    static SceneObject* FindWithTag(std::string_view tag); // active ones
    static std::vector<SceneObject*> FindAllWithTag(std::string_view tag);
    template <class T> static T* FindComponent(Search search);
    template <class T> static std::vector<T*> FindComponents(Search search);

private:
    friend class Component;
    friend class Lifecycle;
    friend class Scene;
    friend class Transform;
    template <class T, class... Args> friend Ref<T> New(Args&&... args);
    using Cast = void* (*)(Component&);
    using Found = std::vector<void*>; // answers of a Cast

    SceneObject();
    struct CopyPlace {
        Transform* Parent = nullptr;
        Scene* Home = nullptr; // without a parent; none: the active scene
        bool KeepWorld = false;
        const Vector3* Position = nullptr;
        const Quaternion* Rotation = nullptr;
    };
    static SceneObject& Make(std::string_view name, Transform* parent, Scene* home);
    static SceneObject& Copy(const SceneObject& source, const CopyPlace& place);
    template <class T> static T* TwinIn(const T& source, SceneObject& copy);
    Component& Attach(Ref<Component> component);
    int32_t IndexOf(const Component& component) const;
    Component* ComponentAt(int32_t index) const;
    void* First(Cast cast) const;
    void All(Cast cast, Found& found) const;
    void* FirstBelow(Cast cast, Search search) const;
    void AllBelow(Cast cast, Search search, Found& found) const;
    void* FirstAbove(Cast cast) const;
    static void* FirstAnywhere(Cast cast, Search search);
    static void AllAnywhere(Cast cast, Search search, Found& found);
    template <class T> static std::vector<T*> Typed(const Found& found);

    std::vector<Ref<Component>> _components; // the transform first
    Transform* _transform = nullptr;
    Scene* _scene = nullptr; // of a root
    std::string _tag;
    CancellationSource _end;
    Ref<RefCounted> _assets; // keeps what its template came with
    int32_t _layer = 0;
    bool _activeSelf = true;
    uint32_t _activations = 0;
    bool _active = false; // it and all above
    BOOST_DESCRIBE_CLASS(SceneObject, (), (SetActive, SetName, SetLayer, SetLayerOfAll, SetTag), (), ())
    bool _isAsleep = false; // a root whose scene is still being prepared
    bool _hasEnded = false;
};

std::string PathOf(const Handle<SceneObject>& object); // "" for none

class CastTable { // exact class -> distance from the component to what was asked for
public:
    static constexpr ptrdiff_t None = PTRDIFF_MIN;
    const ptrdiff_t* Find(const std::type_info* type) const {
        for (const Entry& entry : _entries)
            if (entry.Type == type) return &entry.Distance;
        return FindInRest(type);
    }
    void Add(const std::type_info* type, ptrdiff_t distance);

private:
    struct Entry {
        const std::type_info* Type = nullptr;
        ptrdiff_t Distance = None;
    };
    const ptrdiff_t* FindInRest(const std::type_info* type) const;

    std::array<Entry, 4> _entries{}; // the latest askers; all of them are in _rest
    uint32_t _next = 0;
    std::unordered_map<const std::type_info*, ptrdiff_t> _rest;
};

template <class T> void* CastComponent(Component& component) {
    if constexpr (std::is_same_v<T, Component>) {
        return &component;
    } else {
        static CastTable table;
        const std::type_info* type = &typeid(component);
        char* start = reinterpret_cast<char*>(&component);
        if (const ptrdiff_t* known = table.Find(type)) return *known == CastTable::None ? nullptr : start + *known;
        T* cast = dynamic_cast<T*>(&component);
        table.Add(type, cast ? reinterpret_cast<char*>(cast) - start : CastTable::None);
        return cast;
    }
}

template <class T> T* SceneObject::TwinIn(const T& source, SceneObject& copy) {
    if constexpr (std::is_same_v<T, SceneObject>) {
        return &copy;
    } else {
        Component* twin = copy.ComponentAt(source.GetSceneObject().IndexOf(source));
        return twin ? static_cast<T*>(CastComponent<T>(*twin)) : nullptr;
    }
}

template <class T> const SceneObject& ObjectOf(const T& source) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return source;
    else
        return source.GetSceneObject();
}

template <class T> T* SceneObject::Instantiate(const T& source) {
    return TwinIn(source, Copy(ObjectOf(source), {.KeepWorld = true}));
}

template <class T> T* SceneObject::Instantiate(const T& source, const Vector3& position, const Quaternion& rotation) {
    return TwinIn(source, Copy(ObjectOf(source), {.KeepWorld = true, .Position = &position, .Rotation = &rotation}));
}

template <class T> T* SceneObject::Instantiate(const T& source, Transform& parent, bool keepWorld) {
    return TwinIn(source, Copy(ObjectOf(source), {.Parent = &parent, .KeepWorld = keepWorld}));
}

template <class T> T& SceneObject::AddComponent() {
    return static_cast<T&>(Attach(New<T>()));
}

template <class T> T& SceneObject::GetOrAddComponent() {
    T* present = GetComponent<T>();
    return present ? *present : AddComponent<T>();
}

template <class T> T* SceneObject::GetComponent() const {
    return static_cast<T*>(First(&CastComponent<T>));
}

template <class T> T* SceneObject::GetComponentBelow(Search search) const {
    return static_cast<T*>(FirstBelow(&CastComponent<T>, search));
}

template <class T> T* SceneObject::GetComponentAbove() const {
    return static_cast<T*>(FirstAbove(&CastComponent<T>));
}

template <class T> T* SceneObject::FindComponent(Search search) {
    return static_cast<T*>(FirstAnywhere(&CastComponent<T>, search));
}

template <class T> std::vector<T*> SceneObject::Typed(const Found& found) {
    std::vector<T*> typed(found.size());
    for (size_t i = 0; i < found.size(); ++i) typed[i] = static_cast<T*>(found[i]);
    return typed;
}

template <class T> std::vector<T*> SceneObject::GetComponents() const {
    Found found;
    All(&CastComponent<T>, found);
    return Typed<T>(found);
}

template <class T> std::vector<T*> SceneObject::GetComponentsBelow(Search search) const {
    Found found;
    AllBelow(&CastComponent<T>, search, found);
    return Typed<T>(found);
}

template <class T> std::vector<T*> SceneObject::FindComponents(Search search) {
    Found found;
    AllAnywhere(&CastComponent<T>, search, found);
    return Typed<T>(found);
}

template <class T> T* Component::GetComponent() const {
    return GetSceneObject().GetComponent<T>();
}

} // namespace orvanta
