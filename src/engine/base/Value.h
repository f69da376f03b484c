#pragma once

#include "engine/base/Enums.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

enum class ValueKind : uint8_t { None, Bool, Int, Long, Float, Double, Text, Enum, List, Dictionary, Object };

// What a value knows about the type of its enumeration, record or object.
struct ValueType {
    std::string_view name;
    std::span<const EnumEntry> members;
    int8_t width;                                             // bytes of an enumeration, negative without sign
    Value (*data)(const RefCounted& object);                  // as plain data; none: it is not described
    bool (*equals)(const RefCounted& a, const RefCounted& b); // of boxed records
};

// One untyped value. The kinds stay apart: a number is what it was stored as, and `As…` never converts.
class Value { // 16 bytes; a copy shares lists, dictionaries, texts and objects
public:
    Value() = default; // none
    template <std::same_as<bool> Bool> Value(Bool value) : _kind(ValueKind::Bool) { _payload.truth = value; }
    Value(int32_t value) : _kind(ValueKind::Int) { _payload.whole = value; }
    Value(int64_t value) : _kind(ValueKind::Long) { _payload.whole = value; }
    Value(float value) : _kind(ValueKind::Float) { _payload.single = value; }
    Value(double value) : _kind(ValueKind::Double) { _payload.real = value; }
    Value(std::string value);
    Value(std::string_view value) : Value(std::string(value)) {}
    Value(const char* value) : Value(std::string(value)) {}
    template <class T> Value(Ref<T> object); // a list, a dictionary, or anything counted
    template <class E>
        requires std::is_enum_v<E>
    Value(E member);
    template <class T> static Value Box(T record); // a copy of any other type

    Value(const Value& other) : _payload(other._payload), _type(other._type), _kind(other._kind) { Hold(); }
    Value(Value&& other) noexcept : _payload(other._payload), _type(other._type), _kind(other._kind) {
        other._kind = ValueKind::None;
    }
    Value& operator=(Value other) noexcept {
        // This goes last, as its object may look at this value while it ends.
        Value former(std::move(*this));
        _payload = other._payload;
        _type = other._type;
        _kind = other._kind;
        other._kind = ValueKind::None;
        return *this;
    }
    ~Value() { Release(); }

    ValueKind Kind() const { return _kind; }
    bool IsNone() const { return _kind == ValueKind::None; }

    // Exactly this kind, or none. No conversion.
    std::optional<bool> AsBool() const { // The bytes of another kind are no truth, not even to read.
        return _kind == ValueKind::Bool ? std::optional(_payload.truth) : std::nullopt;
    }
    std::optional<int32_t> AsInt() const { return Exactly(ValueKind::Int, static_cast<int32_t>(_payload.whole)); }
    std::optional<int64_t> AsLong() const { return Exactly(ValueKind::Long, _payload.whole); }
    std::optional<float> AsFloat() const { return Exactly(ValueKind::Float, _payload.single); }
    std::optional<double> AsDouble() const { return Exactly(ValueKind::Double, _payload.real); }
    const std::string* AsText() const { return _kind == ValueKind::Text ? &_payload.text->text : nullptr; }
    List* AsList() const;
    List* AsListOf(ValueKind element) const;
    Dictionary* AsDictionary() const;
    template <class T> T* AsObject() const;      // this class or derived; a live object
    template <class T> const T* AsBoxed() const; // exactly this record or enumeration

    // Converted; ConversionError when it cannot be.
    bool ToBool() const;
    int32_t ToInt() const; // fractions to the nearest, halves to even
    int64_t ToLong() const;
    float ToFloat() const;
    double ToDouble() const;
    std::string ToText() const;        // never fails; none is ""
    std::string_view TypeName() const; // "int", "text", "dictionary": for messages

    Value DeepCopy(bool skipNone = false) const; // objects stay shared
    bool operator==(const Value& other) const;   // lists, dictionaries and objects by identity

    const ValueType* Type() const; // of an enumeration, record or object
    Value Data() const;            // an object as plain data, none when it is not described; other values as they are
    RefCounted* Counted() const { return _kind >= ValueKind::List ? _payload.object : nullptr; }

private:
    struct SharedText {
        uint32_t count;
        std::string text;
    };
    union Payload {
        bool truth;
        int64_t whole;
        float single;
        double real;
        SharedText* text;
        RefCounted* object;
        std::byte member[8]; // of an enumeration, as its own type
    };

    template <class T> std::optional<T> Exactly(ValueKind kind, T value) const {
        return _kind == kind ? std::optional(value) : std::nullopt;
    }
    void SetShared(RefCounted* object, ValueKind kind);
    void SetObject(RefCounted* object, const ValueType& type);
    void SetType(const ValueType& type);
    int64_t Member() const;
    void Hold() const {
        if (_kind == ValueKind::Text)
            ++_payload.text->count;
        else if (_kind >= ValueKind::List)
            intrusive_ptr_add_ref(_payload.object);
    }
    void Release() {
        if (_kind == ValueKind::Text && --_payload.text->count == 0)
            delete _payload.text;
        else if (_kind >= ValueKind::List)
            intrusive_ptr_release(_payload.object);
    }

    Payload _payload{.whole = 0};
    int32_t _type = 0; // distance to its ValueType: 4 bytes where a pointer takes 8
    ValueKind _kind = ValueKind::None;
};

// Text keys, in order of insertion. Shared, never copied on reading: all owners see a write. The bodies stand in the
// .cpp, here and in List: instantiating tables in every file that includes this one takes longer than calling them.
class Dictionary : public RefCounted {
public:
    Dictionary();
    Dictionary(std::initializer_list<std::pair<std::string_view, Value>> items);
    Dictionary(const Dictionary& other);
    ~Dictionary() override;

