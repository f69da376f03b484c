/*
 * Turns described C++ types into data and back. Members flattens a type and its bases into one
 * list of descriptors, from which `readers` and `writers` build a constant table per type: keys
 * with plain functions that work on untyped pointers. ReadFields and WriteFields hand such a table
 * to the shared loops Read and Write, whose entries come back through ReadField and WriteField.
 * These pick a conversion by the member's type and recurse into nested records, lists and maps.
 */
#pragma once
// Records and enumerations by their own description, one list that serves JSON, script tables, templates and copies:
//   BOOST_DESCRIBE_STRUCT(Flags, (), (sale_type))
//   BOOST_DESCRIBE_CLASS(TopTool, (ToolBase), (OpenTop, _sheet), (), ())
//   BOOST_DESCRIBE_ENUM(RarityType, Common, Rare)
// The macros stand in the precompiled header and take 400 names. A type with a form of its own in data declares, beside
// itself: void FromValue(const Value&, Badge&); Value ToValue(const Badge&);

#include "engine/base/Bytes.h"
#include "engine/base/Value.h"

namespace orvanta {

// Members whose name in data differs: static constexpr DataName DataNames[] = {{"Price", "p"}}; inside the record.
struct DataName {
    // The C++ name, compared with the described one; where it matches, `key` takes its place for
    // reading and writing.
    std::string_view member;
    std::string_view key;
};

enum class KeyMatch : uint8_t { Exact, ThenIgnoringCase };

template <class T> void ReadFields(const Dictionary& from, T& record, KeyMatch match = KeyMatch::ThenIgnoringCase);
template <class M> void ReadField(const Value& from, M& member, KeyMatch match = KeyMatch::ThenIgnoringCase);
template <class T> Ref<Dictionary> WriteFields(const T& record);
template <class M> Value WriteField(const M& member); // none for what has no form in data

// Vectors, rotations, colours and rectangles are lists of their numbers.
void FromValue(const Value& from, Vector2& vector);
void FromValue(const Value& from, Vector3& vector);
void FromValue(const Value& from, Vector4& vector);
void FromValue(const Value& from, Quaternion& rotation);
void FromValue(const Value& from, Color& color); // alpha may be left out
void FromValue(const Value& from, Color32& color);
void FromValue(const Value& from, Rect& rect);
Value ToValue(const Vector2& vector);
Value ToValue(const Vector3& vector);
Value ToValue(const Vector4& vector);
Value ToValue(const Quaternion& rotation);
Value ToValue(const Color& color);
Value ToValue(const Color32& color);
Value ToValue(const Rect& rect);

namespace fields {

template <class T> constexpr bool isDescribed = boost::describe::has_describe_members<T>::value;

// The data members of T, those of its bases first.
template <class T> struct Members {
    // Bases are expanded by Members in turn, so bases of bases are included. describe_members
    // without mod_inherited gives T's own members alone, so an inherited field comes from its base
    // and not from T again.
    template <class Base> using OfBase = typename Members<typename Base::type>::type;
    using type = boost::mp11::mp_append<
        boost::mp11::mp_apply<
            boost::mp11::mp_append,
            boost::mp11::mp_push_front<
                boost::mp11::mp_transform<OfBase, boost::describe::describe_bases<T, boost::describe::mod_any_access>>,
                boost::mp11::mp_list<>>>,
        boost::describe::describe_members<T, boost::describe::mod_any_access>>;
};
// A type that is not described ends the recursion with no members. Such a base therefore adds
// nothing and raises no error.
template <class T>
    requires(!isDescribed<T>)
struct Members<T> {
    using type = boost::mp11::mp_list<>;
};

// Declared for decltype alone: it takes the class out of a pointer to member and needs no body.
template <class Owner, class M> Owner OwnerOf(M Owner::*);
template <class Owner, class M> M MemberOf(M Owner::*);

template <class D> constexpr std::string_view KeyOf() {
    using Owner = decltype(OwnerOf(D::pointer));
    // Owner is the class that declares the member, so the DataNames of a base also hold for
    // records derived from it.
    if constexpr (requires { Owner::DataNames; }) {
        for (const DataName& entry : Owner::DataNames) {
            if (entry.member == D::name) return entry.key;
        }
    }
    return D::name;
}

// One field of a record with its types erased: `place` finds the member inside the record and
// `read` fills it. The casts behind them are unchecked, so a Reader fits just the record type it
// was built for.
struct Reader {
    std::string_view key;
    void* (*place)(void* record);
    void (*read)(const Value& from, void* member, KeyMatch match);
};
struct Writer {
    std::string_view key;
    Value (*write)(const void* record);
};

template <class M> void ReadAny(const Value& from, void* member, KeyMatch match) {
    ReadField(from, *static_cast<M*>(member), match);
}
template <class T, class D> void* Place(void* record) {
    // The cast must name T, the type behind the pointer, even for a field of a base: applying
    // D::pointer then makes the step from T to that base.
    return &(static_cast<T*>(record)->*D::pointer);
}
template <class T, class D> Value WriteAny(const void* record) {
    return WriteField(static_cast<const T*>(record)->*D::pointer);
}

// The argument serves to deduce the descriptors D from the list that holds them. The table keeps
// the list's order, which is what makes ReaderFor's guess pay off.
template <class T, template <class...> class Members, class... D> constexpr auto ReadersOf(Members<D...>) {
    return std::array<Reader, sizeof...(D)>{
        {{KeyOf<D>(), &Place<T, D>, &ReadAny<std::remove_reference_t<decltype(std::declval<T&>().*D::pointer)>>}...}};
}
template <class T, template <class...> class Members, class... D> constexpr auto WritersOf(Members<D...>) {
    return std::array<Writer, sizeof...(D)>{{{KeyOf<D>(), &WriteAny<T, D>}...}};
}
// The spans that Read and Write take point into these constants, which live as long as the
// program.
template <class T> inline constexpr auto readers = ReadersOf<T>(typename Members<T>::type());
template <class T> inline constexpr auto writers = WritersOf<T>(typename Members<T>::type());

void Read(const Dictionary& from, void* record, std::span<const Reader> readers, KeyMatch match);
Ref<Dictionary> Write(const void* record, std::span<const Writer> writers);

[[noreturn]] void Refuse(const Value& from, std::string_view wanted); // ConversionError
const Dictionary& DictionaryOf(const Value& from);
const List& ListOf(const Value& from);
std::string TextOf(const Value& from);
Bytes BytesOf(const Value& from);
int64_t MemberOf(const Value& from, std::span<const EnumEntry> members);
template <class Int> Int WholeOf(const Value& from) {
    int64_t number = from.ToLong();
    // in_range compares by value across signed and unsigned: for int32_t 3000000000 is refused,
    // for uint8_t both -1 and 256. It does not accept bool, so ReadField handles bool before the
    // integers.
    if (!std::in_range<Int>(number)) Refuse(from, "a smaller number");
    return static_cast<Int>(number);
}

template <class M> constexpr bool isOptional = false;
template <class T> constexpr bool isOptional<std::optional<T>> = true;
template <class M> constexpr bool isRef = false;
template <class T> constexpr bool isRef<Ref<T>> = true;
template <class M> constexpr bool isHandle = false;
template <class T> constexpr bool isHandle<Handle<T>> = true;
template <class M> constexpr bool isArray = false;
template <class T, size_t N> constexpr bool isArray<std::array<T, N>> = true;
// std::string fits this too, so ReadField and WriteField must test for text before they test for a
// sequence.
template <class M>
concept Sequence = requires(M list) { list.push_back(*list.begin()); };
// The test looks at the pairs alone, so a std::vector of pairs is a Map as well as a Sequence;
// Sequence is asked first.
template <class M>
concept Map = requires(M map) { map.begin()->first, map.begin()->second; };

template <class K, class V> void Put(auto& map, K key, V value) {
    // OrderedMap has Set, std::map has insert_or_assign. With the latter, two texts that read as
    // one key, such as "Open" and "open" for an enumeration, leave the later value.
    if constexpr (requires { map.Set(key, value); })
        map.Set(std::move(key), std::move(value));
    else
        map.insert_or_assign(std::move(key), std::move(value));
}

} // namespace fields

template <class T> void ForEachField(T& object, auto visit) { // visit(name, member&): bases first, then as listed
    using Record = std::remove_const_t<T>;
    // Without this an undescribed type would compile and visit nothing, as its Members are an
    // empty list.
    static_assert(fields::isDescribed<Record>, "describe the type beside its declaration");
    [&]<template <class...> class Members, class... D>(Members<D...>) {
        (visit(std::string_view(D::name), object.*D::pointer), ...);
    }(typename fields::Members<Record>::type());
}

// An unknown key is ignored; a missing one and a null leave the member as it is. What does not fit is a
// ConversionError, and the record stays as it was (unless it cannot be copied).
template <class T> void ReadFields(const Dictionary& from, T& record, KeyMatch match) {
    static_assert(fields::isDescribed<T>, "describe the type beside its declaration");
    // A polymorphic record takes the other branch even if it can be copied. There the fields are
    // filled in place, and those read before a failing one keep their new values.
    if constexpr (std::is_copy_constructible_v<T> && std::is_move_assignable_v<T> && !std::is_polymorphic_v<T>) {
        // The copy starts from the present values, so fields that the dictionary lacks survive the
        // assignment below.
        T filled = record;
        fields::Read(from, &filled, fields::readers<T>, match);
        record = std::move(filled);
    } else {
        fields::Read(from, &record, fields::readers<T>, match);
    }
}

// The branches are tried from top to bottom and their order matters: a type's own FromValue wins
// over its description, and Ref<Dictionary> and Ref<List> must come before Ref in general, which
// expects a described record.
template <class M> void ReadField(const Value& from, M& member, KeyMatch match) {
    if constexpr (std::is_same_v<M, Value>) {
        member = from;
    } else if constexpr (fields::isOptional<M>) {
        if (from.IsNone()) return member.reset();
        // emplace starts from a fresh default, so fields missing in the data get the defaults of
        // the type and not what the optional held before.
        ReadField(from, member.emplace(), match);
    } else if (from.IsNone()) {
        // Read does not pass nulls on, so this serves the items of lists and maps and direct
        // calls: [1,null] read into a vector of int32_t gives 1 and 0.
        member = M();
    } else if constexpr (requires { FromValue(from, member); }) {
        FromValue(from, member);
    } else if constexpr (std::is_same_v<M, bool>) {
        member = from.ToBool();
    } else if constexpr (std::is_integral_v<M>) {
        member = fields::WholeOf<M>(from);
    } else if constexpr (std::is_floating_point_v<M>) {
        member = static_cast<M>(from.ToDouble());
    } else if constexpr (std::is_enum_v<M>) {
        member = static_cast<M>(fields::MemberOf(from, enums::Table<M>::entries));
    } else if constexpr (std::is_same_v<M, std::string>) {
        member = fields::TextOf(from);
    } else if constexpr (std::is_same_v<M, Bytes>) {
        member = fields::BytesOf(from);
    } else if constexpr (std::is_same_v<M, Ref<Dictionary>>) {
        // The member refers to the very dictionary inside the data, without a copy, so a change
        // made through the member is seen there too.
        member = Ref<Dictionary>(const_cast<Dictionary*>(&fields::DictionaryOf(from)));
    } else if constexpr (std::is_same_v<M, Ref<List>>) {
        member = Ref<List>(const_cast<List*>(&fields::ListOf(from)));
    } else if constexpr (fields::isRef<M>) {
        // A new object is filled instead of the one the member refers to. ReadFields works on a
        // copy that shares its objects with the record, so filling in place would alter the record
        // even when the read fails.
        auto made = New<typename M::element_type>();
        fields::Read(fields::DictionaryOf(from), made.get(), fields::readers<typename M::element_type>, match);
        member = std::move(made);
    } else if constexpr (fields::isHandle<M>) {
        using Target = std::remove_pointer_t<decltype(member.Get())>;
        Target* target = from.template AsObject<Target>();
        if (!target) fields::Refuse(from, TypeName<Target>());
        member = target;
    } else if constexpr (fields::isArray<M>) {
        const List& items = fields::ListOf(from);
        // The size is fixed: surplus items are ignored and places beyond the list keep their
        // value. [1,2] read into an array of three changes the first two.
        for (int32_t i = 0; i < items.Count() && i < static_cast<int32_t>(member.size()); ++i)
            ReadField(items[i], member[i], match);
    } else if constexpr (fields::Sequence<M>) {
        // Built apart and moved in at the end, so the data replaces the old items and does not add
        // to them.
        M items;
        for (const Value& item : fields::ListOf(from)) {
            typename M::value_type read{};
            ReadField(item, read, match);
            items.push_back(std::move(read));
        }
        member = std::move(items);
    } else if constexpr (fields::Map<M>) {
        M items;
        for (const auto& [key, item] : fields::DictionaryOf(from)) {
            // std::map has const keys, and a const variable could not be read into.
            std::remove_const_t<decltype(items.begin()->first)> readKey{};
            decltype(items.begin()->second) read{};
            // As a Value the key goes through the same conversions as a member, so the text "5"
            // can fill an int32_t key.
            ReadField(Value(key), readKey, match);
            ReadField(item, read, match);
            fields::Put(items, std::move(readKey), std::move(read));
        }
        member = std::move(items);
    } else {
        static_assert(fields::isDescribed<M>, "describe the member's type, or declare FromValue beside it");
        // A nested record is filled in place, so its missing fields keep what they had, unlike
        // those behind an optional or a Ref.
        fields::Read(fields::DictionaryOf(from), &member, fields::readers<M>, match);
    }
}

template <class T> Ref<Dictionary> WriteFields(const T& record) {
    static_assert(fields::isDescribed<T>, "describe the type beside its declaration");
    return fields::Write(&record, fields::writers<T>);
}

template <class M> Value WriteField(const M& member) {
    if constexpr (std::is_same_v<M, Value> || std::is_same_v<M, bool> || std::is_floating_point_v<M> ||
                  std::is_enum_v<M> || std::is_same_v<M, std::string>) {
        // An enumeration goes in as itself and not as its number, which lets Json write "Closed"
        // when EnumNames is set.
        return member;
    } else if constexpr (std::is_integral_v<M>) {
        // The choice is by type, not by value: uint16_t ends at 65535 and goes as int32_t, while
        // uint32_t and int64_t go as int64_t even when they hold 1.
        if constexpr (std::in_range<int32_t>(std::numeric_limits<M>::max()))
            return static_cast<int32_t>(member);
        else
            return static_cast<int64_t>(member);
    } else if constexpr (fields::isOptional<M>) {
        return member ? WriteField(*member) : Value();
    } else if constexpr (requires { ToValue(member); }) {
        return ToValue(member);
    } else if constexpr (std::is_same_v<M, Bytes>) {
        return ToBase64(member);
    } else if constexpr (fields::isRef<M>) {
        // The value refers to the object and its fields are not visited here, so objects that
        // refer to one another cause no endless recursion at this point.
        return member;
    } else if constexpr (fields::Sequence<M> || fields::isArray<M>) {
        auto list = New<List>();
        for (const auto& item : member) list->Add(WriteField(item));
        return list;
    } else if constexpr (fields::Map<M>) {
        auto dictionary = New<Dictionary>();
        // Dictionary keys are text, so the int32_t key 5 becomes "5".
        for (const auto& [key, item] : member) dictionary->Set(WriteField(key).ToText(), WriteField(item));
        return dictionary;
    } else if constexpr (fields::isDescribed<M>) {
        return WriteFields(member);
    } else {
        // A member without a form does not stop the record from compiling; its key is written with
        // an empty value.
        return {};
    }
}

template <class T> std::string RecordText(const T& record) { // "Name { Field = value }"
    std::string text = std::string(TypeName<T>()) + " { ";
    std::string_view separator;
    ForEachField(record, [&](std::string_view name, const auto& member) {
        // This is the C++ name, not the key in data: a member Price stored as "p" is shown as
        // Price.
        text.append(separator).append(name).append(" = ");
        using M = std::remove_cvref_t<decltype(member)>;
        if constexpr (fields::isDescribed<M>)
            text += RecordText(member);
        else
            text += WriteField(member).ToText();
        separator = ", ";
    });
    // An empty separator means that no field was visited. The text then ends in "{ " already and
    // needs no second space, giving "Name { }".
    return text + (separator.empty() ? "}" : " }");
}

namespace values {

bool SameData(const Value& a, const Value& b); // lists and dictionaries by content, too

template <class T> struct RecordForm {
    // The reference form of dynamic_cast throws std::bad_cast if the object is no T.
    static Value Data(const RefCounted& object) { return WriteFields(dynamic_cast<const T&>(object)); }
};

template <class T> struct RecordForm<Boxed<T>> {
    static const T& RecordOf(const RefCounted& object) { return static_cast<const Boxed<T>&>(object).record; }
    static Value Data(const RefCounted& object) { return WriteField(RecordOf(object)); }
    // Both objects must be boxes of this T, as RecordOf casts unchecked. Records without
    // operator== that hold the ids 9 and 8 are compared as {"id":9} and {"id":8}; members left out
    // of the description do not count then.
    static bool Equals(const RefCounted& a, const RefCounted& b) {
        // A container claims to be comparable even when its elements are not.
        if constexpr (fields::Sequence<T> || fields::Map<T> || !std::equality_comparable<T>) {
            return SameData(Data(a), Data(b));
        } else {
            return RecordOf(a) == RecordOf(b);
        }
    }
};

} // namespace values

} // namespace orvanta
