#pragma once

namespace orvanta {

struct Stat;

class StatSender {
public:
    void SendOne(const Stat& stat);
    void SendFPS(int32_t lod, int32_t fps, int32_t ccLevel, int32_t userLevel, int64_t memoryUsage,
                 int64_t heapAllocation);
    void SendMem(int64_t mem); // megabytes
    void SendRemoteConfigStatEvent(std::string_view key);
    void SendLogin();
    void SendTutorialStep(int32_t stepId, std::string_view subType, std::string_view description, bool battle,
                          bool started);
    void StatLevelUp(int32_t level);
    void StatPresentOffer(int32_t code);
};

} // namespace orvanta
