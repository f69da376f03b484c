#pragma once
// For .cpp files: binding and making classes is slow to compile.

#include "engine/base/Log.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

namespace services {

// Stands for any service that a constructor of Made asks for.
template <class Made> struct Argument {
    Container* container;
    template <class S>
        requires(std::is_class_v<S> && !std::is_same_v<std::remove_const_t<S>, Made>)
    operator S&() const;
};
template <class Made, size_t> using ArgumentAt = Argument<Made>;

template <class Made, class... Given, size_t... Places> constexpr bool IsMadeWith(std::index_sequence<Places...>) {
    return std::is_constructible_v<Made, Given..., ArgumentAt<Made, Places>...>;
}

// How many services a constructor takes behind the given arguments; -1: none fits, or the class is abstract.
template <class Made, size_t Count, class... Given> constexpr int32_t CountServices() {
    if constexpr (std::is_abstract_v<Made> || Count > 48)
        return -1;
    else if constexpr (IsMadeWith<Made, Given...>(std::make_index_sequence<Count>()))
        return Count;
    else
        return CountServices<Made, Count + 1, Given...>();
}
template <class Made, class... Given> constexpr int32_t serviceCount = CountServices<Made, 0, Given...>();

template <class T> const void* KeyOf() {
    static char key;
    return &key;
}

template <class T> constexpr bool needsNoBinding = std::is_same_v<T, LoggerFactory>;
template <class T, class... Args> constexpr bool needsNoBinding<Factory<T, Args...>> = true;
template <class T> constexpr bool needsNoBinding<Lazy<T>> = true;
template <class T> constexpr bool needsNoBinding<LoggerOf<T>> = true;

// A class whose owner calls Container::Inject itself, later, says so: static constexpr bool InjectedByOwner = true;
template <class T> constexpr bool isInjectedByOwner = requires { requires T::InjectedByOwner; };

template <class T> void CallConstructs(Container& container, T& object);

// A plain function and its object. A capturing lambda for each service would take twice as long to compile.
template <class... Args> struct Step {
    void (*run)(void* object, Args...) = nullptr;
    void* object = nullptr;
    explicit operator bool() const { return run; }
    void operator()(Args... args) const { run(object, args...); }
};

std::shared_ptr<void> Owner(void* object, void (*end)(void* object));
void Register(std::string_view name, void (*bind)(Container&));

} // namespace services

class BoundBase { // one service, whatever its type
public:
    virtual ~BoundBase() = default;

protected:
    friend class Container;
    explicit BoundBase(std::string_view name) : _name(name) {}

    std::string_view _name;
    services::Step<Container&> _make;       // sets the object and what comes after it
    std::function<void(Container&)> _maker; // does so instead, where the binding says how
    void* _object = nullptr;
    std::shared_ptr<void> _owner;
    services::Step<Container&> _inject;
    std::function<void()> _created;
    services::Step<> _initialize;
    services::Step<std::vector<Task<>>&> _dispose;
    bool _isBeingMade = false;
    bool _isEager = false;
    bool _hasLifecycle = false;
};

template <class T> class Bound : public BoundBase {
public:
    template <class... Interfaces> Bound& As(); // the same object under these types too
    template <class Made> Bound& To() {         // what to build when T is asked for
        _maker = nullptr;
        _make = {[](void* self, Container& container) { static_cast<Bound*>(self)->MakeWithServices<Made>(container); },
                 this};
        return *this;
    }
    Bound& Instance(T& ready) { // belongs to the caller
        _maker = [this, &ready](Container&) { Keep(ready, nullptr); };
        return *this;
    }
    Bound& From(std::function<std::unique_ptr<T>(Container&)> make) {
        _maker = [this, make = std::move(make)](Container& container) {
            std::shared_ptr<T> made = make(container);
            if (made) Keep(*made, made);
        };
        return *this;
    }
    Bound& FromScene(std::function<Ref<T>(Container&)> make) { // a component: the container keeps a Ref
        _maker = [this, make = std::move(make)](Container& container) {
            auto made = std::make_shared<Ref<T>>(make(container));
            if (!*made) return;
            Keep(**made, made);
            // The scene has injected the object already.
            _inject = {};
        };
        return *this;
    }
    Bound& Eager() {
        _isEager = true;
        return *this;
    }
    Bound& WithLifecycle() { // eager; Initialize() and Dispose() are called
        _hasLifecycle = true;
        return Eager();
    }
    Bound& OnCreated(std::function<void(T&)> action) {
        _created = [this, action = std::move(action)] { action(*static_cast<T*>(_object)); };
        return *this;
    }

private:
    friend class Container;
    explicit Bound(Container& container) : BoundBase(TypeName<T>()), _container(container) { To<T>(); }

    template <class Interface> static void* Cast(void* object) {
        T* known = static_cast<T*>(object);
        if constexpr (std::is_convertible_v<T*, Interface*>)
            return static_cast<Interface*>(known);
        else
            return dynamic_cast<Interface*>(known);
    }
    template <class Made> void MakeWithServices(Container& container);
    template <class Made> void Keep(Made& made, std::shared_ptr<void> owner);

    Container& _container;
};

