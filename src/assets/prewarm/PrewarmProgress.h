#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class LoadingProgressState;

class PrewarmProgress : public RefCounted { // assets prewarmed out of all, in the status line
public:
    PrewarmProgress(const std::vector<std::string>& addresses, LoadingProgressState& preloader);
    void ProgressIncrement(std::string_view key); // each address counts once

private:
    std::unordered_map<std::string, bool> _assets;
    int32_t _total, _prewarm = 0;
    LoadingProgressState& _preloader;
    std::string _message;
};

} // namespace orvanta
