#pragma once

namespace orvanta {

// What a newer server or client has written and we can't use. The same one is logged once: some values are read in
// every frame.
void LogMisfit(std::string_view key, std::string_view problem);

} // namespace orvanta
