/*
 * Holds the parts of LogUtils and Breadcrumb that need no template: reporting a failure, writing a
 * dictionary as JSON and loading the breadcrumb actions from the configuration.
 */
#include "core/log/LogUtils.h"

#include "config/ConfigLoader.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Json.h"

namespace orvanta {

std::string LogUtils::Failed(std::string_view tag, const std::string& message) {
    zoLog::Error(tag, message);
    zoLog::Error(std::make_exception_ptr(Error(message)));
    return {};
}

// A null dictionary gives the text "null" and logs nothing, unlike the templates in the header,
// which report a null collection through Failed.
std::string LogUtils::ToPrettyString(const Dictionary* dictionary) {
    try {
        return dictionary != nullptr ? Json::Write(Ref<Dictionary>(const_cast<Dictionary*>(dictionary))) : "null";
    } catch (...) {
        return Failed("LogUtils -> ToPrettyString", "Serialize error: Dictionary");
    }
}

void Breadcrumb::InitBreadcrumbActions() {
    // Cleared first, so a repeated call doesn't double the names and a missing section leaves the
    // list empty.
    _actions.clear();
    // Kept in a local because `actions` points into it until the loop ends.
    const Value section = StaticDependenciesHolder::ConfigLoader->Value({"breadcrumb"});
    const Value* actions = section.AsDictionary() != nullptr ? section.AsDictionary()->Find("actions") : nullptr;
    if (actions == nullptr) {
        zoLog::Error(std::make_exception_ptr(Error("The configuration has no breadcrumb actions")));
        return;
    }
    if (const List* names = actions->AsListOf(ValueKind::Text)) {
        for (const Value& name : *names) {
            _actions.push_back(*name.AsText());
        }
    }
}

} // namespace orvanta
