#pragma once
#include "engine/base/Fwd.h"

namespace orvanta {

struct HandleCell { // what handles look through; it outlives the object
    RefCounted* object;
    int32_t users;
    HandleCell* next;
};

// The base of all that several places hold. Its count starts at 1, the reference of its maker: New hands that one to
// the Ref, an object on the stack keeps it. So make shared objects with New, never with `Ref<T>(new T)`, which leaks;
// and `Ref self(this)` is safe in a constructor. Main thread only.
class RefCounted {
public:
    RefCounted(const RefCounted&) {} // a copy starts a count and a life of its own
    RefCounted& operator=(const RefCounted&) { return *this; }
    bool IsDestroyed() const { return _destroyed; }
    int32_t References() const { return _references; }
    bool HasHandles() const; // some handle still looks at it

protected:
    RefCounted() = default;
    virtual ~RefCounted();
    void MarkDestroyed();                 // handles read none from now on; the memory goes with the last Ref
    void TakeHandles(RefCounted& former); // those to `former`, an object of the same class, read this one from now on

private:
    friend struct RefAccess;
    void Delete();

    int32_t _references = 1;
    bool _destroyed = false;
    HandleCell* _cells = nullptr;
};

struct RefAccess { // for the templates below
    static void Add(RefCounted* object) {
        if (object) ++object->_references;
    }
    static void Release(RefCounted* object) {
        if (object && --object->_references == 0) object->Delete();
    }
    static HandleCell* CellOf(RefCounted* object); // with one more user; none for none
    static void Leave(HandleCell* cell) {
        if (cell && --cell->users == 0) delete cell;
    }
    [[noreturn]] static void RaiseMissing(const HandleCell* cell, const std::type_info& type);
};

// The counted part of an object that may be seen through an interface; none when it has no such part.
template <class T> RefCounted* CountedPart(T* object) {
    auto* plain = const_cast<std::remove_cv_t<T>*>(object);
    if constexpr (std::is_convertible_v<decltype(plain), RefCounted*>)
        return plain;
    else if constexpr (std::is_polymorphic_v<T>)
        return dynamic_cast<RefCounted*>(plain);
    else
        return nullptr;
}

inline void intrusive_ptr_add_ref(RefCounted* object) {
    RefAccess::Add(object);
}
inline void intrusive_ptr_release(RefCounted* object) {
    RefAccess::Release(object);
}

// Keeps an object, or an interface of a counted one: the count is found by a cast across.
template <class T> class Ref {
public:
    using element_type = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object, bool add = true) : _object(object) {
        if (add) RefAccess::Add(CountedPart(_object));
    }
    Ref(const Ref& other) : Ref(other._object) {}
    Ref(Ref&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    template <class Other>
        requires std::is_convertible_v<Other*, T*>
    Ref(const Ref<Other>& other) : Ref(other.get()) {}
    template <class Other>
        requires std::is_convertible_v<Other*, T*>
    Ref(Ref<Other>&& other) noexcept : _object(other.detach()) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }
    ~Ref() {
        if (_object) RefAccess::Release(CountedPart(_object));
    }

    T* get() const { return _object; }
    T& operator*() const { return *_object; }
    T* operator->() const { return _object; }
    explicit operator bool() const { return _object != nullptr; }
    void reset() { *this = Ref(); }
    T* detach() { return std::exchange(_object, nullptr); }

    template <class Other> bool operator==(const Ref<Other>& other) const { return _object == other.get(); }
    bool operator==(const T* other) const { return _object == other; }
    bool operator==(std::nullptr_t) const { return !_object; }
    auto operator<=>(const Ref& other) const { return std::compare_three_way()(_object, other._object); }

private:
    T* _object = nullptr;
};
template <class T> Ref(T*) -> Ref<T>;

template <class T, class... Args> Ref<T> New(Args&&... args) {
    return Ref<T>(new T(std::forward<Args>(args)...), false);
}

template <class T> T* As(RefCounted* from) {
    return dynamic_cast<T*>(from);
}
template <class T, class From> Ref<T> As(const Ref<From>& from) {
    return Ref<T>(dynamic_cast<T*>(from.get()));
}

// Looks at an object, never keeps it.
template <class T> class Handle {
public:
    Handle() = default;
    Handle(T* object) : _cell(RefAccess::CellOf(CountedPart(object))) {}
    template <class Derived>
        requires std::is_convertible_v<Derived*, T*>
    Handle(const Ref<Derived>& object) : Handle(object.get()) {}
    template <class Derived>
        requires std::is_convertible_v<Derived*, T*>
    Handle(const Handle<Derived>& other) : _cell(other._cell) {
        if (_cell) ++_cell->users;
    }
    Handle(const Handle& other) : _cell(other._cell) {
        if (_cell) ++_cell->users;
    }
    Handle(Handle&& other) noexcept : _cell(std::exchange(other._cell, nullptr)) {}
    Handle& operator=(Handle other) noexcept {
        std::swap(_cell, other._cell);
        return *this;
    }
    ~Handle() { RefAccess::Leave(_cell); }

    T* Get() const { // none when never set, destroyed or freed
        if (!_cell) return nullptr;
        if constexpr (std::is_convertible_v<T*, const RefCounted*>)
            return static_cast<T*>(_cell->object);
        else
            return dynamic_cast<T*>(_cell->object);
    }
    explicit operator bool() const { return _cell && _cell->object; }
    T* operator->() const { // raises MissingObjectError instead of touching nothing
        if (!*this) RefAccess::RaiseMissing(_cell, typeid(T));
        return Get();
    }
    T& operator*() const { return *operator->(); }
    bool IsLost() const { return _cell && !_cell->object; } // set once, destroyed since
    Ref<T> Lock() const { return Ref<T>(Get()); }
    bool operator==(const Handle& other) const { return Target() == other.Target(); }
    bool operator==(const T* other) const { return Get() == other; }

private:
    template <class Other> friend class Handle;
    RefCounted* Target() const { return _cell ? _cell->object : nullptr; }

    HandleCell* _cell = nullptr;
};

} // namespace orvanta

template <class T> struct std::hash<orvanta::Ref<T>> {
    size_t operator()(const orvanta::Ref<T>& object) const { return std::hash<T*>()(object.get()); }
};
