#pragma once

namespace orvanta {

// Writes the finished frame as PNG, and raises InvalidOperationError when that fails.
void SaveScreenShot(const std::string& path);

} // namespace orvanta
