#pragma once

namespace orvanta {

// Names a function of this program or a library, and gives "" when it has no name. Any thread may ask.
std::string FunctionAt(const void* place);

} // namespace orvanta
