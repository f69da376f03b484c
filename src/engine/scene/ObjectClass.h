#pragma once

#include "engine/base/Value.h"
#include "engine/scene/Resources.h"

namespace orvanta {

// Asked while fields are read from a template or settings asset: where references lead, and who hears of mistakes.
class FieldReader {
public:
    virtual ~FieldReader();
    virtual SceneObject* Node(std::string_view path) = 0;                 // none: no such path
    virtual void* Asset(std::string_view path, Resources::Pick pick) = 0; // none: no such asset, or another kind
    virtual void Enter(std::string_view key, int32_t index) = 0;          // key, or index when it is empty
    virtual void Leave() = 0;
    virtual void Mistake(std::string_view reason) = 0; // at the place entered last
};

class FieldWriter {
public:
    virtual ~FieldWriter();
    // The text by which Node or Asset finds it; none: it cannot be told.
    virtual Value Reference(const Object& target) = 0;
};

// What can be done with one type of field.
struct FieldKind {
    const std::type_info* Type;
    void (*Read)(void* field, const Value& from, FieldReader& reader);
    Value (*Write)(const void* field, FieldWriter& writer);
    void (*Copy)(const void* from, void* to); // references into a tree being copied point into the copy
    const std::type_info* RefersTo = nullptr; // of a reference to a scene object or component
    void (*Refer)(void* field, Object& target) = nullptr;
    bool IsListOfReferences = false;
};

// A class as templates, copies and frames see it: noted by its registration.
class ObjectClass {
public:
    enum class Access : uint8_t { Read, Write };
    struct Field { // a member, or a property: described functions SetX(v) and X() or GetX()
        std::string_view Name;
        const FieldKind* Kind;
        void (*Use)(const Field& self, RefCounted& object, Access access, void (*action)(void* value, void* context),
                    void* context);
        void (*Get)(const RefCounted& object, void* into); // of a property

        // Runs `action` on the value.
        template <class Action> void With(const RefCounted& object, Access access, Action action) const {
            Use(
                *this, const_cast<RefCounted&>(object), access,
                [](void* value, void* context) { (*static_cast<Action*>(context))(value); }, &action);
        }
        bool IsOtherName = false;
    };
    enum Callback : uint32_t { // which virtual functions the class or a base of it overrides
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
    const std::type_info* PartsMaker = nullptr; // the class whose MakeDefaultParts it has
    uint32_t Callbacks = All;
    Ref<RefCounted> (*Make)() = nullptr; // none for an abstract class
    std::vector<const std::type_info*> Bases;
    std::vector<Field> OwnFields;
    std::vector<std::string_view> OtherNames; // fields that say what others say too: read, but not written or copied
    bool IsRegistered = false;

    const std::vector<Field>& Fields() const; // bases first
    const Field* FindField(std::string_view name) const;
    bool IsA(const std::type_info& type) const;

    static const ObjectClass& Of(const RefCounted& object); // its exact class; a plain one when it is not registered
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
void WriteObjectFields(const RefCounted& object, Dictionary& into, FieldWriter& writer); // what differs from a new one
void CopyObjectFields(const RefCounted& from, RefCounted& to);
Ref<RefCounted> ReadPolymorphic(const Value& from, FieldReader& reader); // {"Class": ..., fields}; none when wrong
Value WritePolymorphic(const RefCounted& object, FieldWriter& writer);
Ref<RefCounted> ClonePolymorphic(const RefCounted& object);
Object* TwinOf(const Object& original); // its counterpart while a tree is being copied, else none

} // namespace orvanta
