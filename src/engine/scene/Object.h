#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

// What registration notes about a class; defined in Fields.h, which every file with a Registered<T> line includes.
template <class T> struct ObjectClassOf;

// Scene objects, components and assets: what lives until it is destroyed.
class Object : public RefCounted {
public:
    static constexpr bool IsData = false; // described for templates, not to be written out wherever it is mentioned
    ~Object() override;

    int32_t InstanceId() const { return _instanceId; } // even, unique among the living, fixed for life
    virtual const std::string& Name() const;           // a component answers with its scene object's name
    virtual void SetName(std::string_view name);
    bool IsEnding() const { return _isEnding; } // DestroyObject was called, its end is still to come
    virtual int64_t SizeInMemory() const;       // an honest estimate in bytes, for debug reports

    virtual void OnBeforeSerialize() {}  // on the source, before its fields are copied or written
    virtual void OnAfterDeserialize() {} // on the new one, when all its fields are filled

    // Asked once by the registration of each class.
    template <class T> static uint32_t TraitsOf() { return ObjectClassOf<T>::Id(); }

protected:
    Object();
    Object(const Object& other); // a life, an id and an end of its own

    virtual void OnUnload() {} // assets: give back what lies outside the object; called once

private:
    friend class Lifecycle;
    friend class Transform;
    template <class T, class... Args> friend T& NewObject(Args&&... args);

    void LiveUntilDestroyed();
    void LetGo(); // of itself

    std::string _name;
    Object* _nextAlive = nullptr; // an object holds a reference to itself until it is destroyed
    Object* _previousAlive = nullptr;
    Object* _twin = nullptr; // its counterpart while a tree is being copied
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
