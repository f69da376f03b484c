/*
 * Keeps one entry for each class that was asked for and finds it by type, object or name. `Entry`
 * makes a bare entry on demand; `Register` adds the traits, the functions to make, inject and
 * call, and the name that `Named` looks for. Descent is read from the compiler's type information,
 * so `IsA` works without any registration. Making needs the class itself registered, whereas
 * methods are looked up from the nearest registered class upwards.
 */
#include "engine/base/ClassInfo.h"

#include <cxxabi.h>

#include "engine/base/ClassName.h"

namespace orvanta {
namespace {

struct Registry { // filled by static objects, so it must exist before them and outlive them
    std::unordered_map<const std::type_info*, std::unique_ptr<ClassInfo>> classes;
    std::unordered_map<std::string_view, const ClassInfo*> named;
};

// The first call builds the registry, whichever static object makes it. It is never deleted, so
// destructors that run at exit can still use it.
Registry& TheRegistry() {
    static Registry& registry = *new Registry;
    return registry;
}

// The compiler keeps the direct bases of every class for dynamic_cast.
std::vector<const std::type_info*> BasesOf(const std::type_info& type) {
    // The C++ ABI has one descriptor for a single, public, non-virtual base and another for other
    // kinds of inheritance. A class without bases matches neither and gives an empty list.
    if (auto* one = dynamic_cast<const abi::__si_class_type_info*>(&type)) return {one->__base_type};
    std::vector<const std::type_info*> bases;
    if (auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
        for (unsigned i = 0; i < several->__base_count; ++i) bases.push_back(several->__base_info[i].__base_type);
    }
    return bases;
}

bool Derives(const std::type_info& type, const std::type_info& from) {
    if (type == from) return true;
    std::vector<const std::type_info*> bases = BasesOf(type);
    return std::any_of(bases.begin(), bases.end(), [&](auto* base) { return Derives(*base, from); });
}

} // namespace

ClassInfo::ClassInfo(const std::type_info& type)
    : _type(type)
    , _name(ClassName(type))
    , _fullName(FullClassName(type)) {}

ClassInfo& ClassInfo::Entry(const std::type_info& type) {
    // The entry lives behind a pointer, so its address stays the same when the map grows; `Of<T>`
    // keeps a reference to it for good.
    std::unique_ptr<ClassInfo>& info = TheRegistry().classes[&type];
    if (!info) info.reset(new ClassInfo(type));
    return *info;
}

void ClassInfo::Register(const std::type_info& type, uint32_t traits, const Registration& registration) {
    ClassInfo& info = Entry(type);
    info._traits = traits;
    info._registration = registration;
    // The key is a view of the entry's own `_name`, which holds because entries are never removed.
    // Of two classes with the same short name, the one registered later is found.
    TheRegistry().named[info._name] = &info;
}

const ClassInfo& ClassInfo::Of(const RefCounted& object) {
    return Entry(typeid(object));
}

const ClassInfo* ClassInfo::Named(std::string_view name) {
    auto found = TheRegistry().named.find(name);
    return found == TheRegistry().named.end() ? nullptr : found->second;
}

bool ClassInfo::IsA(const ClassInfo& other) const {
    return Derives(_type, other._type);
}

Ref<RefCounted> ClassInfo::Make(Container& container) const {
    if (!_registration) throw InvalidOperationError("The class " + _name + " is not registered");
    return _registration->make ? _registration->make(container) : nullptr;
}

// Goes depth first in the order of the bases: all ancestors of the first base are tried before the
// second base.
const ClassInfo* ClassInfo::FirstRegistered() const {
    if (_registration) return this;
    for (const std::type_info* base : BasesOf(_type)) {
        if (const ClassInfo* found = Entry(*base).FirstRegistered()) return found;
    }
    return nullptr;
}

const ClassInfo::Method* ClassInfo::FindMethod(std::string_view name) const {
    const ClassInfo* info = FirstRegistered();
    if (!info) return nullptr;
    // The list has a class's own functions before those of its bases, so the first match is the
    // most derived one.
    for (const Method& method : info->_registration->methods) {
        if (method.name == name) return &method;
    }
    return nullptr;
}

int32_t ClassInfo::ParameterCount(std::string_view method) const {
    const Method* found = FindMethod(method);
    return found ? found->parameters : -1;
}

bool ClassInfo::Call(RefCounted& object, std::string_view method, std::span<const Value> arguments, Value* result) {
    const Method* found = Of(object).FindMethod(method);
    if (!found) return false;
    // Must come before the call, which reads the arguments by index without looking at their
    // number.
    if (static_cast<int32_t>(arguments.size()) != found->parameters)
        throw ArgumentError("arguments",
                            Format("{0} takes {1} arguments, not {2}", method, found->parameters, arguments.size()));
    // The method may end its own object.
    Ref<RefCounted> alive(&object);
    found->call(object, arguments, result);
    return true;
}

} // namespace orvanta
