#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class LoadingProgressState;

// Shows in the status line how many of all assets are prewarmed.
class PrewarmProgress : public RefCounted {
public:
    PrewarmProgress(const std::vector<std::string>& addresses, LoadingProgressState& preloader);
    // Each address counts once.
    void ProgressIncrement(std::string_view key);

private:
    std::unordered_map<std::string, bool> _assets;
    int32_t _total, _prewarm = 0;
    LoadingProgressState& _preloader;
    std::string _message;
};

} // namespace orvanta
