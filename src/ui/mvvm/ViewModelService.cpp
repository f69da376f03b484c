/*
 * Maps the exact class of a view model to the properties and methods registered for it, and finds
 * them there by name. BindableViewModel objects fill the map through Add; bindings and callbacks
 * read it later. A missing property is an error, while a missing method gives a null pointer.
 */
#include "ui/mvvm/ViewModelService.h"

#include "engine/base/ClassName.h"
#include "engine/base/Error.h"

namespace orvanta {

ViewModelService& ViewModelService::Instance() {
    // Made at first use, because registrations run in static constructors of other files, whose
    // order is not fixed.
    static ViewModelService instance;
    return instance;
}

void ViewModelService::Create() {
    Instance();
}

void ViewModelService::Add(const std::type_info& type, std::span<const BindableProperty> properties,
                           std::span<const BindableMethod> methods) {
    // The spans are stored without copying what they point to, so the arrays must outlive the
    // service's use; BindableViewModel passes static ones. A second registration of a class
    // changes nothing, since emplace keeps the first.
    _members.emplace(type, Members{properties, methods});
}

bool ViewModelService::HasProperty(const std::type_info& type, std::string_view name) const {
    auto members = _members.find(type);
    return members != _members.end() && std::ranges::find(members->second.Properties, name, &BindableProperty::Name) !=
                                            members->second.Properties.end();
}

bool ViewModelService::HasMethod(const std::type_info& type, std::string_view name) const {
    auto members = _members.find(type);
    return members != _members.end() &&
           std::ranges::find(members->second.Methods, name, &BindableMethod::Name) != members->second.Methods.end();
}

IProperty* ViewModelService::GetProperty(IViewModel* model, std::string_view propertyName) const {
    if (!model) return nullptr;
    const std::type_info& type = typeid(*model);
    if (auto members = _members.find(type); members != _members.end()) {
        // Backwards: a member hides the one of that name in a base class.
        const auto& properties = members->second.Properties;
        for (size_t i = properties.size(); i-- > 0;)
            if (properties[i].Name == propertyName) return properties[i].Get(*model);
    }
    // A class that was not registered at all ends here as well.
    throw ArgumentError("propertyName",
                        "ViewModel " + ClassName(type) + " not contains property " + std::string(propertyName));
}

const BindableMethod* ViewModelService::GetMethodInfo(const IViewModel* model, std::string_view methodName) const {
    if (!model) return nullptr;
    auto members = _members.find(typeid(*model));
    if (members == _members.end()) return nullptr;
    for (const BindableMethod& method : members->second.Methods)
        if (method.Name == methodName) return &method;
    return nullptr;
}

} // namespace orvanta
