#include "engine/base/Value.h"

#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Maths.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

namespace {

// All types of values are constants of this program, and those lie within 2 GB of each other.
constexpr ValueType plain{"object", {}, 0, nullptr, nullptr};

[[noreturn]] void Refuse(const Value& value, std::string_view wanted) {
    throw ConversionError(Format("{0} is no {1}", value.TypeName(), wanted));
}

Value Copied(const Value& value, bool skipNone, int depth) {
    // The outermost value has depth 0, so 1000 levels below it pass and the next one throws.
    // Without a limit, a list that contains itself would recurse until the stack is full.
    if (depth > 1000) throw InvalidOperationError("The values to copy contain themselves");
    if (const List* list = value.AsList()) {
        // The declared kind goes along, so an empty list declared for Int still reports Int.
        auto copy = New<List>(list->DeclaredKind());
        copy->Reserve(list->Count());
        for (const Value& item : *list) {
            // Leaving out a none moves the later items forward: 1, none, 2 becomes 1, 2.
            if (!skipNone || !item.IsNone()) copy->Add(Copied(item, skipNone, depth + 1));
        }
        return copy;
    }
    if (const Dictionary* dictionary = value.AsDictionary()) {
        auto copy = New<Dictionary>();
        for (const auto& [key, item] : *dictionary) {
            if (!skipNone || !item.IsNone()) copy->Set(key, Copied(item, skipNone, depth + 1));
        }
        return copy;
    }
    return value;
}

} // namespace

Value::Value(std::string value) : _kind(ValueKind::Text) {
    // The count starts at 1 for this value itself, so Hold must not be called here.
    _payload.text = new SharedText{1, std::move(value)};
}

void Value::SetType(const ValueType& type) {
    // Type adds this distance to the address of plain again. It fits 32 bits only for constants of
    // the program, so a ValueType on the heap or stack must not be passed.
    _type = static_cast<int32_t>(reinterpret_cast<const char*>(&type) - reinterpret_cast<const char*>(&plain));
}

const ValueType* Value::Type() const {
    // For other kinds _type means nothing. A null object, for instance, leaves it set while the
    // kind stays none.
    if (_kind != ValueKind::Enum && _kind != ValueKind::Object) return nullptr;
    return reinterpret_cast<const ValueType*>(reinterpret_cast<const char*>(&plain) + _type);
}

void Value::SetObject(RefCounted* object, const ValueType& type) {
    // The static type may be just a base such as RefCounted. Looking at the object itself makes
    // sure that a dictionary or list gets its own kind, without which AsDictionary and AsList
    // would not find it.
    if (dynamic_cast<Dictionary*>(object)) return SetShared(object, ValueKind::Dictionary);
    if (dynamic_cast<List*>(object)) return SetShared(object, ValueKind::List);
    SetShared(object, ValueKind::Object);
    SetType(type);
}

void Value::SetShared(RefCounted* object, ValueKind kind) {
    if (!object) return;
    _payload.object = object;
    _kind = kind;
    Hold();
}

int64_t Value::Member() const {
    auto read = [&]<class Int>(Int number) {
        std::memcpy(&number, _payload.member, sizeof number);
        return static_cast<int64_t>(number);
    };
    // The enumeration was stored in its own width, so exactly that many bytes are read and then
    // widened with the right sign: the byte 0xFF is -1 at width 1 and 255 at width -1.
    switch (Type()->width) {
    case 1:
        return read(int8_t());
    case 2:
        return read(int16_t());
    case 4:
        return read(int32_t());
    case -1:
        return read(uint8_t());
    case -2:
        return read(uint16_t());
    case -4:
        return read(uint32_t());
    default:
        return read(int64_t());
    }
}

List* Value::AsListOf(ValueKind element) const {
    List* list = AsList();
    // An undeclared list is searched for its common kind at each call. Asking for None matches
    // undeclared lists that are empty or mixed.
    return list && list->ElementKind() == element ? list : nullptr;
}

bool Value::ToBool() const {
    switch (_kind) {
    case ValueKind::None:
        return false;
    case ValueKind::Bool:
        return _payload.truth;
    case ValueKind::Text:
        if (auto truth = Strings::ParseBool(*AsText())) return *truth;
        Refuse(*this, "truth value");
    default:
        // Lists, dictionaries and objects end here too, and are refused further down in ToLong.
        return ToDouble() != 0;
    }
}