    const Value* Find(std::string_view key) const;       // none: no such key; a stored none is found
    const Value& operator[](std::string_view key) const; // a missing key reads as none
    bool Contains(std::string_view key) const { return Find(key) != nullptr; }
    void Set(std::string_view key, Value value); // an old key keeps its place, a new one comes last
    bool Add(std::string_view key, Value value); // false, and no change, when it is there
    bool Remove(std::string_view key);
    void Clear();
    int32_t Count() const;
    Ref<Dictionary> Copy() const; // one level; the values are shared
    const std::pair<std::string, Value>* begin() const;
    const std::pair<std::string, Value>* end() const;

private:
    friend class JsonTree;
    Value& Place(std::string_view key); // added last when missing
    OrderedMap<std::string, Value> _items;
};

class List : public RefCounted {
public:
    explicit List(ValueKind element = ValueKind::None); // None: any values
    List(std::initializer_list<Value> items);
    List(const List& other);
    ~List() override;

    ValueKind DeclaredKind() const { return _declared; }
    ValueKind ElementKind() const; // as declared, else the common kind of all elements; none for empty and mixed lists
    int32_t Count() const { return static_cast<int32_t>(_items.size()); }
    const Value& operator[](int32_t index) const; // ArgumentError outside
    void Add(Value value);
    void Insert(int32_t index, Value value);
    void Set(int32_t index, Value value);
    void RemoveAt(int32_t index);
    void Clear();
    void Reserve(int32_t count);
    const Value* begin() const { return _items.data(); }
    const Value* end() const { return _items.data() + _items.size(); }

private:
    size_t Checked(int32_t index, int32_t limit) const;
    std::vector<Value> _items;
    ValueKind _declared = ValueKind::None;
};

const Value* FindPath(const Dictionary* from, std::initializer_list<std::string_view> keys);

class IntKey { // 40100 as "40100" without heap work: items->Find(IntKey(code))
public:
    explicit IntKey(int64_t number);
    operator std::string_view() const { return {_digits, _size}; }

private:
    char _digits[20];
    uint8_t _size;
};

namespace values {

template <class T> struct Boxed : RefCounted {
    explicit Boxed(T value) : record(std::move(value)) {}
    T record;
};

// How a record becomes data and is compared. Undefined? Include engine/base/Describe.h where you store the record.
template <class T> struct RecordForm;

// A counted class that is described for other reasons than being data (components list their asset fields) says so in
// itself or a base: `static constexpr bool IsData = false;`.
template <class T> constexpr bool IsData() {
    if constexpr (requires { T::IsData; })
        return T::IsData;
    else
        return boost::describe::has_describe_members<T>::value;
}

template <class T> inline constexpr ValueType objectType{orvanta::TypeName<T>(), {}, 0, nullptr, nullptr};
template <class T>
    requires(IsData<T>())
inline constexpr ValueType objectType<T>{orvanta::TypeName<T>(), {}, 0, &RecordForm<T>::Data, nullptr};
template <class T>
inline constexpr ValueType boxedType{
    orvanta::TypeName<T>(), {}, 0, &RecordForm<Boxed<T>>::Data, &RecordForm<Boxed<T>>::Equals};
template <class E> constexpr int8_t WidthOf() {
    return std::is_signed_v<std::underlying_type_t<E>> ? int8_t(sizeof(E)) : -int8_t(sizeof(E));
}
template <class E>
inline constexpr ValueType enumType{orvanta::TypeName<E>(), enums::Table<E>::entries, WidthOf<E>(), nullptr, nullptr};

} // namespace values

template <class T> Value::Value(Ref<T> object) {
    if constexpr (std::is_base_of_v<Dictionary, T>)
        SetShared(object.get(), ValueKind::Dictionary);
    else if constexpr (std::is_base_of_v<List, T>)
        SetShared(object.get(), ValueKind::List);
    else if constexpr (std::is_convertible_v<T*, RefCounted*>)
        SetObject(object.get(), values::objectType<T>);
    else
        SetObject(dynamic_cast<RefCounted*>(object.get()), values::objectType<T>);
}

template <class E>
    requires std::is_enum_v<E>
Value::Value(E member) : _kind(ValueKind::Enum) {
    new (_payload.member) E(member);
    SetType(values::enumType<E>);
}

template <class T> Value Value::Box(T record) {
    Value value;
    value.SetObject(New<values::Boxed<T>>(std::move(record)).get(), values::boxedType<T>);
    return value;
}

inline Dictionary* Value::AsDictionary() const {
    return _kind == ValueKind::Dictionary ? static_cast<Dictionary*>(_payload.object) : nullptr;
}
inline List* Value::AsList() const {
    return _kind == ValueKind::List ? static_cast<List*>(_payload.object) : nullptr;
}

template <class T> T* Value::AsObject() const {
    RefCounted* object = Counted();
    return object && !object->IsDestroyed() ? dynamic_cast<T*>(object) : nullptr;
}

template <class T> const T* Value::AsBoxed() const {
    if constexpr (std::is_enum_v<T>) {
        if (_kind != ValueKind::Enum || Type() != &values::enumType<T>) return nullptr;
        return std::launder(reinterpret_cast<const T*>(_payload.member));
    } else {
        auto* boxed = _kind == ValueKind::Object ? dynamic_cast<values::Boxed<T>*>(_payload.object) : nullptr;
        return boxed ? &boxed->record : nullptr;
    }
}

} // namespace orvanta
