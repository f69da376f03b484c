#pragma once

namespace orvanta {

std::string FunctionAt(const void* place); // of this program or a library; "" when it has no name. Any thread

// The same as the linker writes it, null for none. After its first call it takes no memory, so a crash can ask, too.
const char* LinkNameAt(const void* place);
std::string Readable(const char* linkName);

} // namespace orvanta
