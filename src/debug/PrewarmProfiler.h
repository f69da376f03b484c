#pragma once

namespace orvanta {

enum class MapState : int32_t;

class PrewarmProfiler { // what was prewarmed, and what the game then asked for
public:
    void RecordPrewarmStart(MapState mapState);
    void RecordPrefabPrewarmStart(std::string_view address, std::string_view label);
    void RecordPrewarm(std::string_view address, std::string_view label, double milliseconds, bool found) {}
    void RecordPrefabRequest(std::string_view path, bool found) {}
};

} // namespace orvanta
