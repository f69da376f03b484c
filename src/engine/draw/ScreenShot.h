#pragma once

namespace orvanta {

void SaveScreenShot(const std::string& path); // the finished frame as PNG; InvalidOperationError when that fails

} // namespace orvanta
