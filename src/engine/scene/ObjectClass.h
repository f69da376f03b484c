#pragma once

#include "engine/base/Value.h"
#include "engine/scene/Resources.h"

namespace orvanta {

// Asked while fields are read from a template or settings asset: where references lead, and who hears of mistakes.
class FieldReader {
public:
    virtual ~FieldReader();
    // Gives none when there is no such path.
    virtual SceneObject* Node(std::string_view path) = 0;
    // Gives none when there is no such asset, or one of another kind.
    virtual void* Asset(std::string_view path, Resources::Pick pick) = 0;
    // Takes the key, or the index when the key is empty.
    virtual void Enter(std::string_view key, int32_t index) = 0;
    virtual void Leave() = 0;
    virtual void Mistake(std::string_view reason) = 0;
};

class FieldWriter {
public:
    virtual ~FieldWriter();
    // Gives the text by which Node or Asset finds the object, and none when it cannot be told.
    virtual Value Reference(const Object& target) = 0;
};

// What can be done with one type of field.
struct FieldKind {
    const std::type_info* Type;
    void (*Read)(void* field, const Value& from, FieldReader& reader);
    Value (*Write)(const void* field, FieldWriter& writer);
    // References into a tree being copied point into the copy.
    void (*Copy)(const void* from, void* to);
    // Only a reference to a scene object or component has it.
    const std::type_info* RefersTo = nullptr;
    void (*Refer)(void* field, Object& target) = nullptr;
    bool IsListOfReferences = false;
};

// A class as templates, copies and frames see it: noted by its registration.
class ObjectClass {
public:
    enum class Access : uint8_t { Read, Write };
    // Is a member, or a property with the described functions SetX(v) and X() or GetX().
    struct Field {
        std::string_view Name;
        const FieldKind* Kind;
        void (*Use)(const Field& self, RefCounted& object, Access access, void (*action)(void* value, void* context),
                    void* context);
        // Only a property has it.
        void (*Get)(const RefCounted& object, void* into);

        template <class Action> void With(const RefCounted& object, Access access, Action action) const {
            Use(
                *this, const_cast<RefCounted&>(object), access,
                [](void* value, void* context) { (*static_cast<Action*>(context))(value); }, &action);
        }
        bool IsOtherName = false;
    };
    // Tells which virtual functions the class or a base of it overrides.
    enum Callback : uint32_t {
        Frame = 1,
        LateFrame = 2,
        Start = 4,
        Pause = 8,
        Focus = 16,
        AppQuit = 32,
        Panel = 64,
        All = 127
    };

    std::string_view Name;
    const std::type_info* Type = nullptr;
    const std::type_info* PartsMaker = nullptr;
    uint32_t Callbacks = All;
    // Is none for an abstract class.
    Ref<RefCounted> (*Make)() = nullptr;
    std::vector<const std::type_info*> Bases;
    std::vector<Field> OwnFields;
    // These fields say what others say too, so they are read, but not written or copied.
    std::vector<std::string_view> OtherNames;
    bool IsRegistered = false;

    // Those of the bases come first.
    const std::vector<Field>& Fields() const;
    const Field* FindField(std::string_view name) const;
    bool IsA(const std::type_info& type) const;

    // Gives its exact class, and a plain one when that is not registered.
    static const ObjectClass& Of(const RefCounted& object);
    static const ObjectClass* Find(const std::type_info& type);
    static const ObjectClass* Named(std::string_view name);
    static const std::deque<ObjectClass>& AllClasses();
    static uint32_t Note(ObjectClass noted);

private:
    mutable std::vector<Field> _fields;
    mutable bool _isLinked = false;
};

// Sets the fields that `from` holds, but for "Class" and "Enabled"; what is wrong goes to the reader.
void ReadObjectFields(RefCounted& object, const Dictionary& from, FieldReader& reader);
// Writes what differs from a new object.
void WriteObjectFields(const RefCounted& object, Dictionary& into, FieldWriter& writer);
void CopyObjectFields(const RefCounted& from, RefCounted& to);
// Reads {"Class": ..., fields}, and gives none when that is wrong.
Ref<RefCounted> ReadPolymorphic(const Value& from, FieldReader& reader);
Value WritePolymorphic(const RefCounted& object, FieldWriter& writer);
Ref<RefCounted> ClonePolymorphic(const RefCounted& object);
// Gives its counterpart while a tree is being copied, else none.
Object* TwinOf(const Object& original);

} // namespace orvanta
