#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

// What registration notes about a class; defined in Fields.h, which every file with a Registered<T> line includes.
template <class T> struct ObjectClassOf;

// Scene objects, components and assets: what lives until it is destroyed.
class Object : public RefCounted {
public:
    // It is described for templates, and not to be written out wherever it is mentioned.
    static constexpr bool IsData = false;
    ~Object() override;

    // The id is even, unique among the living, and fixed for life.
    int32_t InstanceId() const { return _instanceId; }
    virtual const std::string& Name() const;
    virtual void SetName(std::string_view name);
    // DestroyObject was called, and its end is still to come.
    bool IsEnding() const { return _isEnding; }
    // Gives an honest estimate in bytes, for debug reports.
    virtual int64_t SizeInMemory() const;

    // Runs on the source, before its fields are copied or written.
    virtual void OnBeforeSerialize() {}
    // Runs on the new one, when all its fields are filled.
    virtual void OnAfterDeserialize() {}

    // Asked once by the registration of each class.
    template <class T> static uint32_t TraitsOf() { return ObjectClassOf<T>::Id(); }

protected:
    Object();
    // The copy has a life, an id and an end of its own.
    Object(const Object& other);

    // Assets give back here what lies outside the object. It is called once.
    virtual void OnUnload() {}

private:
    friend class Lifecycle;
    friend class Transform;
    template <class T, class... Args> friend T& NewObject(Args&&... args);

    void LiveUntilDestroyed();
    void LetGo();

    std::string _name;
    // An object holds a reference to itself until it is destroyed.
    Object* _nextAlive = nullptr;
    Object* _previousAlive = nullptr;
    Object* _twin = nullptr;
    int32_t _instanceId;
    uint32_t _nameHash = 0;
    bool _isEnding = false;
};

// An asset made by code: lives until DestroyObject.
template <class T, class... Args> T& NewObject(Args&&... args) {
    Ref<T> object = New<T>(std::forward<Args>(args)...);
    static_cast<Object&>(*object).LiveUntilDestroyed();
    return *object;
}

// Takes it out of the scene at once; it ends, with its callbacks, at one point of the frame after the late updates.
// None, or asked before: nothing happens.
void DestroyObject(Object* object);
template <class T> void DestroyObject(const Handle<T>& object) {
    DestroyObject(object.Get());
}

} // namespace orvanta
