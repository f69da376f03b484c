/*
 * Fills the scope's containers: contexts and tags replace the entry of the same name, while
 * attachments append, so two of the same file name stay side by side.
 */
#include "engine/outside/CrashReports.h"

namespace orvanta {

void CrashScope::SetContext(std::string_view name, std::string recordAsJson) {
    _contexts.insert_or_assign(std::string(name), std::move(recordAsJson));
}

void CrashScope::SetTag(std::string_view name, std::string_view value) {
    _tags.insert_or_assign(std::string(name), std::string(value));
}

void CrashScope::AddBreadcrumb(ReportCrumb crumb) {
    constexpr size_t kept = 100;
    _crumbs.push_back(std::move(crumb));
    // The 101st crumb goes in first, then the oldest drops out.
    if (_crumbs.size() > kept) _crumbs.pop_front();
}

void CrashScope::AddAttachment(Bytes content, std::string_view fileName) {
    _attachments.emplace_back(fileName, std::move(content));
}

void CrashScope::ClearAttachments() {
    _attachments.clear();
}

} // namespace orvanta
