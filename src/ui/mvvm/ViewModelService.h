#pragma once
// Finds the members of view models by name. Each view model class lists them once, in its description, and says so with
// one line beside its definition:
//     static const BindableViewModel<ShopItemViewModel> bindable;
// Described properties and lists can be shown by views, described functions called by callbacks (clicks and the like).

#include "engine/base/ClassInfo.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

struct BindableProperty {
    std::string_view Name;
    IProperty* (*Get)(IViewModel& model); // none: the member holds none
};

struct BindableMethod {
    std::string_view Name;
    int32_t Parameters;
    const std::type_info* Parameter; // of the first one, without const and &
    bool TakesObjects;               // any object will do: the call finds out whether it fits
    void (*Call)(IViewModel& model, std::span<const Value> arguments);
};

class ViewModelService {
public:
    static void Create(); // the first call makes the one instance
    static ViewModelService& Instance();

    // By the exact class of the model. None without a model; ArgumentError when it has no such property.
    IProperty* GetProperty(IViewModel* model, std::string_view propertyName) const;
    const BindableMethod* GetMethodInfo(const IViewModel* model, std::string_view methodName) const; // or none

    bool HasProperty(const std::type_info& type, std::string_view name) const; // for tests of templates
    bool HasMethod(const std::type_info& type, std::string_view name) const;

    void Add(const std::type_info& type, std::span<const BindableProperty> properties,
             std::span<const BindableMethod> methods);

private:
    ViewModelService() = default;
    struct Members {
        std::span<const BindableProperty> Properties;
        std::span<const BindableMethod> Methods;
    };
    std::unordered_map<std::type_index, Members> _members;
};

namespace bindable {

template <class M> constexpr bool isProperty = std::is_base_of_v<IProperty, M>;
template <class M>
    requires fields::isRef<M>
constexpr bool isProperty<M> = std::is_base_of_v<IProperty, typename M::element_type>;

template <class D> using MemberOf = std::remove_cvref_t<decltype(fields::MemberOf(D::pointer))>;
template <class D> using IsProperty = std::bool_constant<isProperty<MemberOf<D>>>;

template <class T, class D> IProperty* Get(IViewModel& model) {
    auto& member = static_cast<T&>(model).*D::pointer;
    if constexpr (fields::isRef<MemberOf<D>>)
        return member.get();
    else
        return &member;
}

template <class P>
constexpr bool takesObjects = std::is_same_v<P, Value> || std::is_pointer_v<P> || untyped::isObject<P>;

template <class P> P Argument(const Value& value) {
    if constexpr (fields::isRef<P>)
        return untyped::Exactly<P>(value).value_or(P());
    else
        return classes::ArgumentOf<P>(value);
}

template <class T, class Signature> struct Caller;
template <class T, class R, class... Params> struct Caller<T, std::type_identity<R(Params...)>> {
    using First = classes::Kept<boost::mp11::mp_front<boost::mp11::mp_list<Params..., void>>>;
    template <class D> static void Call(IViewModel& model, std::span<const Value> arguments) {
        [&]<size_t... Places>(std::index_sequence<Places...>) {
            (static_cast<T&>(model).*D::pointer)(Argument<classes::Kept<Params>>(arguments[Places])...);
        }(std::make_index_sequence<sizeof...(Params)>());
    }
};

} // namespace bindable

template <class T> struct BindableViewModel {
    BindableViewModel() {
        ViewModelService::Instance().Add(
            typeid(T), Properties(boost::mp11::mp_copy_if<typename fields::Members<T>::type, bindable::IsProperty>()),
            Methods(typename classes::Functions<T>::type()));
    }

private:
    template <template <class...> class L, class... D> static std::span<const BindableProperty> Properties(L<D...>) {
        static const std::array<BindableProperty, sizeof...(D)> properties{{{D::name, &bindable::Get<T, D>}...}};
        return properties;
    }
    template <class D> static BindableMethod Method() {
        using Types = classes::MethodTypes<std::remove_cv_t<decltype(D::pointer)>>;
        using Caller = bindable::Caller<T, typename Types::Signature>;
        return {D::name, Types::Count, &typeid(typename Caller::First), bindable::takesObjects<typename Caller::First>,
                &Caller::template Call<D>};
    }
    template <template <class...> class L, class... D> static std::span<const BindableMethod> Methods(L<D...>) {
        static const std::array<BindableMethod, sizeof...(D)> methods{{Method<D>()...}};
        return methods;
    }
};

} // namespace orvanta
