/*
 * Turns the described members of a class into tables that can be used without knowing its type.
 * The type of a field selects a specialisation of Kind, which reads, writes and copies it; KindOf
 * wraps that in one FieldKind for each type, and records and containers call KindOf again for
 * their parts. AddMembers lists data members directly and collects setters and getters for
 * PairProperties. ObjectClassOf joins this with name, callbacks, bases and factory, and hands the
 * whole to ObjectClass::Note once for each class.
 */
#pragma once
// What makes a class known to templates, copies and the frame. Every file with a `Registered<T>` line includes this
// one.
//
// A component or settings asset names its asset fields and callable methods once:
//     BOOST_DESCRIBE_CLASS(UIShopItem, (UIScrollItem), (Title, OnPointerClickHandlerName, Click), (), (_icon))
// and is registered beside its definition:  static const Registered<UIShopItem> registered;
// Described functions SetX(v) and X(), GetX() or IsX() make a field X: that is how engine components offer theirs. Both
// have to be named, since a copy reads the one and calls the other. Base classes with fields are registered too.

#include "engine/base/ClassInfo.h"
#include "engine/base/Describe.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/ObjectClass.h"
#include "engine/scene/TextAsset.h"
#include "engine/scene/WiredEvent.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

namespace kinds {

// Declared ahead because the kinds of records and containers call it for their parts, and these
// can be nested in any order.
template <class M> const FieldKind& KindOf();

// A type that does not derive from Object, such as an interface, counts as a scene reference too,
// since a component may implement it. DataAsset derives from Object but not from Component, so it
// gives false.
template <class U> // a path in the template; else an asset
constexpr bool IsSceneReference = std::is_same_v<U, SceneObject> || std::is_same_v<U, Object> ||
                                  std::is_base_of_v<Component, U> || !std::is_base_of_v<Object, U>;

// The result is a U* behind the void*, never a pointer to another base, because ReadReference
// casts it straight back to U*. With U = Object the node itself is the answer, not one of its
// components.
template <class U> void* PickNode(SceneObject& node) {
    if constexpr (std::is_base_of_v<U, SceneObject>)
        return static_cast<U*>(&node);
    else
        return node.GetComponent<U>();
}

// An interface has no static way to Object, so the run-time type decides; the result is null if
// the target is no Object.
template <class U> Object* ToObject(U* target) {
    if constexpr (std::is_base_of_v<Object, U>)
        return target;
    else
        return dynamic_cast<Object*>(target);
}

template <class U> U* ReadReference(const Value& from, FieldReader& reader) {
    if (from.IsNone()) return nullptr;
    const std::string* path = from.AsText();
    if (!path || path->empty()) return reader.Mistake("a reference is a text"), nullptr;
    void* target = nullptr;
    // The mark "@" selects an asset for every U, scene types included: "@icons/star" is looked up
    // as "icons/star". Without the mark, a type that is no scene reference finds nothing and ends
    // in the report below.
    if (path->front() == '@') {
        target = reader.Asset(std::string_view(*path).substr(1), &PickAsset<U>);
    } else if constexpr (IsSceneReference<U>) {
        if (SceneObject* node = reader.Node(*path)) target = PickNode<U>(*node);
    }
    if (!target) reader.Mistake("\"" + *path + "\" leads to no " + std::string(TypeName<U>()));
    return static_cast<U*>(target);
}

// A reference to something that has a twin moves to the twin; one without a twin, as well as null,
// stays as it is. If the U part lies 16 bytes behind the Object part in the original, the result
// lies 16 bytes behind the twin's Object part.
template <class U> U* TwinOrSame(U* original) {
    Object* object = original ? ToObject(original) : nullptr;
    Object* twin = object ? TwinOf(*object) : nullptr;
    if (!twin) return original;
    // The twin is of the same exact class, so the distance between the two views is the same.
    return reinterpret_cast<U*>(reinterpret_cast<char*>(twin) +
                                (reinterpret_cast<char*>(original) - reinterpret_cast<char*>(object)));
}

// Enter and Leave are paired by scope, so the reader's position is right again after an early
// return or an exception. Create one around each nested read, or reports name the outer place.
class Place { // where the reader is, for its reports
public:
    Place(FieldReader& reader, std::string_view key, int32_t index = 0) : _reader(reader) { reader.Enter(key, index); }
    ~Place() { _reader.Leave(); }

private:
    FieldReader& _reader;
};

// Plain data: as base reads and writes it.
template <class M> struct Kind {
    static void Read(M& field, const Value& from, FieldReader& reader) { ReadField(from, field); }
    static Value Write(const M& field, FieldWriter& writer) { return WriteField(field); }
    static void Copy(const M& from, M& to) { to = from; }
};

// Described classes that are read member by member. Those with a FromValue of their own are left
// to the plain kind, and counted objects are reached through Ref, not held by value.
template <class M>
concept Record =
    std::is_class_v<M> && boost::describe::has_describe_members<M>::value && !std::is_base_of_v<RefCounted, M> &&
    !requires(const Value& value, M& member) { FromValue(value, member); };

template <Record M> struct Kind<M> {
    static void Read(M& field, const Value& from, FieldReader& reader) {
        const Dictionary* values = from.AsDictionary();
        // No value at all leaves the record as it is; any other value that is no dictionary is
        // reported.
        if (!values) {
            if (!from.IsNone()) reader.Mistake("expected a record");
            return;
        }
        std::vector<std::string_view> known;
        ForEachField(field, [&](std::string_view name, auto& member) {
            known.push_back(name);
            const Value* value = values->Find(name);
            // A member that the data does not mention keeps the value it had, which is how
            // defaults survive.
            if (!value) return;
            Place place(reader, name);
            KindOf<std::remove_cvref_t<decltype(member)>>().Read(&member, *value, reader);
        });
        // The second pass reports keys that match no described member, so a misspelt name does not
        // pass for a missing one.
        for (const auto& [key, value] : *values) {
            if (std::find(known.begin(), known.end(), key) != known.end()) continue;
            Place place(reader, key);
            reader.Mistake("unknown field \"" + key + "\"");
        }
    }
    static Value Write(const M& field, FieldWriter& writer) {
        Ref<Dictionary> values = New<Dictionary>();
        // The cast only satisfies ForEachField: the members go to Write as const void*, so nothing
        // is changed.
        ForEachField(const_cast<M&>(field), [&](std::string_view name, auto& member) {
            values->Set(name, KindOf<std::remove_cvref_t<decltype(member)>>().Write(&member, writer));
        });
        return values;
    }
    static void Copy(const M& from, M& to) {
        // This also copies what is not described.
        to = from;
        // The second pass redoes the described members by their kinds, since plain assignment
        // leaves references at the originals. Both visits go through the same type in the same
        // order, so the n-th address kept from one side belongs to the n-th member of the other.
        std::vector<const void*> members;
        ForEachField(const_cast<M&>(from), [&](std::string_view, auto& member) { members.push_back(&member); });
        size_t next = 0;
        ForEachField(to, [&](std::string_view, auto& member) {
            KindOf<std::remove_cvref_t<decltype(member)>>().Copy(members[next++], &member);
        });
    }
};

// KindOf looks for these two names to fill RefersTo and Refer; a kind that lacks them is not a
// scene reference.
template <class U> struct ReferenceKind {
    static constexpr bool RefersToScene = IsSceneReference<U>;
    using Target = U;
};

template <class U> struct Kind<Handle<U>> : ReferenceKind<U> {
    static void Read(Handle<U>& field, const Value& from, FieldReader& reader) {
        field = ReadReference<U>(from, reader);
    }
    static Value Write(const Handle<U>& field, FieldWriter& writer) {
        return field ? writer.Reference(*ToObject(field.Get())) : Value();
    }
    static void Copy(const Handle<U>& from, Handle<U>& to) { to = TwinOrSame(from.Get()); }
    static void Refer(Handle<U>& field, U* target) { field = target; }
};

// Three cases share this kind: dictionaries and lists are data, an Object is a reference to
// something with a life of its own, and any other counted object is part of the field's content
// and is handled by its run-time class.
template <class U> struct Kind<Ref<U>> {
    static constexpr bool IsData = std::is_same_v<U, Dictionary> || std::is_same_v<U, List>;
    static void Read(Ref<U>& field, const Value& from, FieldReader& reader) {
        if constexpr (IsData)
            ReadField(from, field);
        else if constexpr (std::is_base_of_v<Object, U>)
            field = Ref<U>(ReadReference<U>(from, reader));
        else
            field = As<U>(ReadPolymorphic(from, reader));
    }
    static Value Write(const Ref<U>& field, FieldWriter& writer) {
        if (!field) return {};
        if constexpr (IsData)
            return Value(field);
        else if constexpr (std::is_base_of_v<Object, U>)
            return writer.Reference(*field);
        else
            return WritePolymorphic(*field, writer);
    }
    // Data and owned objects are duplicated, so that a change in the copy does not reach the
    // original. An Object is not duplicated here: the field moves to its twin or stays. A null
    // reference remains null in each case.
    static void Copy(const Ref<U>& from, Ref<U>& to) {
        if constexpr (IsData)
            to = from ? Ref<U>(static_cast<U*>(Value(from).DeepCopy().template AsObject<U>())) : from;
        else if constexpr (std::is_base_of_v<Object, U>)
            to = Ref<U>(TwinOrSame(from.get()));
        else
            to = from ? As<U>(ClonePolymorphic(*from)) : from;
    }
};

// What vectors and arrays have in common. KindOf recognises a list by the name Element and uses it
// to find out whether the elements are scene references.
template <class Elements> struct ListKind {
    using Element = typename Elements::value_type;
    static Value Write(const Elements& field, FieldWriter& writer) {
        Ref<List> list = New<List>();
        for (const auto& element : field) list->Add(KindOf<typename Elements::value_type>().Write(&element, writer));
        return list;
    }
    static void Copy(const Elements& from, Elements& to) {
        // The assignment gives a vector its length, so that to[i] exists for each i; the loop then
        // copies the elements by their kind.
        to = from;
        for (size_t i = 0; i < from.size(); ++i) KindOf<typename Elements::value_type>().Copy(&from[i], &to[i]);
    }
    static const List* ListOf(const Value& from, FieldReader& reader) {
        const List* list = from.AsList();
        if (!list && !from.IsNone()) reader.Mistake("expected a list");
        return list;
    }
    static void ReadElements(Elements& field, const List& list, FieldReader& reader) {
        // The shorter side ends the loop. An array of four read from a list of two gets elements 0
        // and 1 and keeps 2 and 3.
        for (size_t i = 0; i < field.size() && int32_t(i) < list.Count(); ++i) {
            Place place(reader, {}, int32_t(i));
            KindOf<typename Elements::value_type>().Read(&field[i], list[int32_t(i)], reader);
        }
    }
};

// Vectors of these fall back to the plain kind and are read whole. For std::vector<bool> this is
// necessary: its elements have no addresses that could be passed to KindOf.
template <class M>
concept PlainElement = std::is_arithmetic_v<M> || std::is_same_v<M, std::string>;

template <class M>
    requires(!PlainElement<M>)
struct Kind<std::vector<M>> : ListKind<std::vector<M>> {
    using Base = ListKind<std::vector<M>>;
    static void Read(std::vector<M>& field, const Value& from, FieldReader& reader) {
        const List* list = Base::ListOf(from, reader);
        // Without a list the field keeps its former elements. An empty list, in contrast, empties
        // it below.
        if (!list) return;
        // Clearing before the resize makes each element new, so members that the data omits get
        // their defaults and not remains of the former elements.
        field.clear();
        field.resize(size_t(list->Count()));
        Base::ReadElements(field, *list, reader);
    }
};

template <class M, size_t N> struct Kind<std::array<M, N>> : ListKind<std::array<M, N>> {
    using Base = ListKind<std::array<M, N>>;
    static void Read(std::array<M, N>& field, const Value& from, FieldReader& reader) {
        const List* list = Base::ListOf(from, reader);
        if (!list) return;
        // The surplus is reported but not stored: of five values for an array of three, indexes 3
        // and 4 have no place.
        if (list->Count() > int32_t(N)) reader.Mistake("at most " + std::to_string(N) + " elements");
        Base::ReadElements(field, *list, reader);
    }
};

template <class M> struct Kind<std::optional<M>> {
    static void Read(std::optional<M>& field, const Value& from, FieldReader& reader) {
        // None is a value here and clears the field, whereas records and lists leave theirs
        // untouched.
        if (from.IsNone()) return field.reset();
        // emplace makes a new default value first, so nothing of the former content shows through
        // where the data is incomplete.
        KindOf<M>().Read(&field.emplace(), from, reader);
    }
    static Value Write(const std::optional<M>& field, FieldWriter& writer) {
        return field ? KindOf<M>().Write(&*field, writer) : Value();
    }
    static void Copy(const std::optional<M>& from, std::optional<M>& to) {
        to = from;
        if (from) KindOf<M>().Copy(&*from, &*to);
    }
};

template <class M> struct Kind<OrderedMap<std::string, M>> {
    static void Read(OrderedMap<std::string, M>& field, const Value& from, FieldReader& reader) {
        const Dictionary* values = from.AsDictionary();
        if (!values) {
            if (!from.IsNone()) reader.Mistake("expected a table");
            return;
        }
        // The data replaces the whole table; entries are not merged with those that were there
        // before.
        field.Clear();
        for (const auto& [key, value] : *values) {
            Place place(reader, key);
            KindOf<M>().Read(&field[key], value, reader);
        }
    }
    static Value Write(const OrderedMap<std::string, M>& field, FieldWriter& writer) {
        Ref<Dictionary> values = New<Dictionary>();
        for (const auto& [key, value] : const_cast<OrderedMap<std::string, M>&>(field))
            values->Set(key, KindOf<M>().Write(&value, writer));
        return values;
    }
    static void Copy(const OrderedMap<std::string, M>& from, OrderedMap<std::string, M>& to) {
        // Entries are built anew one after the other in the order of the source, each from a
        // default element that its kind then fills.
        to.Clear();
        for (const auto& [key, value] : const_cast<OrderedMap<std::string, M>&>(from))
            KindOf<M>().Copy(&value, &to[key]);
    }
};

template <class U> struct Kind<AssetReference<U>> { // a copy starts a load of its own
    static void Read(AssetReference<U>& field, const Value& from, FieldReader& reader) {
        const std::string* key = from.AsText();
        if (!key && !from.IsNone()) return reader.Mistake("expected the key of an asset");
        // The mark is optional in the data: "@icons/star" and "icons/star" both give the key
        // "icons/star". None gives an empty key, and Write turns that back into none; other keys
        // are written with the mark.
        field = AssetReference<U>(!key ? "" : key->starts_with('@') ? key->substr(1) : *key);
    }
    static Value Write(const AssetReference<U>& field, FieldWriter& writer) {
        return field.Key().empty() ? Value() : Value("@" + field.Key());
    }
    static void Copy(const AssetReference<U>& from, AssetReference<U>& to) { to = AssetReference<U>(from.Key()); }
};

void ReadWiredCalls(std::vector<WiredCall>& calls, const Value& from, FieldReader& reader);
Value WriteWiredCalls(const std::vector<WiredCall>& calls, FieldWriter& writer);
void CopyWiredCalls(const std::vector<WiredCall>& from, std::vector<WiredCall>& to);

// Only the list Wired takes part in reading, writing and copying. Anything else that an event
// holds is left alone, in the source as in the target.
template <class... Args> struct Kind<WiredEvent<Args...>> {
    static void Read(WiredEvent<Args...>& field, const Value& from, FieldReader& reader) {
        ReadWiredCalls(field.Wired, from, reader);
    }
    static Value Write(const WiredEvent<Args...>& field, FieldWriter& writer) {
        return WriteWiredCalls(field.Wired, writer);
    }
    static void Copy(const WiredEvent<Args...>& from, WiredEvent<Args...>& to) { CopyWiredCalls(from.Wired, to.Wired); }
};

// One object for each type, made at the first call, so its address can be kept in field tables.
// Making it calls no other KindOf; the functions inside do that when they run. So a record that
// holds a vector of its own type does not enter its own unfinished initialisation.
template <class M> const FieldKind& KindOf() {
    static const FieldKind kind = [] {
        FieldKind made{
            &typeid(M),
            [](void* field, const Value& from, FieldReader& reader) {
                Kind<M>::Read(*static_cast<M*>(field), from, reader);
            },
            [](const void* field, FieldWriter& writer) {
                return Kind<M>::Write(*static_cast<const M*>(field), writer);
            },
            [](const void* from, void* to) { Kind<M>::Copy(*static_cast<const M*>(from), *static_cast<M*>(to)); }};
        // True only if the member exists and is true: a handle to an asset has RefersToScene as
        // false and gets no Refer.
        if constexpr (requires { requires Kind<M>::RefersToScene; }) {
            using Target = typename Kind<M>::Target;
            made.RefersTo = &typeid(Target);
            made.Refer = [](void* field, Object& target) {
                // An object of the wrong class becomes null through the dynamic_cast, and the
                // field is then set to null.
                Kind<M>::Refer(*static_cast<M*>(field), dynamic_cast<Target*>(&target));
            };
        }
        if constexpr (requires { typename Kind<M>::Element; })
            made.IsListOfReferences = requires { requires Kind<typename Kind<M>::Element>::RefersToScene; };
        return made;
    }();
    return kind;
}

// What a property's value is kept in between its getter and its setter.
template <class V> struct Stored {
    using Type = std::remove_cvref_t<V>;
};
// A view owns nothing, and the value has to outlast the getter's call and be open to change before
// the setter gets it. So text is kept as a string, and a span, below, as a vector.
template <> struct Stored<std::string_view> {
    using Type = std::string;
};
template <class E> struct Stored<std::span<const E>> {
    using Type = std::vector<E>;
};
template <class V> using StoredAs = typename Stored<std::remove_cvref_t<V>>::Type;

// Get assigns to `into`, so that must point to a constructed object of exactly the class in Type,
// not to raw memory.
struct Getter {
    std::string_view Name;
    const std::type_info* Type;
    void (*Get)(const RefCounted&, void* into);
};

// Takes const functions without parameters. Each one that returns a storable value is noted under
// its full name, whether or not a setter for it exists; the pairing comes later.
template <class T, auto Function, class C, class R>
void AddFunction(R (C::*)() const, std::string_view name, std::vector<ObjectClass::Field>&,
                 std::vector<Getter>& getters) {
    if constexpr (!std::is_void_v<R>) {
        using V = StoredAs<R>;
        if constexpr (std::is_default_constructible_v<V> && std::is_copy_assignable_v<V>)
            getters.push_back({name, &typeid(V), [](const RefCounted& object, void* into) {
                                   // auto&& keeps a returned temporary alive until it is copied,
                                   // and binds to a returned reference without a copy of its own.
                                   // A result of another type than V, such as a string_view, is
                                   // rebuilt from its range.
                                   auto&& value = (static_cast<const T&>(object).*Function)();
                                   if constexpr (std::is_same_v<std::remove_cvref_t<decltype(value)>, V>)
                                       *static_cast<V*>(into) = value;
                                   else
                                       *static_cast<V*>(into) = V(value.begin(), value.end());
                               }});
    }
}

// Takes functions with one parameter that are not const. SetTitle becomes the field "Title"; "Set"
// alone and names with another beginning are skipped, as are parameters that are pointers or
// cannot be stored.
template <class T, auto Function, class C, class R, class P>
void AddFunction(R (C::*)(P), std::string_view name, std::vector<ObjectClass::Field>& properties,
                 std::vector<Getter>&) {
    using V = StoredAs<P>;
    if constexpr (std::is_default_constructible_v<V> && std::is_copy_assignable_v<V> && !std::is_pointer_v<V>) {
        if (!name.starts_with("Set") || name.size() == 3) return;
        properties.push_back({name.substr(3), &KindOf<V>(),
                              [](const ObjectClass::Field& self, RefCounted& object, ObjectClass::Access access,
                                 void (*action)(void*, void*), void* context) {
                                  // The action works on a local copy. Only with Access::Write does
                                  // the setter receive it, so changes made under another access
                                  // are lost. self.Get is null when the entry is made here, and
                                  // has to be filled in from a getter before the field is used.
                                  V value{};
                                  self.Get(object, &value);
                                  action(&value, context);
                                  if (access == ObjectClass::Access::Write) (static_cast<T&>(object).*Function)(value);
                              },
                              nullptr});
    }
}

// Catches the shapes that the two overloads above do not fit, such as a callable method without
// parameters or one with two. Those are more specialised and win wherever they apply.
template <class T, auto Function>
void AddFunction(auto, std::string_view, std::vector<ObjectClass::Field>&, std::vector<Getter>&) {} // no property

void PairProperties(std::vector<ObjectClass::Field>& properties, const std::vector<Getter>& getters,
                    std::vector<ObjectClass::Field>& into);

// The type of &T::f names the class that declares f, not T. So this tells whose version a class
// inherits.
template <class C> const std::type_info* ClassOf(void (C::*)()) {
    return &typeid(C);
}

// `member` is a callback of Component. Its type names the class that declares it, so an override shows; one that is
// hidden from here counts as one.
#define ORVANTA_OVERRIDES(T, member)                                                                                   \
    (!requires { &T::member; } || !std::is_same_v<decltype(&T::member), decltype(&Component::member)>)

// Sets a flag for each listed callback that is no longer Component's own. Inherited overrides
// count: if A overrides OnFrame and B derives from A, the type of &B::OnFrame names A, so B has
// the Frame flag as well.
template <class T> uint32_t CallbacksOf() {
    uint32_t callbacks = 0;
    if constexpr (std::is_base_of_v<Component, T>) {
        if constexpr (ORVANTA_OVERRIDES(T, OnFrame)) callbacks |= ObjectClass::Frame;
        if constexpr (ORVANTA_OVERRIDES(T, OnLateFrame)) callbacks |= ObjectClass::LateFrame;
        if constexpr (ORVANTA_OVERRIDES(T, OnStart)) callbacks |= ObjectClass::Start;
        if constexpr (ORVANTA_OVERRIDES(T, OnApplicationPause)) callbacks |= ObjectClass::Pause;
        if constexpr (ORVANTA_OVERRIDES(T, OnApplicationFocus)) callbacks |= ObjectClass::Focus;
        if constexpr (ORVANTA_OVERRIDES(T, OnApplicationQuit)) callbacks |= ObjectClass::AppQuit;
        if constexpr (std::is_base_of_v<IGuiPass, T>) callbacks |= ObjectClass::Panel;
    }
    return callbacks;
}
#undef ORVANTA_OVERRIDES

template <class T> void AddMembers(ObjectClass& noted) {
    namespace describe = boost::describe;
    // Visits what T itself describes, private members included. Inherited members are not among
    // them; the bases are noted separately in ObjectClassOf.
    boost::mp11::mp_for_each<describe::describe_members<T, describe::mod_any_access>>([&](auto member) {
        using Member = std::remove_cvref_t<decltype(std::declval<T&>().*member.pointer)>;
        // A data member is handed over by its address, so the action changes it in place and the
        // access makes no difference. Compare the properties, which go through a copy and a
        // setter.
        noted.OwnFields.push_back(
            {member.name, &KindOf<Member>(),
             [](const ObjectClass::Field&, RefCounted& object, ObjectClass::Access, void (*action)(void*, void*),
                void* context) { action(&(static_cast<T&>(object).*decltype(member)::pointer), context); },
             nullptr});
    });
    // Both lists are complete before they are paired, so a class may describe getter and setter in
    // either order.
    std::vector<ObjectClass::Field> properties;
    std::vector<Getter> getters;
    boost::mp11::mp_for_each<describe::describe_members<T, describe::mod_any_access | describe::mod_function>>(
        [&](auto function) {
            // Static functions are described too, but their pointers are ordinary function
            // pointers and cannot form a property.
            if constexpr (std::is_member_function_pointer_v<std::remove_cv_t<decltype(function.pointer)>>)
                AddFunction<T, decltype(function)::pointer>(function.pointer, function.name, properties, getters);
        });
    PairProperties(properties, getters, noted.OwnFields);
}

} // namespace kinds

