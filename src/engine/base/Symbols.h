#pragma once

namespace orvanta {

std::string FunctionAt(const void* place); // of this program or a library; "" when it has no name. Any thread

} // namespace orvanta