// The program's services. Each is one object, made at its first request from its constructor's parameters: references
// to services, Factory<...>&, Lazy<...>&, LoggerOf<Own>&, Logger&, Container&. Parameters with defaults keep them.
class Container {
public:
    Container();
    Container(const Container&) = delete;
    ~Container(); // services go last made first

    template <class T> Bound<T>& Bind() { // one object; binding it again changes the first binding
        BoundBase* bound = BindingOf(services::KeyOf<T>());
        if (!bound) Own(services::KeyOf<T>(), bound = new Bound<T>(*this));
        return static_cast<Bound<T>&>(*bound);
    }
    template <class T> T& Get() {
        T* found = Find<T>();
        if (!found) RaiseMissing(TypeName<T>());
        return *found;
    }
    template <class T> T* Find() { // none when nothing is bound
        if constexpr (std::is_same_v<T, Container>)
            return this;
        else if constexpr (std::is_same_v<T, Logger>)
            return GlobalLogger();
        else {
            if constexpr (services::needsNoBinding<T>) {
                if (!IsBound(services::KeyOf<T>())) Bind<T>();
            }
            return static_cast<T*>(Resolve(services::KeyOf<T>()));
        }
    }
    // New at each call: these arguments first, then services.
    template <class T, class... Args> Ref<T> Make(Args&&... args) {
        constexpr int32_t count = services::serviceCount<T, Args&&...>;
        static_assert(count >= 0, "no constructor takes these arguments first and services after them");
        Ref<T> made(Build<T>(std::make_index_sequence<count>(), std::forward<Args>(args)...), false);
        if constexpr (!services::isInjectedByOwner<T>) services::CallConstructs(*this, *made);
        return made;
    }
    void BindRegistered();           // every RegisteredService, sorted by name
    void Inject(RefCounted& object); // its Construct methods, base class first, as its registration knows them
    void Install();                  // eager services, then every Initialize
    Task<> Dispose();                // every Dispose, last made first; the services go with the container

    template <class T, size_t... Places, class... Given> T* Build(std::index_sequence<Places...>, Given&&... given) {
        return new T(std::forward<Given>(given)..., services::ArgumentAt<T, Places>{this}...);
    }

private:
    template <class T> friend class Bound;
    struct Tables; // what the services are kept in

    bool IsBound(const void* key) const;
    BoundBase* BindingOf(const void* key) const; // none for a further type of another binding
    void Own(const void* key, BoundBase* binding);
    void Alias(const void* key, BoundBase& binding, void* (*cast)(void*));
    Logger* GlobalLogger();
    void* Resolve(const void* key);
    void Create(BoundBase& binding);
    void Release();
    [[noreturn]] void RaiseMissing(std::string_view name) const;
    std::string Chain(std::string_view last) const; // who is being made for whom

    std::unique_ptr<Tables> _tables;
};

// Makes a new T at each call: the caller's arguments first, services after them. Needs no binding.
template <class T, class... Args> class Factory {
public:
    explicit Factory(Container& container) : _container(container) {}
    Ref<T> Create(Args... args) {
        if (_make) return _make(_container, std::forward<Args>(args)...);
        if constexpr (services::serviceCount<T, Args&&...> >= 0)
            return _container.template Make<T>(std::forward<Args>(args)...);
        else if constexpr (std::is_default_constructible_v<T>)
            return _container.template Make<T>(); // a class declared ahead of its constructor
        else
            throw InvalidOperationError("The factory of " + std::string(TypeName<T>()) + " has nothing to make");
    }
    void SetMake(std::function<Ref<T>(Container&, Args...)> make) { _make = std::move(make); } // a subclass, a template

private:
    Container& _container;
    std::function<Ref<T>(Container&, Args...)> _make;
};

