#pragma once

namespace orvanta {

// The name reads like "UIFormTop".
std::string ClassName(const std::type_info& type);
// Outer classes and namespaces below ours are joined by dots.
std::string FullClassName(const std::type_info& type);
// Gives "TopTool::Load" of "Task<> orvanta::TopTool::Load(int)".
std::string FunctionName(std::string_view signature);

} // namespace orvanta