int32_t Value::ToInt() const {
    int64_t number = ToLong();
    // The fraction is already rounded: 2147483647.4 passes, while 2147483647.5 becomes 2147483648
    // and is refused.
    if (!std::in_range<int32_t>(number)) Refuse(*this, "number of 32 bits");
    return static_cast<int32_t>(number);
}

int64_t Value::ToLong() const {
    switch (_kind) {
    case ValueKind::None:
        return 0;
    case ValueKind::Bool:
        return _payload.truth;
    case ValueKind::Int:
    case ValueKind::Long:
        return _payload.whole;
    case ValueKind::Enum:
        return Member();
    case ValueKind::Float:
    case ValueKind::Double: {
        double whole = std::nearbyint(ToDouble());
        // The upper bound, 2 to the power of 63, is itself excluded, as int64_t ends one below it.
        // The negated form also refuses NaN, for which every comparison is false.
        if (!(whole >= -9223372036854775808.0 && whole < 9223372036854775808.0)) Refuse(*this, "whole number");
        return static_cast<int64_t>(whole);
    }
    case ValueKind::Text:
        if (auto number = Strings::ParseLong(*AsText())) return *number;
        [[fallthrough]];
    default:
        Refuse(*this, "whole number");
    }
}

float Value::ToFloat() const {
    if (_kind == ValueKind::Float) return _payload.single;
    if (_kind == ValueKind::Text) {
        if (auto number = Strings::ParseFloat(*AsText())) return *number;
    }
    return static_cast<float>(ToDouble());
}

double Value::ToDouble() const {
    if (_kind == ValueKind::Float) return _payload.single;
    if (_kind == ValueKind::Double) return _payload.real;
    if (_kind != ValueKind::Text) return static_cast<double>(ToLong());
    if (auto number = Strings::ParseDouble(*AsText())) return *number;
    Refuse(*this, "number");
}

std::string Value::ToText() const {
    switch (_kind) {
    case ValueKind::None:
        return {};
    case ValueKind::Bool:
        return _payload.truth ? "True" : "False";
    case ValueKind::Int:
    case ValueKind::Long:
        return std::to_string(_payload.whole);
    case ValueKind::Float:
        return NumberText(_payload.single);
    case ValueKind::Double:
        return NumberText(_payload.real);
    case ValueKind::Text:
        return *AsText();
    case ValueKind::Enum:
        return enums::Name(Type()->members, Member());
    default:
        return std::string(TypeName());
    }
}

std::string_view Value::TypeName() const {
    // In the order of ValueKind. Enum has an empty place and Object none at all, because both have
    // a type and return before the table is read.
    constexpr std::string_view names[] = {"none",   "bool", "int", "long", "float",
                                          "double", "text", "",    "list", "dictionary"};
    if (const ValueType* type = Type()) return type->name;
    return names[static_cast<size_t>(_kind)];
}

Value Value::Data() const {
    if (_kind != ValueKind::Object) return *this;
    const ValueType* type = Type();
    return type->data ? type->data(*_payload.object) : Value();
}

Value Value::DeepCopy(bool skipNone) const {
    return Copied(*this, skipNone, 0);
}

bool Value::operator==(const Value& other) const {
    // Kinds are not converted, so an Int 1 and a Long 1 differ.
    if (_kind != other._kind) return false;
    switch (_kind) {
    case ValueKind::None:
        return true;
    case ValueKind::Bool:
        return _payload.truth == other._payload.truth;
    case ValueKind::Int:
    case ValueKind::Long:
        return _payload.whole == other._payload.whole;
    case ValueKind::Float:
        return _payload.single == other._payload.single;
    case ValueKind::Double:
        return _payload.real == other._payload.real;
    case ValueKind::Text:
        return *AsText() == *other.AsText();
    case ValueKind::Enum:
        return _type == other._type && Member() == other.Member();
    default:
        break;
    }
    if (_payload.object == other._payload.object) return true;
    const ValueType* type = Type();
    // Only objects with an equals function, the boxed records, compare by content; lists and
    // dictionaries have no type and stop at identity.
    return type && _type == other._type && type->equals && type->equals(*_payload.object, *other._payload.object);
}

Dictionary::Dictionary() = default;
Dictionary::Dictionary(const Dictionary& other) = default;
Dictionary::~Dictionary() = default;
Dictionary::Dictionary(std::initializer_list<std::pair<std::string_view, Value>> items) {
    for (const auto& [key, value] : items) Set(key, value);
}