template <class T> class Lazy { // resolved at the first use: breaks a circle
public:
    explicit Lazy(Container& container) : _container(container) {}
    T& Get() {
        if (!_service) _service = &_container.template Get<T>();
        return *_service;
    }

private:
    Container& _container;
    T* _service = nullptr;
};

namespace services {

template <class Made>
template <class S>
    requires(std::is_class_v<S> && !std::is_same_v<std::remove_const_t<S>, Made>)
Argument<Made>::operator S&() const {
    return container->Get<std::remove_const_t<S>>();
}

template <class C, class R, class... Services>
void CallConstruct(Container& container, C& object, R (C::*method)(Services...)) {
    (object.*method)(container.Get<std::remove_cvref_t<Services>>()...);
}
template <class C, class R, class... Services> C* ClassOf(R (C::*)(Services...));

// Calls the Construct methods of a class and of the bases that it describes, theirs first. They must be public.
template <class T> void CallConstructs(Container& container, T& object) {
    constexpr bool isDescribed = boost::describe::has_describe_bases<T>::value;
    if constexpr (isDescribed) {
        using Bases = boost::describe::describe_bases<T, boost::describe::mod_any_access>;
        boost::mp11::mp_for_each<Bases>(
            [&](auto base) { CallConstructs<typename decltype(base)::type>(container, object); });
    }
    if constexpr (requires { &T::Construct; }) {
        using Declaring = std::remove_pointer_t<decltype(ClassOf(&T::Construct))>;
        if constexpr (std::is_same_v<Declaring, T>)
            CallConstruct(container, object, &T::Construct);
        else if constexpr (!isDescribed)
            CallConstructs<Declaring>(container, object);
    }
}

} // namespace services

template <class T> template <class... Interfaces> Bound<T>& Bound<T>::As() {
    (_container.Alias(services::KeyOf<Interfaces>(), *this, &Cast<Interfaces>), ...);
    return *this;
}

template <class T> template <class Made> void Bound<T>::MakeWithServices(Container& container) {
    constexpr int32_t count = services::serviceCount<Made>;
    if constexpr (count < 0) {
        throw InvalidOperationError(std::string(TypeName<Made>()) + " has no constructor that takes services alone");
    } else if constexpr (std::is_convertible_v<Made*, RefCounted*>) {
        Made* made = container.Build<Made>(std::make_index_sequence<count>());
        Keep(*made, services::Owner(made, [](void* object) { Ref<Made> last(static_cast<Made*>(object), false); }));
    } else {
        Made* made = container.Build<Made>(std::make_index_sequence<count>());
        Keep(*made, services::Owner(made, [](void* object) { delete static_cast<Made*>(object); }));
    }
}

template <class T> template <class Made> void Bound<T>::Keep(Made& made, std::shared_ptr<void> owner) {
    _object = static_cast<T*>(&made);
    _owner = std::move(owner);
    if constexpr (!services::isInjectedByOwner<Made>) {
        _inject = {[](void* object, Container& from) { services::CallConstructs(from, *static_cast<Made*>(object)); },
                   &made};
    }
    if constexpr (requires { made.Initialize(); })
        _initialize = {[](void* object) { (void)static_cast<Made*>(object)->Initialize(); }, &made};
    _dispose.object = &made;
    _dispose.run = [](void* object, std::vector<Task<>>& ends) {
        [[maybe_unused]] Made* service = static_cast<Made*>(object);
        if constexpr (requires { Task<>(service->Dispose()); })
            ends.push_back(service->Dispose());
        else if constexpr (requires { service->Dispose(); })
            service->Dispose();
        if constexpr (requires { service->DisposeAsync(); }) ends.push_back(service->DisposeAsync());
    };
}

// Beside the definition of a service that is made at its first request, with the interfaces that it also serves as:
//     static const RegisteredService<TopHelper> service;
// Eager services never register themselves: they start in the order of their bindings, which is not the linker's.
template <class T, class... Interfaces> struct RegisteredService {
    RegisteredService() {
        services::Register(TypeName<T>(),
                           [](Container& container) { container.Bind<T>().template As<Interfaces...>(); });
    }
};

} // namespace orvanta