template <class T> struct ObjectClassOf {
    static uint32_t Id() {
        // The class is noted once, at the first call, and later calls return the same number.
        // Everything that depends on T is settled here, while the type is still known.
        static const uint32_t id = [] {
            ObjectClass noted;
            noted.Name = TypeName<T>();
            noted.Type = &typeid(T);
            noted.Callbacks = kinds::CallbacksOf<T>();
            noted.IsRegistered = true;
            if constexpr (requires { T::OtherFieldNames; })
                noted.OtherNames.assign(std::begin(T::OtherFieldNames), std::end(T::OtherFieldNames));
            if constexpr (std::is_base_of_v<Component, T>) {
                if constexpr (requires { &T::MakeDefaultParts; })
                    noted.PartsMaker = kinds::ClassOf(&T::MakeDefaultParts);
            }
            // A class that is abstract or has no public default constructor gets no factory.
            // Component is one of these, as its constructor is protected.
            if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
                noted.Make = []() -> Ref<RefCounted> { return New<T>(); };
            // Bases are noted by type_info, which exists without any registration, so this step
            // does not need the base to be noted first.
            if constexpr (boost::describe::has_describe_bases<T>::value)
                boost::mp11::mp_for_each<boost::describe::describe_bases<T, boost::describe::mod_any_access>>(
                    [&](auto base) { noted.Bases.push_back(&typeid(typename decltype(base)::type)); });
            if constexpr (boost::describe::has_describe_members<T>::value) kinds::AddMembers<T>(noted);
            return ObjectClass::Note(std::move(noted));
        }();
        return id;
    }
};

} // namespace orvanta
