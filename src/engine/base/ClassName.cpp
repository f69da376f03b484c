/*
 * Makes readable names from what the compiler knows about types and functions. Class names come
 * from the demangled type, cut to the last part or joined by dots. Function names come from a
 * whole signature, which is stripped from the right first, then from the left up to the result
 * type, and at last of namespaces.
 */
#include "engine/base/ClassName.h"

#include <cxxabi.h>

#include "engine/base/TypeName.h"

namespace orvanta {
namespace {

std::string Spelling(const std::type_info& type) {
    // The demangler allocates with malloc, hence std::free. When it fails it gives null, and the
    // raw name is used.
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return text ? text.get() : type.name();
}

void Remove(std::string& text, std::string_view what) {
    for (size_t at; (at = text.find(what)) != std::string::npos;) text.erase(at, what.size());
}

// Where the bracket opens that the last character closes; 0 when none does.
size_t OpeningBracket(std::string_view text) {
    int32_t depth = 0;
    for (size_t at = text.size(); at-- > 0;) {
        depth += (text[at] == ')') - (text[at] == '(');
        if (depth == 0) return at;
    }
    return 0;
}

} // namespace

std::string ClassName(const std::type_info& type) {
    std::string name = Spelling(type);
    return name.substr(typenames::OwnName(name));
}

std::string FullClassName(const std::type_info& type) {
    std::string name = Spelling(type);
    for (size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
    return name;
}

std::string FunctionName(std::string_view signature) {
    // The bracket begins the list of template arguments.
    signature = signature.substr(0, signature.find(" ["));
    // Only after the template list is cut off can " const" be at the end, and only without it is
    // the closing bracket last.
    if (signature.ends_with(" const")) signature.remove_suffix(6);
    if (!signature.ends_with(')')) return std::string(signature);
    signature = signature.substr(0, OpeningBracket(signature));
    size_t start = 0;
    // Spaces within brackets do not count: in "std::map<int, int> TopTool::Get" the name starts
    // after the second space, not after the comma.
    for (size_t at = 0, depth = 0; at < signature.size(); ++at) {
        if (signature[at] == '<' || signature[at] == '(') ++depth;
        if ((signature[at] == '>' || signature[at] == ')') && depth > 0) --depth;
        // The name begins behind the type of the result.
        if (signature[at] == ' ' && depth == 0) start = at + 1;
    }
    std::string name(signature.substr(start));
    Remove(name, "orvanta::");
    Remove(name, "(anonymous namespace)::");
    // "::operator()" has 12 characters, so the search starts just before it and finds the "::"
    // ahead of the closure's own name: "Load()::(anonymous class)::operator()" becomes
    // "Load()::lambda".
    if (name.ends_with("::operator()")) name.replace(name.rfind("::", name.size() - 13), std::string::npos, "::lambda");
    return name;
}

} // namespace orvanta
