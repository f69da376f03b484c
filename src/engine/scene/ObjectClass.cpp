/*
 * Keeps a table of the known classes with their fields, and reads, writes and copies objects by
 * walking those fields. Classes enter through Note, and lookups go by type, by name or by a living
 * object. ObjectClass::Of supplies the field list, base fields first, that reading, writing and
 * copying share; the polymorphic functions add the choice of class, through the "Class" entry of a
 * record or the type of the object. The listeners of events are handled at the end, as lists of
 * receiver, method and constant.
 */
#include "engine/scene/ObjectClass.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/ClassName.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Lifecycle.h"

namespace orvanta {

FieldReader::~FieldReader() = default;
FieldWriter::~FieldWriter() = default;

namespace {

struct Table {
    std::deque<ObjectClass> All; // never move
    std::unordered_map<const std::type_info*, const ObjectClass*> ByType;
};

Table& Classes() {
    // Made at the first call, so classes can be noted while statics are still being set up, in
    // whatever order. It is never freed, so pointers into it hold until the program ends.
    static Table& table = *new Table;
    return table;
}

} // namespace

const std::deque<ObjectClass>& ObjectClass::AllClasses() {
    return Classes().All;
}

// The id is the position plus one: the first class gets 1 and stands at All[0], which leaves 0 to
// mean none. If a type is noted twice, the lookup by type finds the later entry.
uint32_t ObjectClass::Note(ObjectClass noted) {
    Table& table = Classes();
    table.All.push_back(std::move(noted));
    table.ByType[table.All.back().Type] = &table.All.back();
    return uint32_t(table.All.size());
}

const ObjectClass* ObjectClass::Find(const std::type_info& type) {
    const auto found = Classes().ByType.find(&type);
    return found == Classes().ByType.end() ? nullptr : found->second;
}

const ObjectClass& ObjectClass::Of(const RefCounted& object) {
    const std::type_info& type = typeid(object);
    // Asking for the traits may itself register the class, hence the second look. A class still
    // unknown then gets an entry with only a name and a type, so the next call finds it at once.
    if (const ObjectClass* known = Find(type)) return *known;
    // Registration may not have come to it yet.
    ClassInfo::Of(object).Traits();
    if (const ObjectClass* known = Find(type)) return *known;
    // Gives the made-up name a home that lasts as long as the table.
    static std::deque<std::string>& names = *new std::deque<std::string>;
    ObjectClass plain;
    plain.Name = names.emplace_back(ClassName(type));
    plain.Type = &type;
    return Classes().All[Note(std::move(plain)) - 1];
}

const ObjectClass* ObjectClass::Named(std::string_view name) {
    const ClassInfo* type = ClassInfo::Named(name);
    const uint32_t id = type ? type->Traits() : 0;
    // An id of 0 or beyond the table means that the class was not noted here.
    return id > 0 && id <= Classes().All.size() ? &Classes().All[id - 1] : nullptr;
}

// Linked at the first call and not when noted, so a base may be registered after the class built
// on it. It has to be there by this call: the list is built once, and a base missing now stays out
// of it.
const std::vector<ObjectClass::Field>& ObjectClass::Fields() const {
    if (_isLinked) return _fields;
    _isLinked = true;
    for (const std::type_info* base : Bases) {
        if (const ObjectClass* known = Find(*base)) {
            const std::vector<Field>& inherited = known->Fields();
            _fields.insert(_fields.end(), inherited.begin(), inherited.end());
        } else if (*base != typeid(Component) && *base != typeid(Object) && *base != typeid(DataAsset)) {
            Log::Write(LogKind::Error, nullptr, "{0} is not registered: {1} goes without its fields", ClassName(*base),
                       Name);
        }
    }
    _fields.insert(_fields.end(), OwnFields.begin(), OwnFields.end());
    // Another name for a field can be read, but writing and copying pass over it, so that a value
    // is not handled twice.
    for (Field& field : _fields)
        field.IsOtherName = std::find(OtherNames.begin(), OtherNames.end(), field.Name) != OtherNames.end();
    return _fields;
}

// Searched from the end, where the class's own fields stand, so its field hides one of the same
// name in a base.
const ObjectClass::Field* ObjectClass::FindField(std::string_view name) const {
    const std::vector<Field>& fields = Fields();
    const auto found =
        std::find_if(fields.rbegin(), fields.rend(), [&](const Field& field) { return field.Name == name; });
    return found == fields.rend() ? nullptr : &*found;
}

// A direct base counts even when it is not registered, but the search goes on above it only if it
// is.
bool ObjectClass::IsA(const std::type_info& type) const {
    if (*Type == type) return true;
    return std::any_of(Bases.begin(), Bases.end(), [&](const std::type_info* base) {
        const ObjectClass* known = Find(*base);
        return *base == type || (known && known->IsA(type));
    });
}

using Access = ObjectClass::Access;

Object* TwinOf(const Object& original) {
    return Lifecycle::Twin(original);
}

void ReadObjectFields(RefCounted& object, const Dictionary& from, FieldReader& reader) {
    const ObjectClass& type = ObjectClass::Of(object);
    // Reports keys that no field answers to, so a misspelt name does not pass silently. "Class"
    // and "Enabled" are let through, as they are not fields.
    for (const auto& [key, value] : from) {
        if (key == "Class" || key == "Enabled" || type.FindField(key)) continue;
        const kinds::Place place(reader, key);
        reader.Mistake(std::string(type.Name) + " has no field \"" + key + "\"");
    }
    for (const ObjectClass::Field& field :
         // The order is that of the class, as some properties build on others.
         type.Fields()) {
        const Value* value = from.Find(field.Name);
        // A field without a value keeps what it has. If base and class both have a "Speed",
        // FindField gives the class's one, and the base's is skipped here.
        if (!value || type.FindField(field.Name) != &field) continue;
        const kinds::Place place(reader, field.Name);
        // A bad value costs its own field only: the mistake is noted and the next field is read.
        try {
            field.With(object, Access::Write, [&](void* member) { field.Kind->Read(member, *value, reader); });
        } catch (const Error& error) {
            reader.Mistake(error.Message());
        }
    }
}

void WriteObjectFields(const RefCounted& object, Dictionary& into, FieldWriter& writer) {
    const ObjectClass& type = ObjectClass::Of(object);
    // A new object shows the defaults. If a field starts as 5, a 5 is left out and a 7 is written.
    // Without Make there is nothing to compare with, and everything is written.
    const Ref<RefCounted> fresh = type.Make ? type.Make() : Ref<RefCounted>();
    const auto write = [&](const ObjectClass::Field& field, const RefCounted& from) {
        Value written;
        field.With(from, Access::Read, [&](void* value) { written = field.Kind->Write(value, writer); });
        return written;
    };
    for (const ObjectClass::Field& field : type.Fields()) {
        if (field.IsOtherName) continue;
        const Value written = write(field, object);
        if (!fresh || !values::SameData(written, write(field, *fresh))) into.Set(field.Name, written);
    }
}

// Goes by the fields of the source's class, so the target must be of that class or derived from
// it.
void CopyObjectFields(const RefCounted& from, RefCounted& to) {
    for (const ObjectClass::Field& field : ObjectClass::Of(from).Fields()) {
        if (field.IsOtherName) continue;
        field.With(from, Access::Read, [&](void* source) {
            field.With(to, Access::Write, [&](void* copy) { field.Kind->Copy(source, copy); });
        });
    }
}

// None gives null without a mistake. A record without a class name, or with a class that cannot be
// made, gives null and a mistake.
Ref<RefCounted> ReadPolymorphic(const Value& from, FieldReader& reader) {
    if (from.IsNone()) return nullptr;
    const Dictionary* record = from.AsDictionary();
    const std::string* name = record ? (*record)["Class"].AsText() : nullptr;
    if (!name) return reader.Mistake("expected a record with its \"Class\""), nullptr;
    const ObjectClass* type = ObjectClass::Named(*name);
    if (!type || !type->Make) return reader.Mistake("unknown class \"" + *name + "\""), nullptr;
    Ref<RefCounted> made = type->Make();
    ReadObjectFields(*made, *record, reader);
    return made;
}

Value WritePolymorphic(const RefCounted& object, FieldWriter& writer) {
    const Ref<Dictionary> record = New<Dictionary>();
    // The name of the object's actual class, by which ReadPolymorphic finds what to make.
    record->Set("Class", ObjectClass::Of(object).Name);
    WriteObjectFields(object, *record, writer);
    return record;
}

Ref<RefCounted> ClonePolymorphic(const RefCounted& object) {
    const ObjectClass& type = ObjectClass::Of(object);
    // Null when the class has no Make; callers have to check.
    Ref<RefCounted> clone = type.Make ? type.Make() : Ref<RefCounted>();
    if (clone) CopyObjectFields(object, *clone);
    return clone;
}

Object& CopyOfAsset(const Object& asset) {
    const Ref<RefCounted> clone = ClonePolymorphic(asset);
    if (!clone) throw InvalidOperationError("no copy of \"" + asset.Name() + "\": its class is not registered");
    Object& copy = static_cast<Object&>(*clone);
    // The copy now holds a reference to itself, so it outlives the local Ref and the returned
    // reference stays good until DestroyObject.
    Lifecycle::LetLive(copy);
    copy.SetName(asset.Name());
    // Last, as it expects the fields to be filled.
    copy.OnAfterDeserialize();
    return copy;
}

DataAsset::~DataAsset() = default;

namespace kinds {

// The first component with such a method, else the object itself: SetActive is one of its own.
static Object* FindReceiver(SceneObject& node, std::string_view method) {
    for (const Ref<Component>& component : Lifecycle::ComponentsOf(node))
        if (ClassInfo::Of(*component).ParameterCount(method) >= 0) return component.get();
    return ClassInfo::Of(node).ParameterCount(method) >= 0 ? &node : nullptr;
}

// Finds the getter for each property by type and name: "Active" is matched by Active, GetActive or
// IsActive, if the types agree. The first match is taken, and a property without one is left out.
void PairProperties(std::vector<ObjectClass::Field>& properties, const std::vector<Getter>& getters,
                    std::vector<ObjectClass::Field>& into) {
    for (ObjectClass::Field& property : properties) {
        const auto found = std::find_if(getters.begin(), getters.end(), [&](const Getter& getter) {
            return *getter.Type == *property.Kind->Type &&
                   (getter.Name == property.Name ||
                    (getter.Name.starts_with("Get") && getter.Name.substr(3) == property.Name) ||
                    (getter.Name.starts_with("Is") && getter.Name.substr(2) == property.Name));
        });
        // A method has that name, and no field.
        if (found == getters.end()) continue;
        property.Get = found->Get;
        into.push_back(property);
    }
}

// Replaces the list. A faulty entry is reported and skipped, and the others are kept.
void ReadWiredCalls(std::vector<WiredCall>& calls, const Value& from, FieldReader& reader) {
    calls.clear();
    if (from.IsNone()) return;
    const List* list = from.AsList();
    if (!list) return reader.Mistake("expected a list of listeners");
    for (int32_t i = 0; i < list->Count(); ++i) {
        const Place place(reader, {}, i);
        const Dictionary* record = (*list)[i].AsDictionary();
        const std::string* to = record ? (*record)["To"].AsText() : nullptr;
        const std::string* method = record ? (*record)["Call"].AsText() : nullptr;
        if (!to || !method) {
            reader.Mistake("a listener is {\"To\": path, \"Call\": method}, perhaps with \"With\": constant");
            continue;
        }
        SceneObject* node = reader.Node(*to);
        if (!node) {
            reader.Mistake("\"" + *to + "\" leads nowhere");
            continue;
        }
        // The receiver is settled here, while reading, so a component added later does not change
        // who is called.
        WiredCall call{FindReceiver(*node, *method), *method, std::nullopt};
        if (const Value* with = record->Find("With")) call.With = *with;
        if (call.To)
            calls.push_back(std::move(call));
        else
            reader.Mistake("nothing at \"" + *to + "\" has a method \"" + *method + "\"");
    }
}

Value WriteWiredCalls(const std::vector<WiredCall>& calls, FieldWriter& writer) {
    const Ref<List> list = New<List>();
    for (const WiredCall& call : calls) {
        // A receiver that is gone cannot be named by a path, so its entry is dropped.
        if (!call.To) continue;
        const Ref<Dictionary> record = New<Dictionary>();
        record->Set("To", writer.Reference(*call.To));
        record->Set("Call", call.Method);
        if (call.With) record->Set("With", *call.With);
        list->Add(record);
    }
    return list;
}

void CopyWiredCalls(const std::vector<WiredCall>& from, std::vector<WiredCall>& to) {
    to = from;
    // The assignment brought over the source's receivers. Those inside the copied tree are
    // exchanged for their twins, so that the copy calls its own objects.
    for (WiredCall& call : to) call.To = TwinOrSame(call.To.Get());
}

} // namespace kinds

} // namespace orvanta
