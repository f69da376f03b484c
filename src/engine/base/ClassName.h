#pragma once

namespace orvanta {

std::string ClassName(const std::type_info& type);     // "UIFormTop"
std::string FullClassName(const std::type_info& type); // outer classes and namespaces below ours joined by "."

} // namespace orvanta
