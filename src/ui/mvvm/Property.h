#pragma once
// What a view model shows, as named members that views follow:
//
//     class ShopItemViewModel : public ViewModel<Ref<ShopItem>> {
//     public:
//         Property<std::string> Title;
//         Property<bool> IsNew;
//         void Buy();
//         void UpdateStaticData() override;
//         BOOST_DESCRIBE_CLASS(ShopItemViewModel, (), (Title, IsNew, Buy), (), ())
//     };
//     static const BindableViewModel<ShopItemViewModel> bindable; // in the .cpp; see ViewModelService.h

#include "engine/base/Describe.h"
#include "engine/base/Event.h"

namespace orvanta {

struct BindingSource { // which view is bound, for error texts and inspection
    std::string TypeName;
    std::string Path;
};

class IProperty { // a member that bindings find by its name
public:
    virtual ~IProperty();
    std::vector<BindingSource> BindingInfos; // for inspection tools; nothing here fills it
};

class IValueProperty : public IProperty { // for whoever does not know the type
public:
    virtual Value UntypedValue() const = 0;
    virtual void SetUntypedValue(const Value& value) = 0; // tells nobody; ConversionError for another type
    Event<> OnValueChanged;
};

// Properties are members of view models, not data: templates neither fill nor write them.
inline void FromValue(const Value&, IProperty&) {}
inline Value ToValue(const IProperty&) {
    return {};
}

namespace untyped {

template <class T> constexpr bool isScalar = std::is_arithmetic_v<T> || std::is_same_v<T, std::string>;
template <class T> constexpr bool isObject = fields::isRef<T> || fields::isHandle<T>;

template <class T> Value From(const T& value) {
    if constexpr (fields::isOptional<T>)
        return value ? From(*value) : Value();
    else if constexpr (fields::isRef<T>)
        return value ? Value(value) : Value();
    else if constexpr (fields::isHandle<T>)
        return value ? Value(value.Lock()) : Value();
    else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>)
        return std::in_range<int32_t>(std::numeric_limits<T>::max()) ? Value(int32_t(value)) : Value(int64_t(value));
    else if constexpr (std::is_constructible_v<Value, const T&>)
        return value;
    else
        return Value::Box(value);
}

template <class T> std::optional<T> Exactly(const Value& value) { // none: it is no T
    if constexpr (std::is_same_v<T, Value>) {
        return value;
    } else if constexpr (fields::isOptional<T>) {
        if (value.IsNone()) return T();
        auto inner = Exactly<typename T::value_type>(value);
        return inner ? std::optional<T>(std::move(*inner)) : std::nullopt;
    } else if constexpr (isObject<T>) {
        if (value.IsNone()) return T();
        auto* object = value.AsObject<std::remove_reference_t<decltype(*std::declval<T>())>>();
        return object ? std::optional<T>(object) : std::nullopt;
    } else if constexpr (std::is_same_v<T, bool>) {
        return value.AsBool();
    } else if constexpr (std::is_integral_v<T>) {
        if constexpr (std::in_range<int32_t>(std::numeric_limits<T>::max()))
            return value.AsInt();
        else
            return value.AsLong();
    } else if constexpr (std::is_same_v<T, float>) {
        return value.AsFloat();
    } else if constexpr (std::is_same_v<T, double>) {
        return value.AsDouble();
    } else if constexpr (std::is_same_v<T, std::string>) {
        const std::string* text = value.AsText();
        return text ? std::optional(*text) : std::nullopt;
    } else {
        const T* record = value.AsBoxed<T>();
        return record ? std::optional(*record) : std::nullopt;
    }
}

bool IsScalar(const Value& value);                 // a truth value, a number or a text
std::optional<Value> Whole(const Value& value);    // as a 64-bit number, if it can be one
std::optional<Value> Fraction(const Value& value); // as a double
std::optional<Value> Truth(const Value& value);

template <class T> T Converted(const Value& value) { // what does not fit is T's default; nothing is thrown
    if (auto exact = Exactly<T>(value)) return std::move(*exact);
    if constexpr (isScalar<T>) {
        if (!IsScalar(value)) return T();
        if constexpr (std::is_same_v<T, std::string>) {
            return value.ToText();
        } else if constexpr (std::is_same_v<T, bool>) {
            auto truth = Truth(value);
            return truth && *truth->AsBool();
        } else if constexpr (std::is_integral_v<T>) {
            auto whole = Whole(value);
            return whole && std::in_range<T>(*whole->AsLong()) ? T(*whole->AsLong()) : T();
        } else {
            auto fraction = Fraction(value);
            return fraction ? T(*fraction->AsDouble()) : T();
        }
    }
    return T();
}

// Whether a property that held `old` tells of `next`. Lists are compared as objects: a new one is another one.
template <class T> bool Differ(const T& old, const T& next) {
    if constexpr (fields::isOptional<T>) {
        return !old || !next || Differ(*old, *next);
    } else if constexpr (isObject<T>) {
        if (!old) return true;
        using Object = std::remove_reference_t<decltype(*std::declval<T>())>;
        if constexpr (std::equality_comparable<Object>) return !next || !(*old == *next);
        return !(old == next);
    } else if constexpr (std::is_same_v<T, std::string>) {
        return old != next;
    } else if constexpr (std::is_constructible_v<bool, T> && std::is_class_v<T>) { // a callback
        return !bool(old) || !(old == next);
    } else if constexpr (fields::Sequence<T> || fields::Map<T> || !std::equality_comparable<T>) {
        return true;
    } else {
        return !(old == next);
    }
}

[[noreturn]] void RefuseAs(const Value& value, std::string_view wanted);

} // namespace untyped

