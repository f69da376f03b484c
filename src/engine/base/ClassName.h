#pragma once

namespace orvanta {

std::string ClassName(const std::type_info& type);     // "UIFormTop"
std::string FullClassName(const std::type_info& type); // outer classes and namespaces below ours joined by "."
std::string FunctionName(std::string_view signature);  // "TopTool::Load" of "Task<> orvanta::TopTool::Load(int)"

} // namespace orvanta
