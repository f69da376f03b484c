/*
 * Records single changes of world values, each with its place (class, object, name) and its value
 * before and after, and searches a list of them. The searches by place build a predicate and pass
 * it to one of two general ones: FindChange stops at the first match in list order, FindAll
 * collects every match. Both walk the whole list if need be and read through each entry, so the
 * list must hold no null.
 */
#include "model/world/ChangeValue.h"

#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

ChangeValue::ChangeValue(std::string classId, std::string object, std::string name, int32_t value, int32_t oldValue)
    : Class(std::move(classId))
    , Object(std::move(object))
    , Name(std::move(name))
    , Value(value)
    , OldValue(oldValue) {}

// Only the place counts. A change of user/resources/r0 from 100 to 95 equals one from 95 to 90.
bool ChangeValue::Equals(const ChangeValue& other) const {
    return Class == other.Class && Object == other.Object && Name == other.Name;
}

// Uses the same three parts as Equals, so equal changes have equal hashes. The order of the parts
// doesn't matter to ^, so swapping object and name gives the same hash, which Equals then has to
// tell apart.
int32_t ChangeValue::GetHashCode() const {
    return Strings::Hash(Class) ^ Strings::Hash(Object) ^ Strings::Hash(Name);
}

std::string ChangeValue::ToString() const {
    return Format("[ChangeValue: Class={0}, Object={1}, Name={2}, Value={3}, OldValue={4}]", Class, Object, Name, Value,
                  OldValue);
}

bool Changes::HasChange(std::string_view classId) const {
    return FindChange([&](const ChangeValue& change) { return change.Class == classId; }) != nullptr;
}

bool Changes::HasChange(std::string_view classId, std::string_view object) const {
    return FindChange(classId, object) != nullptr;
}

Ref<ChangeValue> Changes::FindChange(std::string_view classId, std::string_view object) const {
    return FindChange([&](const ChangeValue& change) { return change.Class == classId && change.Object == object; });
}

Ref<ChangeValue> Changes::FindChange(std::string_view classId, std::string_view object, std::string_view name) const {
    return FindChange([&](const ChangeValue& change) {
        return change.Class == classId && change.Object == object && change.Name == name;
    });
}

Ref<ChangeValue> Changes::FindChange(const std::function<bool(const ChangeValue&)>& predicate) const {
    const auto found = std::ranges::find_if(*this, [&](const Ref<ChangeValue>& change) { return predicate(*change); });
    // The entry itself is returned and not a copy, or null when nothing matches.
    return found != end() ? *found : nullptr;
}

Changes::Found Changes::FindAll(const std::function<bool(const ChangeValue&)>& predicate) const {
    std::vector<Ref<ChangeValue>> found;
    std::ranges::copy_if(*this, std::back_inserter(found),
                         [&](const Ref<ChangeValue>& change) { return predicate(*change); });
    // No match gives nullopt, so a result that is present holds at least one change.
    return found.empty() ? std::nullopt : Found(std::move(found));
}

Changes::Found Changes::FindChanges(std::string_view classId, std::optional<std::string_view> object,
                                    std::optional<std::string_view> name) const {
    // An omitted object or name matches anything, while an empty string that is passed is compared
    // like any other. With only "user" given, all changes of that class are found.
    return FindAll([&](const ChangeValue& change) {
        return change.Class == classId && (!object || change.Object == *object) && (!name || change.Name == *name);
    });
}

Changes::Found Changes::FindChangesByName(std::string_view name) const {
    return FindAll([&](const ChangeValue& change) { return change.Name == name; });
}

} // namespace orvanta