template <class T> class Property : public IValueProperty {
public:
    Property() = default;
    Property(const Property& other) : _value(other._value) {} // the value; listeners stay with the other
    Property& operator=(const Property& other) {
        _value = other._value;
        return *this;
    }

    const T& Value() const { return _value; }
    void SetValue(T value) { // tells when it is another one
        const bool isNew = untyped::Differ(_value, value);
        _value = std::move(value);
        if (isNew) OnValueChanged();
    }
    void SetValueWithoutEvent(T value) { _value = std::move(value); }
    void Force(T value) { // tells always: views react anew, for instance replay their animation
        _value = std::move(value);
        OnValueChanged();
    }

    orvanta::Value UntypedValue() const override { return untyped::From(_value); }
    void SetUntypedValue(const orvanta::Value& value) override {
        auto exact = untyped::Exactly<T>(value);
        if (!exact) untyped::RefuseAs(value, TypeName<T>());
        _value = std::move(*exact);
    }

private:
    T _value{};
};

// Holds an object of its own from the start.
template <class T>
class ObjectProperty : public Property<std::conditional_t<std::is_base_of_v<RefCounted, T>, Ref<T>, T>> {
public:
    using Held = std::conditional_t<std::is_base_of_v<RefCounted, T>, Ref<T>, T>;
    ObjectProperty() {
        if constexpr (std::is_base_of_v<RefCounted, T>) this->SetValue(New<T>());
    }
    explicit ObjectProperty(Held value) { this->SetValue(std::move(value)); }
};

// Values that a view gets in one change, with a way to answer. Compared by identity.
template <class T1, class T2> struct MvvmParam : RefCounted {
    MvvmParam() = default;
    explicit MvvmParam(T1 value, orvanta::Callback<void(T2)> callback = {})
        : Value(std::move(value))
        , Callback(std::move(callback)) {}
    T1 Value{};
    orvanta::Callback<void(T2)> Callback;
};
template <class T1, class T2> struct Mvvm2Param : RefCounted {
    Mvvm2Param() = default;
    explicit Mvvm2Param(T1 value1, T2 value2, orvanta::Callback<void()> callback = {})
        : Value1(std::move(value1))
        , Value2(std::move(value2))
        , Callback(std::move(callback)) {}
    T1 Value1{};
    T2 Value2{};
    orvanta::Callback<void()> Callback;
};
template <class T1, class T2, class T3> struct Mvvm3Param : RefCounted {
    T1 Value1{};
    T2 Value2{};
    orvanta::Callback<void(T3)> Callback;
};

} // namespace orvanta