const Value* Dictionary::Find(std::string_view key) const {
    return _items.Find(key);
}
const Value& Dictionary::operator[](std::string_view key) const {
    // One none shared by all misses, so the returned reference stays valid.
    static const Value none;
    const Value* found = _items.Find(key);
    return found ? *found : none;
}

void Dictionary::Set(std::string_view key, Value value) {
    Place(key) = std::move(value);
}
Value& Dictionary::Place(std::string_view key) {
    return _items[key];
}
bool Dictionary::Add(std::string_view key, Value value) {
    return _items.Add(std::string(key), std::move(value));
}
bool Dictionary::Remove(std::string_view key) {
    const Value* found = _items.Find(key);
    if (!found) return false;
    // Its object may call back into this dictionary while it ends.
    Value removed = *found;
    return _items.Remove(key);
}
void Dictionary::Clear() {
    // The dictionary is already empty when the former values end, so code they run sees no
    // half-cleared table.
    auto removed = std::exchange(_items, {});
}
int32_t Dictionary::Count() const {
    return _items.Count();
}
Ref<Dictionary> Dictionary::Copy() const {
    return New<Dictionary>(*this);
}
const std::pair<std::string, Value>* Dictionary::begin() const {
    return _items.begin();
}
const std::pair<std::string, Value>* Dictionary::end() const {
    return _items.end();
}

List::List(ValueKind element) : _declared(element) {}
List::List(std::initializer_list<Value> items) : _items(items) {}
List::List(const List& other) = default;
List::~List() = default;

ValueKind List::ElementKind() const {
    if (_declared != ValueKind::None || _items.empty()) return _declared;
    ValueKind first = _items[0].Kind();
    return std::ranges::all_of(_items, [&](const Value& item) { return item.Kind() == first; }) ? first
                                                                                                : ValueKind::None;
}

const Value& List::operator[](int32_t index) const {
    return _items[Checked(index, Count())];
}
void List::Add(Value value) {
    _items.push_back(std::move(value));
}
void List::Insert(int32_t index, Value value) {
    _items.insert(_items.begin() + static_cast<ptrdiff_t>(Checked(index, Count() + 1)), std::move(value));
}
void List::Set(int32_t index, Value value) {
    _items[Checked(index, Count())] = std::move(value);
}
void List::RemoveAt(int32_t index) {
    auto place = _items.begin() + static_cast<ptrdiff_t>(Checked(index, Count()));
    // Moved out first, so that its object ends only after erase has closed the gap.
    Value removed = std::move(*place);
    _items.erase(place);
}
void List::Clear() {
    auto removed = std::exchange(_items, {});
}
void List::Reserve(int32_t count) {
    _items.reserve(static_cast<size_t>(count));
}

size_t List::Checked(int32_t index, int32_t limit) const {
    // The limit is Count() for existing items and one more for Insert, which may append: in a list
    // of 3, Insert takes index 3 and Set throws.
    if (index < 0 || index >= limit)
        throw ArgumentError("index", Format("{0} is outside a list of {1}", index, Count()));
    return static_cast<size_t>(index);
}

const Value* FindPath(const Dictionary* from, std::initializer_list<std::string_view> keys) {
    const Value* found = nullptr;
    for (std::string_view key : keys) {
        if (!from) return nullptr;
        found = from->Find(key);
        if (!found) return nullptr;
        // Null when the value is no dictionary. That is fine for the last key, but any further key
        // then yields null.
        from = found->AsDictionary();
    }
    return found;
}

// The longest number, -9223372036854775808, fills all 20 digits, so there is no room for a closing
// zero and _size alone marks the end; 40100 gives 5.
IntKey::IntKey(int64_t number)
    : _size(static_cast<uint8_t>(std::to_chars(_digits, _digits + sizeof _digits, number).ptr - _digits)) {}

namespace values {

bool SameData(const Value& a, const Value& b) {
    if (const List* list = a.AsList()) {
        const List* other = b.AsList();
        return other && std::ranges::equal(*list, *other, SameData);
    }
    if (const Dictionary* dictionary = a.AsDictionary()) {
        const Dictionary* other = b.AsDictionary();
        // Entries are compared in order of insertion, so the same pairs set in another order are
        // not the same data.
        return other && std::ranges::equal(*dictionary, *other, [](const auto& one, const auto& two) {
                   return one.first == two.first && SameData(one.second, two.second);
               });
    }
    return a == b;
}

} // namespace values

} // namespace orvanta
