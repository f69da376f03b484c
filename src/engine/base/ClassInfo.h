#pragma once
#include "engine/base/Container.h"
#include "engine/base/Describe.h"

namespace orvanta {

// A class at run time: a key, a thing to make, a table of callable names. Which class derives from which is known for
// every class; making, calling and traits need a `Registered` beside it.
class ClassInfo {
public:
    template <class T> static const ClassInfo& Of() {
        static const ClassInfo& info = Entry(typeid(T));
        return info;
    }
    static const ClassInfo& Of(const RefCounted& object); // its exact class
    static const ClassInfo* Named(std::string_view name); // exact, case-sensitive; none when not registered

    std::string_view Name() const { return _name; }
    std::string_view FullName() const { return _fullName; }
    bool IsA(const ClassInfo& other) const; // the same, or derived from it
    // What a base class noted about it, else 0: template <class T> static uint32_t TraitsOf();
    uint32_t Traits() const { return _traits; }
    Ref<RefCounted> Make(Container& container) const;      // none for an abstract class
    int32_t ParameterCount(std::string_view method) const; // -1: it has no such method

    // Runs a member function that the class lists in its description, its own or inherited. False: it has none of that
    // name. ArgumentError for a wrong number of arguments, ConversionError for one that does not fit.
    static bool Call(RefCounted& object, std::string_view method, std::span<const Value> arguments,
                     Value* result = nullptr);

private:
    template <class T> friend struct Registered;
    friend class Container;

    struct Method {
        std::string_view name;
        int32_t parameters;
        void (*call)(RefCounted& object, std::span<const Value> arguments, Value* result);
    };
    struct Registration {
        std::string_view name;
        Ref<RefCounted> (*make)(Container& container) = nullptr;
        void (*inject)(Container& container, RefCounted& object) = nullptr;
        std::span<const Method> methods;
    };

    ClassInfo(const std::type_info& type);
    template <class T> static uint32_t TraitsFor() {
        if constexpr (requires { T::template TraitsOf<T>(); })
            return T::template TraitsOf<T>();
        else
            return 0;
    }
    static ClassInfo& Entry(const std::type_info& type);
    static void Register(const std::type_info& type, uint32_t traits, const Registration& registration);
    const ClassInfo* FirstRegistered() const; // itself, or its nearest registered base
    const Method* FindMethod(std::string_view name) const;

    const std::type_info& _type;
    std::string _name;
    std::string _fullName;
    uint32_t _traits = 0;
    std::optional<Registration> _registration;
};

namespace classes {

template <class P> constexpr bool isSpan = false;
template <class T, size_t N> constexpr bool isSpan<std::span<T, N>> = true;

template <class P> P ArgumentOf(const Value& value) {
    if constexpr (std::is_pointer_v<P>) {
        using Object = std::remove_const_t<std::remove_pointer_t<P>>;
        if (value.IsNone()) return nullptr;
        if (Object* object = value.AsObject<Object>()) return object;
        throw ConversionError(std::string(value.TypeName()) + " is no " + std::string(TypeName<Object>()));
    } else if constexpr (isSpan<P>) { // a property's setter: called by templates, which keep the list meanwhile
        throw ConversionError("A list cannot be handed over by name");
    } else {
        if constexpr (!std::is_same_v<P, Value> && !std::is_arithmetic_v<P>) {
            if (const P* boxed = value.AsBoxed<P>()) return *boxed;
        }
        P read{};
        ReadField(value, read);
        return read;
    }
}

// As what an argument is kept during the call.
template <class P>
using Kept =
    std::conditional_t<std::is_same_v<std::remove_cvref_t<P>, std::string_view>, std::string, std::remove_cvref_t<P>>;

// What a member function takes and gives, whether it is const or not.
template <class Method> struct MethodTypes;
template <class C, class R, class... Params> struct MethodTypes<R (C::*)(Params...)> {
    using Owner = C;
    using Signature = std::type_identity<R(Params...)>;
    static constexpr int32_t Count = sizeof...(Params);
};
template <class C, class R, class... Params>
struct MethodTypes<R (C::*)(Params...) const> : MethodTypes<R (C::*)(Params...)> {};

template <class C, class R, class... Params, size_t... Places>
void CallMethod(C& object, auto method, std::type_identity<R(Params...)>, std::span<const Value> arguments,
                Value* result, std::index_sequence<Places...>) {
    if constexpr (std::is_void_v<R>)
        (object.*method)(ArgumentOf<Kept<Params>>(arguments[Places])...);
    else {
        auto&& answer = (object.*method)(ArgumentOf<Kept<Params>>(arguments[Places])...);
        if constexpr (requires { WriteField(answer); }) {
            if (result) *result = WriteField(answer);
        }
    }
}

// The described member functions of T, then those of its bases, as far as these are described.
template <class T> struct Functions {
    template <class Base> using OfBase = typename Functions<typename Base::type>::type;
    using type = boost::mp11::mp_append<
        boost::describe::describe_members<T, boost::describe::mod_any_access | boost::describe::mod_function>,
        boost::mp11::mp_apply<
            boost::mp11::mp_append,
            boost::mp11::mp_push_front<
                boost::mp11::mp_transform<OfBase, boost::describe::describe_bases<T, boost::describe::mod_any_access>>,
                boost::mp11::mp_list<>>>>;
};
template <class T>
    requires(!boost::describe::has_describe_members<T>::value)
struct Functions<T> {
    using type = boost::mp11::mp_list<>;
};

} // namespace classes

// Beside the class: static const Registered<TopTool> registered;
template <class T> struct Registered {
    Registered() {
        ClassInfo::Registration registration{.name = TypeName<T>()};
        if constexpr (services::serviceCount<T> >= 0)
            registration.make = [](Container& container) -> Ref<RefCounted> { return container.Make<T>(); };
        registration.inject = [](Container& container, RefCounted& object) {
            services::CallConstructs(container, dynamic_cast<T&>(object));
        };
        if constexpr (boost::describe::has_describe_members<T>::value) {
            registration.methods = List(typename classes::Functions<T>::type());
        }
        ClassInfo::Register(typeid(T), ClassInfo::TraitsFor<T>(), registration);
    }

private:
    template <class D> static void Call(RefCounted& object, std::span<const Value> arguments, Value* result) {
        constexpr auto method = D::pointer;
        using Types = classes::MethodTypes<std::remove_cv_t<decltype(method)>>;
        classes::CallMethod(dynamic_cast<typename Types::Owner&>(object), method, typename Types::Signature(),
                            arguments, result, std::make_index_sequence<Types::Count>());
    }
    template <template <class...> class Functions, class... D>
    static std::span<const ClassInfo::Method> List(Functions<D...>) {
        static const std::array<ClassInfo::Method, sizeof...(D)> methods{
            {{D::name, classes::MethodTypes<std::remove_cv_t<decltype(D::pointer)>>::Count, &Call<D>}...}};
        return methods;
    }
};

} // namespace orvanta
